/*
 * Builds a CSV table of ships: one header line, and one line for each component.
 */
#include "game/legacy/trials/DebugShipData.h"

String DebugShipData::GenerateHeader() {
    std::string header = "name,class,isSkipInShop,level,health,moveSpeed,rotateSpeed";
    for (int slot = 1; slot <= SlotColumns; slot++) header += fmt::format(",slot{}", slot);
    return header + "\n";
}

String DebugShipData::GenerateCsvData() const {
    // The values have to stay in the order of the names in GenerateHeader. The comma at the end
    // leads on to the slots.
    std::string line = fmt::format("{},{},{},{},{},{},{},", Name, Class, IsSkipInShop ? "True" : "False", Level, Health,
                                   MoveSpeed, RotateSpeed);
    for (const String& slot : Slots) line += fmt::format("{},", slot);
    return line + "\n";
}

COMPONENT(DebugShipData, FIELD(Name), FIELD(Class), FIELD(Level), FIELD(Health), FIELD(MoveSpeed), FIELD(RotateSpeed),
          FIELD(Slots), FIELD(IsSkipInShop))
