/*
 * Takes a ranking, fetches the players' profiles and only then replaces the rows, so the old ones
 * stay until the answer is there. UpdateRanks stores the ranking, RequestProfiles asks,
 * FillProfiles checks the answer and rebuilds. _data holds a ranking not yet shown, and _requests
 * tells the newest request from older ones. Derived screens change the steps by overriding
 * SetTopInfo, Clean, ContainerOf and FillLeaderboard.
 */
#include "game/ui/leagues/UiLeaderboardScreen.h"

#include "engine/ui/layout/Layout.h"
#include "game/core/UIExtensions.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/ui/profile/UIProfileViewScreen.h"

using namespace engine;

COMPONENT(UiLeaderboardScreen, FIELD(_itemContainer), FIELD(_itemPrefab), FIELD(_scroll), FIELD(_separatorPrefab),
          FIELD(_spinner), FIELD(_topName), FIELD(_topLabel), FIELD(_myPlace), FIELD(_showMyRank), FIELD(_isGlobalTop),
          FIELD(_opensAtOwnRow))

void UiLeaderboardScreen::SetData(const String& playerName, int64_t score, int32_t leagueLvl, int32_t topAmount) {
    _playerName = playerName;
    _score = score;
    _leagueLevel = leagueLvl;
    // Called after the fields are stored, because overrides read them, such as _leagueLevel for
    // the mark on the ladder.
    SetTopInfo(leagueLvl, score, topAmount);
}

void UiLeaderboardScreen::SetTopInfo(int32_t leagueLvl, int64_t score, int32_t topAmount) {
    if (_topName) {
        _topName->Owner().SetActive(true);
        _topName->SetDataLeagueTitle(leagueLvl, score);
    }
    SetTopLabel(topAmount);
}

void UiLeaderboardScreen::SetTopLabel(int32_t topAmount) {
    if (_topLabel) _topLabel->SetText(Format("{}", topAmount));
}

void UiLeaderboardScreen::RequestProfile(const Guid& playerId) {
    _gui->Show<UIProfileViewScreen>()->RequestPlayerProfile(playerId);
}

// ---- from a ranking to its rows

void UiLeaderboardScreen::UpdateRanks(const List<Ref<S::LeaguePlayerInfo>>& ranks, int32_t myRank) {
    if (ranks.IsNullOrEmpty()) return;
    _data = {ranks, myRank};
    // Makes any answer still on its way outdated, even if the screen is hidden and sends no new
    // request; its profiles belong to the former ranking.
    _requests++;
    if (Owner().IsActiveInHierarchy()) RequestProfiles();
}

void UiLeaderboardScreen::RequestProfiles() {
    if (!_data) return;
    List<Guid> ids;
    for (const auto& player : _data->Ranks) ids.Add(player->PlayerId);
    // The player's own profile is needed too, for the row that FillLeaderboard may add below the
    // ranking.
    if (!ids.Contains(_requestQueue->PlayerId())) ids.Add(_requestQueue->PlayerId());
    // The number is raised and captured in one step, so only the answer to the latest request
    // matches _requests.
    _playerProfileClient->Get(ids, Bound(this, [this, request = ++_requests](bool success, const auto& profiles) {
                                  if (request == _requests && Owner().IsActiveInHierarchy())
                                      FillProfiles(success, profiles);
                              }));
}

void UiLeaderboardScreen::FillProfiles(bool success, const List<Ref<DerozuvuzuVudoviDazirev>>& profiles) {
    if (!success || profiles.IsNullOrEmpty() || !_itemContainer || !_data) return;
    // Too short an answer leaves the old rows and _data as they are, so a later request can try
    // again.
    if (profiles.Count() < _data->Ranks.Count())
        return Log::Error("ERROR. UiLeaderboardScreen : FillProfiles -  profiles.Length {} vs {}", profiles.Count(),
                          _data->Ranks.Count());
    Profiles byId;
    // Empty entries count in the check above but are left out here; their rows show the bare name.
    for (const auto& profile : profiles)
        if (profile) byId.Set(profile->PlayerId, profile);

    // Read before the fill, since AddRow sets _ownRow. Later refreshes then leave the list where
    // the player scrolled it.
    bool isFirst = !_ownRow;
    Clean();
    FillLeaderboard(*_data, byId);
    if (_myPlace) _myPlace->SetText(_localization->Format("league_place", {Format("{}", _data->MyRank)}));
    if (_spinner) _spinner->SetActive(false);
    if (isFirst && _opensAtOwnRow && _ownRow) ScrollToOwnRow();
    // Without a pending ranking RequestProfiles returns at once, so nothing is fetched again until
    // UpdateRanks brings new ranks.
    _data.reset();
}

void UiLeaderboardScreen::Clean() { UIExtensions::DestroyChildren(*_itemContainer); }

void UiLeaderboardScreen::FillLeaderboard(const UiLeaderboardScreenData& data, const Profiles& profiles) {
    int count = data.Ranks.Count();
    for (int i = 0; i < count; i++) AddRow(ContainerOf(i, count), i + 1, *data.Ranks[i], profiles);

    Guid me = _requestQueue->PlayerId();
    // A player at place 340 of a list of 100 gets one more row, numbered 340, after the separator;
    // one already in the list gets no second row.
    if (!_showMyRank || data.Ranks.Any([&](const auto& player) { return player->PlayerId == me; })) return;
    if (_separatorPrefab) _separatorPrefab->Copy({.parent = &_itemContainer->Owner()});
    AddRow(*_itemContainer, data.MyRank,
           {.PlayerId = me, .Score = _score, .LeagueLevel = _leagueLevel, .Name = _playerName}, profiles);
}

void UiLeaderboardScreen::AddRow(Transform& container, int32_t rank, const S::LeaguePlayerInfo& player,
                                 const Profiles& profiles) {
    Ref<Object> row = _itemPrefab->Owner().Copy({.parent = &container.Owner()});
    bool isOwn = player.PlayerId == _requestQueue->PlayerId();
    if (isOwn) _ownRow = &UiTransform::Of(*row);
    // The id is copied into the click action because the player record may be the temporary built
    // in FillLeaderboard, gone once AddRow returns.
    row->Find<UiLeaderboardItem>()->SetData([this, id = player.PlayerId] { RequestProfile(id); }, rank, player.Name,
                                            player.Score, isOwn, _isGlobalTop, player.LeagueLevel,
                                            profiles.GetOr(player.PlayerId, nullptr));
}

void UiLeaderboardScreen::ScrollToOwnRow() {
    UiTransform& content = *_scroll->Content();
    // The rows are new and not laid out yet. The own row's container is rebuilt before the content
    // around it, so that the heights and positions read below are up to date.
    Layout::Rebuild(UiTransform::Of(*_ownRow->ParentRect()));
    Layout::Rebuild(content);
    float view = _scroll->ViewRect().height, range = content.Height() - view;
    // Centres the row, measured from the content's bottom: content 2000, view 600 and a row centre
    // at 1500 give 1200 of 1400, or about 0.86.
    float below = _ownRow->BoundsIn(content).Centre().y - content.Rect().y - view / 2;
    // Content no taller than the view has nothing to scroll, and an equal height would divide by
    // zero. The clamp holds rows near either end within the list.
    if (range > 0) _scroll->SetPositionY(std::clamp(below / range, 0.f, 1.f));
}
