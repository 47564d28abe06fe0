/*
 * Switches the view's object each frame from a count and a closed flag, both static and so shared
 * by all instances.
 */
#include "game/battle/hud/ship/TorpedoCamRawImageHolder.h"

COMPONENT(TorpedoCamRawImageHolder, FIELD(_activatingObject), HANDLER(Hide))

void TorpedoCamRawImageHolder::SetActiveProjectileCams(int count) {
    // Needs the old count, so it comes before the store.
    if (count > _activeProjectileCams) _hided = false;
    _activeProjectileCams = std::max(count, 0);
}

void TorpedoCamRawImageHolder::OnFrame() {
    if (_activeProjectileCams < 1) _hided = false;
    _activatingObject->SetActive(_activeProjectileCams > 0 && !_hided);
}
