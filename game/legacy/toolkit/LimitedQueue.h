// A queue that forgets its oldest item when it is full.
#pragma once

#include "base/Error.h"

#include <queue>

template <class T> class LimitedQueue : public std::queue<T> {
public:
    explicit LimitedQueue(int maxCapacity) : _maxCapacity(maxCapacity) {
        if (maxCapacity < 1) throw Error("Capacity < 1. Use regular Queue.");
    }
    void Enqueue(T item) {
        if (std::ssize(*this) == _maxCapacity) this->pop();
        this->push(std::move(item));
    }

private:
    int _maxCapacity;
};
