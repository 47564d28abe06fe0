/*
 * Follows the roulette's states and turns them into the corner's view, its sounds and a statistics
 * entry. Rolling opens the corner, the end of the scroll brings the chests to rest, and a return
 * to the chests tab or disabling this object closes it. _isOpening remembers that this object
 * opened the corner, so only then does it give the view back.
 */
#include "game/ui/hangar/stage/ContainersOpeningVisualController.h"

#include "engine/sound/Sound.h"
#include "game/analytics/GameStatistics.h"

namespace Keldrath {

COMPONENT(ContainersOpeningVisualController)

void ContainersOpeningVisualController::OnEnabled() {
    // The search includes inactive objects and may still find nothing, so later uses test the
    // result.
    _containers = engine::Scenes::Find<ContainersOpening>(engine::AlsoInactive);
    _roulette = Find<UiSubmarineRouletteMechanic>();
    _roulette->OnSetState.Subscribe(this, &ContainersOpeningVisualController::OnSetState);
    _roulette->ScrollFinished().Subscribe(this, &ContainersOpeningVisualController::OnScrollFinished);
}

void ContainersOpeningVisualController::OnDisabled() {
    // Comes before the test of the roulette, so the sound and the view are reset even when it is
    // gone.
    LeaveCorner();
    if (!_roulette) return;
    _roulette->OnSetState.Unsubscribe(this);
    _roulette->ScrollFinished().Unsubscribe(this);
}

// A roulette that has shown nothing leaves the hangar's view alone: pop-ups that wait for their turn hold one too.
void ContainersOpeningVisualController::LeaveCorner() {
    // Reads and clears the flag in one step, so a second call, such as disabling after the chests
    // tab, does nothing.
    if (!std::exchange(_isOpening, false)) return;
    engine::Sound::Stop("roulette_spinning");
    if (_containers) _containers->SetState(false);
}

void ContainersOpeningVisualController::OnSetState(ChestShopState state) {
    if (state == ChestShopState::ChestsTab) return LeaveCorner();
    // Set for the scroll tab too, so the chests wear the right material before the corner is
    // shown.
    if (_containers) _containers->SetChestMaterialByType(_roulette->BoxId());
    if (state != ChestShopState::Rolling) return;
    // Set even without a corner in the scene, because LeaveCorner must still stop the sound
    // started next.
    _isOpening = true;
    engine::Sound::Play("roulette_spinning");
    if (!_containers) return;
    _containers->SetState(true);
    _containers->RestartAnimation();
}

// Leaves _isOpening set: the corner stays in view after the win until the state returns to the
// chests tab or this object is disabled. The reward must not be null, as its id is read at once.
void ContainersOpeningVisualController::OnScrollFinished(const Ref<ChestsRewardDef>& reward) {
    GameStatistics::OnChestOpen(_roulette->BoxId(), _roulette->ChestSource, reward->Id,
                                Format("{}", _roulette->BonusSoft));
    if (_containers) _containers->SetPlaced();
    engine::Sound::Stop("roulette_spinning");
    engine::Sound::Play("reward_01");
}

} // namespace Keldrath
