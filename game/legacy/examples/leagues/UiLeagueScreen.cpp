#include "game/legacy/examples/leagues/UiLeagueScreen.h"

#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"
#include "game/legacy/examples/leagues/UiLeagueTopScreen.h"
#include "game/services/texts/ILocalization.h"
#include "sharedlogic/modules/LeaguesModule.h"

COMPONENT(UiLeagueScreen, FIELD(_topAmount), FIELD(_globalTop), FIELD(_leagueTop), FIELD(_divisionTop))

void UiLeagueScreen::OnStarted() {
    _leaguesClient = ContainerHolder::Get().Resolve<LeaguesClient>();
    LeaguesClient& client = *_leaguesClient;
    client.GlobalRanksUpdated.Subscribe(this, [&] { _globalTop->UpdateRanks(client.GlobalRanks, client.GlobalRank); });
    client.LeagueRanksUpdated.Subscribe(this, [&] { _leagueTop->UpdateRanks(client.LeagueRanks, client.LeagueRank); });
    client.DivisionRanksUpdated.Subscribe(
        this, [&] { _divisionTop->UpdateRanks(client.DivisionRanks, client.DivisionRank); });
    client.PlayerInfoUpdated.Subscribe(this, &UiLeagueScreen::OnPlayerInfo);
    Login();
}

void UiLeagueScreen::RemoveLeaguesClient() {
    Ref<LeaguesClient> client = std::exchange(_leaguesClient, nullptr);
    for (Event<>* updated : {&client->GlobalRanksUpdated, &client->LeagueRanksUpdated, &client->DivisionRanksUpdated})
        updated->Unsubscribe(this);
    client->PlayerInfoUpdated.Unsubscribe(this);
}

void UiLeagueScreen::SetData(const Guid& playerId, const String& playerName, const String& facebookId) {
    _playerId = playerId;
    _playerName = playerName;
    _facebookId = facebookId;
}

void UiLeagueScreen::Login() {
    _pendingOps++;
    _leaguesClient->Login(_playerId, _playerName, _facebookId, true);
}

void UiLeagueScreen::Relogin() {
    if (_leaguesClient && _pendingOps == 0 && !_playerId.IsEmpty()) Login();
}

void UiLeagueScreen::UpdateData() {
    if (_leaguesClient) _leaguesClient->Update();
}

void UiLeagueScreen::OnFrame() {
    if (!_leaguesClient || _pendingOps > 0) return;
    if (_playerId.IsEmpty()) return RemoveLeaguesClient();
    const LeaguesClient& known = *_leaguesClient;
    bool isKnown = known.PlayerId == _playerId && known.PlayerName == _playerName && known.FacebookId == _facebookId;
    if (known.IsInitialized() && !isKnown) Login();
}

void UiLeagueScreen::OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) {
    _pendingOps = std::max(0, _pendingOps - 1); // others may log in too
    _divisionTop->SetTopName(_localization->Get("DivisionTopName"));
    _leagueTop->SetTopName(Format("{} Top {}", _api->GetLeagueName(info->LeagueLevel), _topAmount));
    _globalTop->SetTopName(Format("{} Top {}", _localization->Get("GlobalTopName"), _topAmount));
    for (const auto& list : {_divisionTop, _leagueTop, _globalTop}) list->SetData(_playerName, info->Score);

    // The server lists a season until it has heard of the claim.
    if (info->UnclaimedRewards)
        for (const Ref<SeasonEndInfo>& season : info->UnclaimedRewards)
            if (!_leaguesModule->IsClaimed(season->Season)) _api->ClaimRewards(season);
    UpdateData();
}
