/*
 * Works out the collected crates from those placed and those left, and rewrites the text when that
 * number changes.
 */
#include "game/battle/hud/modes/StealthCrateCount.h"

#include "engine/ui/widgets/Text.h"
#include "game/battle/modes/missions/StealthGameModeHelper.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(StealthCrateCount)

void StealthCrateCount::OnFrame() {
    int placed = StealthGameModeHelper::PickupsPlaced(), taken = placed - StealthGameModeHelper::PickupsLeft();
    // With 5 placed and 3 left, 2 are taken. The start value of -1 lets a count of 0 be written
    // too, once crates have been placed.
    if (placed == 0 || std::exchange(_shown, taken) == taken) return;
    Find<engine::Text>()->SetText(
        _localization->Format("hud_stealth_progress", {Format("{}", taken), Format("{}", placed)}));
}
