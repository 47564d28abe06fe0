/*
 * Hands out small pieces of memory from large slabs and keeps returned ones in a list for each
 * size. Sizes above 1024 bytes go to the system, as does everything under the address sanitizer.
 * Nothing here locks.
 */
#include "engine/core/Memory.h"

#include <new>

#if defined(__SANITIZE_ADDRESS__)
#define ENGINE_SYSTEM_MEMORY
#elif defined(__has_feature)
#if __has_feature(address_sanitizer)
#define ENGINE_SYSTEM_MEMORY
#endif
#endif

namespace engine {

#ifdef ENGINE_SYSTEM_MEMORY

void* TakeMemory(size_t size) { return ::operator new(size); }
void GiveMemory(void* memory, size_t) { ::operator delete(memory); }

#else

namespace memory {

constexpr size_t Grain = 16, Largest = 1024, SlabSize = 64 * 1024;
// The link lies in the freed piece itself, so the lists need no memory of their own.
struct FreePiece {
    FreePiece* next;
};
static FreePiece* freePieces[Largest / Grain + 1];
static char* slab = nullptr;
static size_t slabLeft = 0;

} // namespace memory

void* TakeMemory(size_t size) {
    if (size > memory::Largest) return ::operator new(size);
    // Rounds up to whole grains: 40 bytes become 3 grains, or 48 bytes.
    size_t grains = (size + memory::Grain - 1) / memory::Grain;
    if (memory::FreePiece* piece = memory::freePieces[grains]) {
        memory::freePieces[grains] = piece->next;
        return piece;
    }
    size_t bytes = grains * memory::Grain;
    if (memory::slabLeft < bytes) { // slabs are kept for good
        memory::slab = static_cast<char*>(::operator new(memory::SlabSize));
        memory::slabLeft = memory::SlabSize;
    }
    void* piece = memory::slab;
    memory::slab += bytes;
    memory::slabLeft -= bytes;
    return piece;
}

void GiveMemory(void* memory, size_t size) {
    // The size must match the one taken, since it alone decides which list gets the piece.
    if (size > memory::Largest) return ::operator delete(memory);
    auto* piece = static_cast<memory::FreePiece*>(memory);
    memory::FreePiece*& first = memory::freePieces[(size + memory::Grain - 1) / memory::Grain];
    piece->next = first;
    first = piece;
}

#endif

} // namespace engine
