// A pool of arrays for code that would else make a new one each time. Any thread. Lengths are 1, 3, 7, 15 and so on,
// and a buffer comes cleared. Free each only once.
#pragma once

#include "base/Error.h"
#include "base/List.h"
#include "base/Map.h"
#include "base/String.h"
#include "game/legacy/toolkit/ObjectScopeGuard.h"

#include <bit>
#include <climits>
#include <deque>
#include <mutex>

// Lends out cleared arrays and keeps the returned ones in queues by length, oldest first.
// AllocBuffer rounds a request up and reuses a waiting buffer of that length or makes one;
// FreeBuffer clears a buffer and queues it under its own length. The other ways of borrowing are
// built on these two, and one lock guards the queues. A buffer must not be used after it was
// freed, as the next borrower may already hold it.
template <class T> class BufferManager {
public:
    explicit BufferManager(int maxSize = INT_MAX) : _maxSize(maxSize) {}

    List<T> AllocBuffer(int size) {
        if (size > _maxSize) throw Error(Format("Allocation size {} exceeds the limit of {}", size, _maxSize).Std());
        // One less than a power of two: 5 needs 3 bits and gives 7, while 8 needs 4 and gives 15.
        // Zero and negative sizes count as 1.
        int capacity = static_cast<int>((1u << std::bit_width(static_cast<unsigned>(std::max(size, 1)))) - 1);
        std::lock_guard held(_lock);
        std::deque<List<T>>* free = _buffers.Find(capacity);
        if (!free || free->empty()) return List<T>(std::vector<T>(capacity));
        List<T> oldest = std::move(free->front());
        free->pop_front();
        return oldest;
    }

    void FreeBuffer(const List<T>& data) {
        if (data.Count() > _maxSize) return;
        // Cleared before the lock is taken, while no other thread can get this buffer, so a long
        // fill holds nobody up.
        std::ranges::fill(data, T{});
        std::lock_guard held(_lock);
        if (!_buffers.Has(data.Count())) _buffers.Set(data.Count(), {});
        _buffers.Find(data.Count())->push_back(data);
    }

    void AllocExchange(List<T>& buffer, int size) {
        // The new buffer is taken before the old one is freed. If the allocation throws, the
        // caller keeps its old buffer.
        if (List<T> old = std::exchange(buffer, AllocBuffer(size))) FreeBuffer(old);
    }

    List<T> Resize(const List<T>& old, int newSize) {
        if (newSize < old.Count()) return old;
        List<T> larger = AllocBuffer(newSize);
        std::ranges::copy(old, larger.begin());
        FreeBuffer(old);
        return larger;
    }

    // The guard calls back into this manager, which therefore has to outlive it.
    ObjectScopeGuard<List<T>> AllocBufferGuard(int size) {
        return {AllocBuffer(size), [this](const List<T>& buffer) { FreeBuffer(buffer); }};
    }

    void Clear() {
        std::lock_guard held(_lock);
        _buffers.Clear();
    }

    String ToString() const {
        std::lock_guard held(_lock);
        size_t elements = 0;
        std::string lines;
        for (const auto& [length, free] : _buffers) {
            // Two idle buffers of 7 and one of 15 count as 29 elements; buffers on loan aren't
            // included.
            elements += length * free.size();
            lines += Format("{}{}: {}", lines.empty() ? "" : "\n", length, free.size()).Std();
        }
        return Format("BufferManager reserved({}):\n{}", elements, lines);
    }

private:
    int _maxSize; // that may be asked for, and that is kept
    Map<int, std::deque<List<T>>> _buffers;
    mutable std::mutex _lock;
};
