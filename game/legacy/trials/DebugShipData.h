// The figures of one ship, typed into a template, as a line of a CSV table.
#pragma once

#include "engine/core/Behaviour.h"

class DebugShipData : public engine::Behaviour {
public:
    static constexpr int SlotColumns = 9;

    String Name = "", Class = "";
    int Level = 0, Health = 0;
    float MoveSpeed = 0, RotateSpeed = 0;
    std::vector<String> Slots = std::vector<String>(SlotColumns, "");
    bool IsSkipInShop = false;

    static String GenerateHeader();
    String GenerateCsvData() const; // nothing is quoted
};
