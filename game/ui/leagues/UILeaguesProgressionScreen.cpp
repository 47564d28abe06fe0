/*
 * Builds the ladder once from the league table, and afterwards only switches the marks. A change
 * of the table's order would change both the rows and the marks.
 */
#include "game/ui/leagues/UILeaguesProgressionScreen.h"

#include "sharedlogic/tables/Definitions.h"

using namespace engine;

COMPONENT(UILeaguesProgressionScreen, BASE(UiLeaderboardScreen), FIELD(_leagues), FIELD(_leaguePrefab),
          FIELD(_stepPrefab))

// The table lists the levels from the lowest; the highest league stands on top.
void UILeaguesProgressionScreen::OnCreated() {
    Ref<Object> row;
    String league;
    for (const Ref<S::LeagueDef>& level : _definitions->LeagueDefs) {
        // A new row starts when the id differs from the level before, so the levels of one league
        // must stand together in the table.
        if (std::exchange(league, level->Id) != level->Id) {
            row = _leaguePrefab->Copy({.parent = _leagues});
            row->Place().SetSiblingIndex(0);
            row->Find<UiLeaderboardNameItem>()->SetDataLeagueTitle(level->Level);
        }
        Ref<Object> step = _stepPrefab->Copy({.parent = row->ChildNamed("Ranks")});
        step->Find<UiLeaderboardNameItem>()->SetDataLeagueTitle(level->Level);
        // The position in this list serves as the level, which therefore has to count from 0
        // without gaps.
        _selectedImage.push_back(step->ChildNamed("Here"));
    }
}

void UILeaguesProgressionScreen::SetTopInfo(int32_t leagueLvl, int64_t score, int32_t topAmount) {
    UiLeaderboardScreen::SetTopInfo(leagueLvl, score, topAmount);
    Mark();
}

void UILeaguesProgressionScreen::Mark() {
    // A level outside the list switches all marks off.
    for (int level = 0; const Ref<Object>& mark : _selectedImage) mark->SetActive(level++ == _leagueLevel);
}
