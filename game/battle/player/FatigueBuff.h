// The share of a battle's rewards that the active boat's fatigue leaves. Made before the battle adds its own fatigue.
#pragma once

#include "base/Decimal.h"

class FatigueBuff {
public:
    FatigueBuff();
    Decimal FatigueMultiplier() const { return _fatigueMultiplier; }

private:
    Decimal _fatigueMultiplier = 1;
};
