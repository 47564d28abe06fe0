/*
 * Reads a rarity from the input field, opens a ChestManager for it and hides its own screen until
 * that overlay reports its closing.
 */
#include "game/legacy/examples/chests/ChestScreen.h"

#include "game/legacy/examples/chests/ChestManager.h"

#include <charconv>

COMPONENT(ChestScreen, FIELD(_chestManagerPrefab), FIELD(_debugInputField), HANDLER(DebugGiveChestByRarity))

void ChestScreen::DebugGiveChestByRarity() {
    std::string typed = _debugInputField->Text().Trim().Std();
    int32_t rarity = 0;
    auto [end, error] = std::from_chars(typed.data(), typed.data() + typed.size(), rarity);
    // The number must fill the whole text: "2x" stops at the x and is refused, as are an empty
    // text and a value too large for 32 bits.
    if (error != std::errc() || *end) return;

    _chestManager = _chestManagerPrefab->Copy()->Find<ChestManager>();
    _chestManager->ChestRarity = _chestManager->ChestNumber = rarity;
    _chestManager->OnClose.Subscribe(this, &ChestScreen::OnClose);
    Owner().SetActive(false);
}
