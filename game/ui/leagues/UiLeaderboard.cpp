#include "game/ui/leagues/UiLeaderboard.h"

#include "game/ui/leagues/UiLeaderboardScreen.h"

COMPONENT(UiLeaderboard, FIELD(_globalTop), FIELD(_leagueTop), FIELD(_divisionTop), FIELD(_leaguesProgression))

void UiLeaderboard::OnCreated() {
    _leaguesClient = ContainerHolder::Get().Resolve<LeaguesClient>();
    LeaguesClient* client = &*_leaguesClient;
    client->GlobalRanksUpdated.Subscribe(
        this, [=, this] { _globalTop->UpdateRanks(client->GlobalRanks, client->GlobalRank); });
    client->LeagueRanksUpdated.Subscribe(
        this, [=, this] { _leagueTop->UpdateRanks(client->LeagueRanks, client->LeagueRank); });
    client->DivisionRanksUpdated.Subscribe(
        this, [=, this] { _divisionTop->UpdateRanks(client->DivisionRanks, client->DivisionRank); });
    client->PlayerInfoUpdated.Subscribe(this, &UiLeaderboard::OnPlayerInfo);
}

void UiLeaderboard::RemoveLeaguesClient() {
    if (!_leaguesClient) return;
    _leaguesClient->GlobalRanksUpdated.Unsubscribe(this);
    _leaguesClient->LeagueRanksUpdated.Unsubscribe(this);
    _leaguesClient->DivisionRanksUpdated.Unsubscribe(this);
    _leaguesClient->PlayerInfoUpdated.Unsubscribe(this);
    _leaguesClient = nullptr;
}

void UiLeaderboard::SetData(const Guid& playerId, const String& playerName, const String& facebookId) {
    _playerId = playerId;
    _playerName = playerName;
    _facebookId = facebookId;
    Login();
}

void UiLeaderboard::Login() {
    _pendingOps++;
    _leaguesClient->Login(_playerId, _playerName, _facebookId, true);
}

void UiLeaderboard::Relogin() {
    if (_leaguesClient && _pendingOps == 0 && !_playerId.IsEmpty()) Login();
}

void UiLeaderboard::OnFrame() {
    if (!_leaguesClient || _pendingOps > 0) return;
    if (_playerId.IsEmpty()) return RemoveLeaguesClient();
    const LeaguesClient& client = *_leaguesClient;
    bool isOther = client.PlayerId != _playerId || client.FacebookId != _facebookId || client.PlayerName != _playerName;
    if (client.IsInitialized() && isOther) Login();
}

void UiLeaderboard::OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) {
    _pendingOps = std::max(0, _pendingOps - 1); // others log in too
    if (!Owner().IsActive()) return;
    _divisionTop->SeasonStart = _leaguesClient->SeasonStart;
    _divisionTop->SeasonEnd = _leaguesClient->SeasonEnd;
    for (const auto& view : {_divisionTop, _leagueTop})
        view->SetData(_playerName, info->Score, info->LeagueLevel, _leaguesClient->TopAmountDivision());
    for (const auto& view : {_globalTop, _leaguesProgression})
        view->SetData(_playerName, info->Score, info->LeagueLevel, _leaguesClient->TopAmountGlobal());
    UpdateData();
}
