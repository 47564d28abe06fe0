#include "game/ui/hangar/stage/ContainersOpeningVisualController.h"

#include "engine/sound/Sound.h"
#include "game/analytics/GameStatistics.h"

namespace Keldrath {

COMPONENT(ContainersOpeningVisualController)

void ContainersOpeningVisualController::OnEnabled() {
    _containers = engine::Scenes::Find<ContainersOpening>(engine::AlsoInactive);
    Ref<ChestRoulette> roulette = Find<ChestRoulette>();
    _roulette = roulette.TryGet();
    if (!_roulette) return;
    _roulette->OnSetState.Subscribe(this, &ContainersOpeningVisualController::OnSetState);
    _roulette->ScrollFinished.Subscribe(this, &ContainersOpeningVisualController::OnScrollFinished);
}

void ContainersOpeningVisualController::OnDisabled() {
    if (_roulette) {
        _roulette->OnSetState.Unsubscribe(this);
        _roulette->ScrollFinished.Unsubscribe(this);
    }
    if (_containers) _containers->SetState(false);
}

void ContainersOpeningVisualController::OnSetState(ChestShopState state) {
    if (_containers) _containers->SetChestMaterialByType(_roulette->BoxId);
    if (state != ChestShopState::Rolling) return;
    engine::Sound::Play("roulette_spinning");
    if (!_containers) return;
    _containers->RestartAnimation();
    _containers->SetState(true);
}

void ContainersOpeningVisualController::OnScrollFinished(const Ref<ChestsRewardDef>& reward) {
    GameStatistics::OnChestOpen(_roulette->BoxId, _roulette->ChestSource, reward->Id,
                                Format("{}", _roulette->BonusSoft));
    if (_containers) _containers->SetPlaced();
    engine::Sound::Stop("roulette_spinning");
    engine::Sound::Play("reward_01");
}

} // namespace Keldrath
