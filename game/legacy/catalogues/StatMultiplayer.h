// Reads one figure of the inventory item on its own object: by how much the item multiplies a boat's stat.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"

// An item of the first inventory that can be worn, with its figures by name.
class EquippableInventoryItem : public engine::Component {
public:
    Map<String, float> Stats;
};

class StatMultiplayer : public engine::Behaviour {
public:
    float GetStatMultiplyFactor() const; // 1 when there is none
};
