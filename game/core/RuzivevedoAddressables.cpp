/*
 * Finds out which battle levels exist here and turns level names, bits and scene names into each
 * other by one table. LoadLevels collects the names and a mask, raising an event for each level it
 * finds. At the end the mask goes to the player's state, if it differs from what is stored there.
 */
#include "game/core/RuzivevedoAddressables.h"

#include "engine/core/Scenes.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PlayerIdentity.h"

COMPONENT(RuzivevedoAddressables)

namespace {
struct BattleLevel {
    const char* name; // none: always there
    Levels bit;
    const char* scene;
};
// Each row needs a bit of its own, since the mask is built and read by these bits.
constexpr BattleLevel BattleLevels[] = {
    {nullptr, Levels::LevelCtp01, "LevelCTP01"}, {"ctp02", Levels::LevelCtp02, "LevelCTP02"},
    {"ctp03", Levels::LevelCtp03, "LevelCTP03"}, {"ctp04", Levels::levelCtp04, "levelCTP04"},
    {"ctp05", Levels::levelCtp05, "levelCTP05"},
};
} // namespace

Levels RuzivevedoAddressables::LevelOf(const String& name) {
    for (const BattleLevel& level : BattleLevels)
        if (level.name && name == level.name) return level.bit;
    return Levels::LevelCtp01;
}

std::vector<String> RuzivevedoAddressables::ConvertLoadedLevelFromMask(Levels mask) {
    std::vector<String> scenes;
    // Mask 5 has bits 1 and 4 and gives "LevelCTP01" and "LevelCTP03".
    for (const BattleLevel& level : BattleLevels)
        if (static_cast<int>(mask) & static_cast<int>(level.bit)) scenes.emplace_back(level.scene);
    return scenes;
}

namespace FlagsHelper {
static void Set(Levels& mask, Levels bit) { mask = Levels{static_cast<int32_t>(mask) | static_cast<int32_t>(bit)}; }
} // namespace FlagsHelper

engine::Routine RuzivevedoAddressables::LoadLevels() {
    // Set here because the loop passes over the row without a name.
    Levels mask = Levels::LevelCtp01;
    for (const BattleLevel& level : BattleLevels) {
        if (!level.name || !engine::Scenes::Exists(level.scene)) continue;
        co_await engine::NextFrame();
        // Added before the event, so a listener that reads LoadedScenesName() finds it there.
        _loaded.emplace_back(level.name);
        FlagsHelper::Set(mask, level.bit);
        OnLoadedEvent(_loaded.back());
    }
    auto identity = ContainerHolder::Get().Resolve<PlayerIdentity>();
    // Sent only on a difference, which spares a command on visits that find the same levels.
    if (identity && identity->LoadedLevels() != static_cast<int32_t>(mask))
        SharedLogicCommand::PlayerIdentity::SetLoadedLevel(static_cast<int32_t>(mask));
}
