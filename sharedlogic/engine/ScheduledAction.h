// A module's deferred event. A command only schedules it; subscribers are told once the command has succeeded, so they
// see the state after the whole command and may issue commands themselves.
//
//     ScheduledAction<MoneyType, int32_t> OnChangeAmount;      // a member of a module; attaches itself to the host
//     OnChangeAmount.Schedule(MoneyType::MoneyTypeReal, 5);
#pragma once

#include "base/Container.h"

#include <tuple>

// The host's list of all deferred events, in the order in which they were made. After a command that succeeded its
// caller raises `OnExecuteScheduled`.
class IScheduledActionCaller {
public:
    virtual ~IScheduledActionCaller() = default;
    Event<> OnExecuteScheduled;
};

template <class... Args> class ScheduledAction : public Referable {
public:
    ScheduledAction() : ScheduledAction(FindCaller()) {}
    explicit ScheduledAction(IScheduledActionCaller& manager) {
        manager.OnExecuteScheduled.Subscribe(this, &ScheduledAction::Execute);
    }
    ScheduledAction(const ScheduledAction&) = delete;
    ScheduledAction& operator=(const ScheduledAction&) = delete;

    // One more call with these arguments.
    void Schedule(std::type_identity_t<Args>... args) { _calls.emplace_back(std::move(args)...); }

    // The same as those of Event.
    template <class... T> auto Subscribe(T&&... subscriber) const {
        return _callbacks.Subscribe(std::forward<T>(subscriber)...);
    }
    template <class... T> void Unsubscribe(T&&... subscriber) const {
        _callbacks.Unsubscribe(std::forward<T>(subscriber)...);
    }

private:
    static IScheduledActionCaller& FindCaller() {
        Container* container = Container::BuildingNow();
        Ref<IScheduledActionCaller> caller = container ? container->Resolve<IScheduledActionCaller>() : nullptr;
        if (!caller) throw NullError("A ScheduledAction outside of a module");
        return *caller;
    }

    // Calls that a subscriber schedules meanwhile still fire; a subscriber that throws drops the rest.
    void Execute() {
        if (_executing || _calls.empty()) return;
        _executing = true;
        struct Done {
            ScheduledAction& action;
            ~Done() {
                action._calls.clear();
                action._executing = false;
            }
        } done{*this};
        for (size_t i = 0; i < _calls.size(); ++i) std::apply(_callbacks, std::tuple(_calls[i]));
    }

    Event<Args...> _callbacks;
    std::vector<std::tuple<Args...>> _calls;
    bool _executing = false;
};
