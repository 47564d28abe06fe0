#include "game/ui/leagues/UiLeagueResultMenu.h"

#include "game/ui/boxes/BoxOffers.h"
#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LeaguesModule.h"

COMPONENT(UiLeagueResultMenu, FIELD(_rewardsPanel), FIELD(_roulette), FIELD(_rouletteContainer),
          FIELD(_startRouletteButton), FIELD(_capture))

void UiLeagueResultMenu::SetData(const Ref<S::SeasonEndInfo>& info) {
    _seasonEndInfo = info;
    _capture->SetActive(true);
    _roulette = UiRouletteMechanic::Instantiate(_roulette, *_rouletteContainer);
    _roulette->OnClose.Subscribe(this, &UiLeagueResultMenu::Close);
    _roulette->OnSetState.Subscribe(
        this, [this](ChestShopState state) { _rewardsPanel->Owner().SetActive(state != ChestShopState::Rolling); });
    _startRouletteButton->OnClick.Subscribe(this, &UiLeagueResultMenu::OpenBox);
    _rewardsPanel->SetDataRewards(info);
}

void UiLeagueResultMenu::OpenBox() {
    _beneath.Leave();
    _startRouletteButton->Owner().SetActive(false);
    Ref<S::PirateBoxResult> result = SharedLogicCommand::LeaguesModule::ClaimRewards(_seasonEndInfo);
    if (!result) return Close();
    BoxOffers::CountOpening();
    _roulette->Open(result, _leaguesModule->GetRewardChest(_seasonEndInfo)->Id, "League");
}

void UiLeagueResultMenu::Close() {
    _roulette->SetState(ChestShopState::ChestsTab);
    _beneath.ComeBack();
    _notificationGui->Close(Ref<UiLeagueResultMenu>(this));
}
