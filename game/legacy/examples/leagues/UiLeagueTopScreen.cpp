/*
 * Takes rankings from any thread and draws them in the frame loop. UpdateRanks only stores the
 * data under the lock, and OnFrame takes it out and rebuilds the rows, so widgets are not touched
 * from the caller's thread. Of several updates between two frames just the last is drawn.
 */
#include "game/legacy/examples/leagues/UiLeagueTopScreen.h"

#include "engine/text/Markup.h"
#include "game/core/UIExtensions.h"

COMPONENT(UiLeagueTopItem, FIELD(_rank), FIELD(_name), FIELD(_score))
COMPONENT(UiLeagueTopScreen, FIELD(_itemContainer), FIELD(_itemPrefab), FIELD(_separatorPrefab), FIELD(_showMyRank),
          FIELD(_topName))

void UiLeagueTopItem::SetData(int32_t rank, const String& name, int64_t score, bool highlight) {
    _rank->SetText(Format("{}", rank));
    // Literal keeps markup characters in a player's name from being read as markup.
    _name->SetText(name.IsNull() ? String("") : engine::Markup::Literal(name.View()));
    _score->SetText(Format("{}", score));
    for (const auto& text : {_rank, _name, _score}) text->SetBold(highlight);
}

void UiLeagueTopScreen::SetData(const String& playerName, int64_t score) {
    _playerName = playerName;
    _score = score;
}

void UiLeagueTopScreen::UpdateRanks(const LeaguesClient::Ranks& ranks, int32_t myRank) {
    std::lock_guard lock(_sync);
    _data = {ranks, myRank};
}

void UiLeagueTopScreen::OnFrame() {
    std::lock_guard lock(_sync);
    // The exchange empties the slot, so each update is drawn once and frames without news cost no
    // rebuild.
    if (auto data = std::exchange(_data, std::nullopt)) Draw(*data);
}

void UiLeagueTopScreen::Draw(const UiLeagueTopScreenData& data) {
    UIExtensions::DestroyChildren(_itemContainer->Place());
    if (data.Ranks.IsNullOrEmpty()) return;
    bool isListed = false;
    int32_t rank = 0;
    for (const Ref<S::LeaguePlayerInfo>& player : data.Ranks) {
        // Rank and name must both match, so a namesake at another rank is not highlighted.
        bool isOwn = ++rank == data.MyRank && player->Name == _playerName;
        AddRow(rank, player->Name, player->Score, isOwn);
        isListed |= isOwn;
    }
    if (isListed || !_showMyRank) return;
    _separatorPrefab->Copy({.parent = _itemContainer});
    // A player ranked 250 in a list of 100 gets a separator and then a row 250, with the name and
    // score from SetData.
    AddRow(data.MyRank, _playerName, _score, true);
}

void UiLeagueTopScreen::AddRow(int32_t rank, const String& name, int64_t score, bool isOwn) {
    Ref<engine::Object> row = _itemPrefab->Copy({.parent = _itemContainer});
    if (isOwn) row->SetName("Own");
    row->Find<UiLeagueTopItem>()->SetData(rank, name, score, isOwn);
}
