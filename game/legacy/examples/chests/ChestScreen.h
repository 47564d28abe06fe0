// The screen of the chests' example: a tester types a rarity, and a ChestManager opens such a chest in its place.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/InputField.h"

class ChestManager;

class ChestScreen : public engine::Behaviour {
public:
    void DebugGiveChestByRarity(); // text that is no number opens nothing

private:
    void OnClose() { Owner().SetActive(true); }

    Ref<engine::Object> _chestManagerPrefab;
    Ref<engine::InputField> _debugInputField;
    Ref<ChestManager> _chestManager;
};
