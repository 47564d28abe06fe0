#include "game/battle/hud/modes/ByGameModeObjectDisabler.h"

#include "game/core/Utilities.h"

COMPONENT(ByGameModeObjectDisabler, FIELD(_gameModes), FIELD(_disablingObjects))

engine::Routine ByGameModeObjectDisabler::DisableWhenKnown() {
    do co_await engine::NextFrame(); // in a level's first frame the round type may still be that of the last battle
    while (Utilities::GetRoundType() == S::RoundType::NONE);
    if (!_gameModes.Contains(Utilities::GetRoundType())) co_return;
    for (const Ref<engine::Object>& object : _disablingObjects) object->SetActive(false);
}
