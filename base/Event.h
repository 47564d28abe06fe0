// A list of subscribers that is told when something happens.
//
//     _quests->OnChanged.Subscribe(this, &QuestList::Redraw);      // or a lambda; ends with this owner
//     _quests->OnChanged.Unsubscribe(this, &QuestList::Redraw);    // without a method: all of this owner's
//     OnPicked(_questId);                                          // raises an Event<String>
//
// Raising calls those subscribed at that moment, in order; an exception reaches the raiser. Subscribing changes no
// state of the object that holds the event, so it works through const references too.
#pragma once

#include "base/Ref.h"

#include <algorithm>
#include <cstring>
#include <memory>
#include <vector>

template <class... Args> class Event {
public:
    using Call = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) {} // subscribers belong to one object; a copy has none
    Event& operator=(const Event&) { return *this; }

    template <class Owner, class Class, class Result, class... Taken>
    requires std::derived_from<Owner, Class>
    void Subscribe(Owner* owner, Result (Class::*method)(Taken...)) const {
        Add(owner, MethodKey(method), [owner, method](Args... args) { CallMethod(owner, method, args...); });
    }
    void Subscribe(const Referable* owner, Call call) const { Add(owner, {}, std::move(call)); }
    // Without an owner it stays for as long as the event. Returns a number for Unsubscribe.
    int Subscribe(Call call) const {
        Add(nullptr, {}, std::move(call));
        return Edit().back().number;
    }

    template <class Owner, class Class, class Result, class... Taken>
    requires std::derived_from<Owner, Class>
    void Unsubscribe(Owner* owner, Result (Class::*method)(Taken...)) const {
        RemoveIf([id = static_cast<const Referable*>(owner)->RefBlockOf(), key = MethodKey(method)](const Entry& e) {
            return e.owner.Identity() == id && e.method == key;
        });
    }
    void Unsubscribe(const Referable* owner) const {
        RemoveIf([id = owner->RefBlockOf()](const Entry& e) { return e.owner.Identity() == id; });
    }
    void Unsubscribe(int number) const {
        RemoveIf([number](const Entry& e) { return e.number == number; });
    }
    // What a template calls on this event: it comes before all subscribers and stays when those are removed. The event
    // keeps `calls` alive for it.
    void SetAuthored(std::shared_ptr<void> calls, Call call) const {
        RemoveIf([](const Entry& e) { return !!e.authored; });
        std::vector<Entry>& entries = Edit();
        entries.insert(entries.begin(), Entry{{}, {}, ++_lastNumber, std::move(call), std::move(calls)});
    }
    void* Authored() const { return _entries && !_entries->empty() ? _entries->front().authored.get() : nullptr; }
    void RemoveAllListeners() const {
        RemoveIf([](const Entry& e) { return !e.authored; });
    }
    void Clear() const { _entries.reset(); }
    bool HasSubscribers() const { return _entries && !_entries->empty(); }

    void operator()(Args... args) const {
        if (!_entries) return;
        std::shared_ptr<const std::vector<Entry>> now = _entries; // changes meanwhile go to a copy
        for (const Entry& entry : *now)
            if (entry.owner || entry.owner.IsUnset()) entry.call(args...);
    }

private:
    struct Key {
        unsigned char bytes[16] = {};
        bool operator==(const Key&) const = default;
    };
    struct Entry {
        WeakRef<const Referable> owner;
        Key method;
        int number;
        Call call;
        std::shared_ptr<void> authored;
    };

    template <class Method> static Key MethodKey(Method method) {
        Key key;
        static_assert(sizeof(method) <= sizeof(key.bytes));
        std::memcpy(key.bytes, &method, sizeof(method));
        return key;
    }
    // A method may take fewer arguments than the event brings: none at all.
    template <class Owner, class Method> static void CallMethod(Owner* owner, Method method, Args... args) {
        if constexpr (std::is_invocable_v<Method, Owner*, Args...>)
            (owner->*method)(args...);
        else
            (owner->*method)();
    }
    std::vector<Entry>& Edit() const {
        if (!_entries)
            _entries = std::make_shared<std::vector<Entry>>();
        else if (_entries.use_count() > 1)
            _entries = std::make_shared<std::vector<Entry>>(*_entries);
        return *_entries;
    }
    void Add(const Referable* owner, Key method, Call call) const {
        std::vector<Entry>& entries = Edit();
        std::erase_if(entries, [](const Entry& e) { return !e.owner && !e.owner.IsUnset(); });
        entries.push_back({WeakRef<const Referable>(owner), method, ++_lastNumber, std::move(call), {}});
    }
    template <class Test> void RemoveIf(Test test) const {
        if (_entries) std::erase_if(Edit(), test);
    }

    mutable std::shared_ptr<std::vector<Entry>> _entries;
    mutable int _lastNumber = 0;
};

// Wraps a call for a service that answers later: it does nothing once the owner is gone.
template <class Call> auto Bound(const Referable* owner, Call call) {
    return [owner = WeakRef<const Referable>(owner), call = std::move(call)](auto&&... args) mutable {
        if (owner) call(std::forward<decltype(args)>(args)...);
    };
}
