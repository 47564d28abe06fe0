#include "game/ui/leagues/UiLeagueResultMenu.h"

#include "game/core/TutorialManager.h"
#include "game/ui/boxes/BoxOffers.h"
#include "game/ui/boxes/UiSubmarineRouletteMechanic.h"
#include "game/ui/hangar/hub/UiBoatMenuController.h"
#include "game/ui/modes/MapScreen.h"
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
    TutorialManager::OnInterrupted(); // a lesson would stand there without the page that it explains
    if (Ref<engine::Component> top = _gui->TopScreen(); top && top.As<MapScreen>())
        (_modes = &top->Owner())->SetActive(false); // closing it would leave the party
    else if (top)
        _gui->Close(*top);
    _startRouletteButton->Owner().SetActive(false);
    Ref<S::PirateBoxResult> result = SharedLogicCommand::LeaguesModule::ClaimRewards(_seasonEndInfo);
    if (!result) return Close();
    BoxOffers::CountOpening();
    _roulette->Open(result, _leaguesModule->GetRewardChest(_seasonEndInfo)->Id, "League");
}

void UiLeagueResultMenu::Close() {
    _roulette->SetState(ChestShopState::ChestsTab);
    if (_modes)
        _modes->SetActive(true);
    else
        _gui->Show<Keldrath::UiBoatMenuController>();
    _notificationGui->Close(Ref<UiLeagueResultMenu>(this));
}
