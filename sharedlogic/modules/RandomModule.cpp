#include "sharedlogic/modules/RandomModule.h"

#include "sharedlogic/engine/ModuleType.h"

#include <cstdlib>

MODULE(RandomModule)
BIND_COMMAND(RandomModule, Random)

void RandomModule::MakeDefaultState() {
    State = New<RandomModuleState>();
    Guid player = SharedLogic().PlayerId();
    uint32_t last = 0;
    for (size_t i = 16; i-- > 12;) last = last << 8 | player.Raw()[i];
    State->RandomSeed = std::abs(static_cast<int32_t>(last) % MaxSeed);
}

Decimal RandomModule::Random() {
    State->RandomSeed = static_cast<int32_t>((static_cast<int64_t>(State->RandomSeed) * 9301 + 49297) % MaxSeed);
    return Decimal(State->RandomSeed) / Decimal(MaxSeed);
}

Decimal RandomModule::RandomDecimal(Decimal min, Decimal max) {
    Decimal width = max - min;
    return min + Random() * (width < Decimal(0) ? -width : width);
}

void RandomModule::RandomBytes(const Bytes& buffer) {
    for (uint8_t& byte : buffer) byte = static_cast<uint8_t>(RandomInt(255));
}
