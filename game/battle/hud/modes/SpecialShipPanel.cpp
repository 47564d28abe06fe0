/*
 * Looks up the protected ship through the mission's view id, and shows or hides a warning line by
 * its text key.
 */
#include "game/battle/hud/modes/SpecialShipPanel.h"

#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(SpecialShipPanel, FIELD(_slider), FIELD(_warningText), FIELD(_warningObj))

Ref<FireableBase> SpecialShipPanel::FindSpecialShipsHull() {
    auto ship = PlayerController::FindPlayerController(MissionGameMode::GetSpecialShipPhotonViewId());
    return ship && ship->Ship() ? ship->Ship()->Fireable() : nullptr;
}

void SpecialShipPanel::ShowWarning(const char* key) {
    _warningObj->SetActive(key);
    // The text is fetched only when the key differs from the last one shown. Hiding keeps that
    // key, so the same warning returns without a new lookup. The view does not own its characters,
    // so a key must outlive the panel, as a string literal does.
    if (key && std::exchange(_shownWarning, key) != key) _warningText->SetText(_localization->Get(key));
}
