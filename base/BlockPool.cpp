#include "base/BlockPool.h"

namespace detail {

// Gives a thread's blocks back when it ends. What is freed still later goes to the system at once.
struct BlockPoolCleaner {
    ~BlockPoolCleaner() {
        for (BlockPool::FreeList& list : BlockPool::_lists) {
            while (BlockPool::FreeBlock* block = list.first) {
                list.first = block->next;
                ::operator delete(block);
            }
            list.count = BlockPool::KeptBytes;
        }
    }
    bool used = false;
};

void* BlockPool::TakeNew(size_t size) {
    static thread_local BlockPoolCleaner cleaner;
    cleaner.used = true;
    return ::operator new((ClassOf(size) + 1) * Step);
}

} // namespace detail
