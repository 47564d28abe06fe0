/*
 * Rebuilds the list of days from the definition tables and passes claims on to the game's
 * interface. A day's row names its reward by id, the visualizer makes the view for it, and the
 * game supplies the state shown there.
 */
#include "game/legacy/examples/daily/UiDailyRewards.h"

COMPONENT(UiDailyRewards, FIELD(_dailyRewardContainer), FIELD(_style), HANDLER(LoadRewards), HANDLER(OnClaimClick),
          HANDLER(OnDoubleRewardClick), HANDLER(OnResetClick), HANDLER(OnBack))

void UiDailyRewards::LoadRewards() {
    UIExtensions::DestroyChildren(*_dailyRewardContainer);
    for (const Ref<DailyRewardsDef>& row : *_dailyRewardsDefs) {
        Ref<ChestsRewardDef> reward =
            _chestRewardsDefs->Find([&](const auto& def) { return def->Id == row->RewardId; });
        if (!reward) {
            Log::Error("The reward {} of day {} is missing", row->RewardId, row->Id);
            // A day without its reward is left out, and the days after it are still drawn.
            continue;
        }
        engine::Object& view = _ChestsRewardVisualizer->AddTo(*_dailyRewardContainer, reward, _style)->Owner();
        view.SetName("Day" + row->Id);
        view.Find<IDailyRewardItem>()->SetData(_gameApi->GetRewardVisualData(*row));
    }
}

void UiDailyRewards::Claim(bool withBonus) {
    // A refused claim leaves the screen open.
    if (_gameApi->Claim(withBonus)) _notificationGui->Close(Ref<UiDailyRewards>(this));
}

void UiDailyRewards::OnDoubleRewardClick() {
    _gameApi->ShowAds(Bound(this, [this](bool wasWatched) {
        if (wasWatched) Claim(true);
    }));
}

void UiDailyRewards::OnResetClick() {
    _gameApi->ResetRewards();
    LoadRewards();
}
