// A growing array that copies share: `List<T> l;` is a new empty one, `List<T> l = nullptr;` none. Using none throws.
// `Clone` in Record.h copies deeply. Equality compares elements.
#pragma once

#include "base/Error.h"
#include "base/Ref.h"

#include <algorithm>
#include <initializer_list>
#include <vector>

// A handle to one vector held through a Ref. The methods are const because they change the vector
// and not the handle, so a const List can still be filled. Work on the elements goes through
// Std(), which throws when there is no vector, while the null tests and the comparisons look at
// _items directly. As with any std::vector, adding, inserting and removing can invalidate
// iterators and references, so a loop over the list must not change its length.
template <class T> class List {
public:
    using value_type = T;
    using Items = std::vector<T>;
    using iterator = typename Items::iterator;

    List() : _items(New<Items>()) {}
    List(std::nullptr_t) {}
    List(std::initializer_list<T> items) : _items(New<Items>(Items(items))) {}
    explicit List(Items items) : _items(New<Items>(std::move(items))) {}

    bool IsNull() const { return !_items; }
    bool IsNullOrEmpty() const { return !_items || _items->empty(); }
    explicit operator bool() const { return !!_items; }
    bool operator==(std::nullptr_t) const { return !_items; }
    bool operator==(const List& other) const {
        // Sharing one vector settles it without a walk, and makes two null lists equal. A null
        // list and an empty one differ.
        if (_items == other._items) return true;
        return _items && other._items && *_items == *other._items;
    }
    bool IsSame(const List& other) const { return _items == other._items; } // the very same list

    int Count() const { return static_cast<int>(Std().size()); }
    bool IsEmpty() const { return Std().empty(); }
    // Throws outside of the list.
    decltype(auto) operator[](int64_t index) const {
        Items& items = Std();
        // The cast turns a negative index into a huge one, so one comparison guards both ends: -1
        // becomes 2^64 - 1. First and Last of an empty list arrive here with 0 and -1, and throw
        // too.
        if (static_cast<uint64_t>(index) >= items.size()) [[unlikely]]
            detail::ThrowRange("List", index, static_cast<int64_t>(items.size()));
        return items[static_cast<size_t>(index)];
    }
    decltype(auto) First() const { return (*this)[0]; }
    decltype(auto) Last() const { return (*this)[Count() - 1]; }

    void Add(T item) const { Std().push_back(std::move(item)); }
    template <class Range> void AddRange(const Range& range) const {
        // Walks over a copy, so that a list can be added to itself: Add may move the elements that
        // the range's iterators point to.
        for (const auto& item : Items(range.begin(), range.end())) Add(item);
    }
    void Insert(int64_t index, T item) const {
        Items& items = Std();
        // An index equal to the size is allowed and appends: with three elements 3 works and 4
        // throws.
        if (static_cast<uint64_t>(index) > items.size())
            detail::ThrowRange("List", index, static_cast<int64_t>(items.size()));
        items.insert(items.begin() + index, std::move(item));
    }
    // The element is read only for the range check of operator[], since erase has none.
    void RemoveAt(int64_t index) const {
        (void)(*this)[index];
        Std().erase(Std().begin() + index);
    }
    bool Remove(const T& item) const { // the first that is equal
        int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    template <class Test> int RemoveAll(Test test) const { return static_cast<int>(std::erase_if(Std(), test)); }
    void Clear() const { Std().clear(); }
    // Elements added at the end are value-initialized, so numbers become 0.
    void Resize(int count) const { Std().resize(static_cast<size_t>(count)); }

    int IndexOf(const T& item) const {
        auto at = std::find(begin(), end(), item);
        return at == end() ? -1 : static_cast<int>(at - begin());
    }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    template <class Test> int FindIndex(Test test) const {
        auto at = std::find_if(begin(), end(), test);
        return at == end() ? -1 : static_cast<int>(at - begin());
    }
    // The first that passes, or a value made without arguments.
    template <class Test> T Find(Test test) const {
        int index = FindIndex(test);
        // The explicit T gives both branches one type, also for List<bool>, whose elements come as
        // proxies.
        return index < 0 ? T{} : T((*this)[index]);
    }
    template <class Test> bool Any(Test test) const { return FindIndex(test) >= 0; }

    iterator begin() const { return Std().begin(); }
    iterator end() const { return Std().end(); }
    Items& Std() const {
        if (!_items) [[unlikely]]
            detail::ThrowNull("List");
        return *_items;
    }
    List Copy() const { return List(Items(Std())); } // the elements themselves stay shared

private:
    Ref<Items> _items;
};
