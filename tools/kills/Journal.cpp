#include "tools/kills/Journal.h"

#include <algorithm>
#include <cstring>
#include <sys/mman.h>

Journal& Journal::Shared() {
    static void* memory =
        mmap(nullptr, sizeof(Journal), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (memory == MAP_FAILED) throw Error("no memory for the journal");
    return *static_cast<Journal*>(memory); // all zero, which is how it begins
}

void Journal::KeepState(int32_t serial, const Bytes& state) {
    State& place = _states[serial % MostStates];
    if (state.Size() > sizeof(place.bytes)) throw Error("the state is too large for the journal");
    place.serial = serial;
    place.size = static_cast<uint32_t>(state.Size());
    std::memcpy(place.bytes, state.Data(), state.Size());
}

Bytes Journal::StateAt(int32_t serial) const {
    const State& place = _states[serial % MostStates];
    return place.serial == serial && place.size ? Bytes(std::span(place.bytes, place.size)) : Bytes(nullptr);
}

void Journal::KeepPurchase(const String& transaction) {
    size_t id = std::hash<String>()(transaction);
    size_t* end = _transactions + purchases;
    if (std::find(_transactions, end, id) != end || purchases == MostPurchases) return;
    *end = id;
    ++purchases;
}
