// What a participant is credited with when a vessel sinks.
#pragma once

#include "base/Enum.h"
#include "base/Ref.h"

namespace engine {
class Object;
}

// FINAL_BLOW: it landed the last hit, but another did most of the damage and gets the KILL.
ENUM_HERE(KillType, UNDEF, KILL, ASSIST, FINAL_BLOW)

struct KillReward {
    Ref<engine::Object> KilledShip;
    int Money = 0;
    int Expiriences = 0;
};
