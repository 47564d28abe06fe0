// Memory for texts and shared objects, most of which are small and short-lived: freed blocks wait in a list of their
// thread for the next of their size. With the address sanitizer every block comes from the system, so that it can
// watch.
#pragma once

#include <cstddef>
#include <cstdint>
#include <new>

namespace detail {

class BlockPool {
public:
    static void* Take(size_t size) {
        if (size > Largest) return ::operator new(size);
        FreeList& list = _lists[ClassOf(size)];
        if (!list.first) [[unlikely]]
            return TakeNew(size);
        FreeBlock* block = list.first;
        list.first = block->next;
        --list.count;
        return block;
    }

    static void Give(void* memory, size_t size) {
        if (size > Largest) return ::operator delete(memory);
        size_t sizeClass = ClassOf(size);
        FreeList& list = _lists[sizeClass];
        if (list.count >= KeptBytes / ((sizeClass + 1) * Step)) [[unlikely]]
            return GiveBack(memory);
        auto* block = static_cast<FreeBlock*>(memory);
        block->next = list.first;
        list.first = block;
        ++list.count;
    }

private:
    friend struct BlockPoolCleaner;
    struct FreeBlock {
        FreeBlock* next;
    };
    struct FreeList {
        FreeBlock* first;
        uint32_t count;
    };
#ifdef __SANITIZE_ADDRESS__
    static constexpr size_t Largest = 0;
#else
    static constexpr size_t Largest = 512;
#endif
    static constexpr size_t Step = 16;
    static constexpr uint32_t KeptBytes = 256 << 10; // of each size

    static size_t ClassOf(size_t size) { return (size - 1) / Step; }
    static void* TakeNew(size_t size);
    static void GiveBack(void* memory) { ::operator delete(memory); }

    static inline constinit thread_local FreeList _lists[512 / Step] = {};
};

} // namespace detail
