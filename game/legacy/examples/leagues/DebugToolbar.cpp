/*
 * Turns clicks on three buttons into calls on the league screen and the example's game interface.
 * A new score is followed at once by an update, so that the rankings are asked for again.
 */
#include "game/legacy/examples/leagues/DebugToolbar.h"

#include "engine/maths/Random.h"
#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"
#include "game/legacy/examples/leagues/UiLeagueScreen.h"

COMPONENT(DebugToolbar, FIELD(_leagueScreen), FIELD(_btnUpdate), FIELD(_btnScore), FIELD(_btnRelogin))

void DebugToolbar::OnCreated() {
    _btnUpdate->OnClick.Subscribe(this, &DebugToolbar::OnUpdate);
    _btnScore->OnClick.Subscribe(this, &DebugToolbar::OnScore);
    _btnRelogin->OnClick.Subscribe(this, &DebugToolbar::OnRelogin);
}

void DebugToolbar::OnUpdate() { _leagueScreen->UpdateData(); }

void DebugToolbar::OnScore() {
    // The upper bound is excluded, which gives 1 to 100 points.
    _api->Score(engine::Random::Shared().Range(1, 101));
    OnUpdate();
}

void DebugToolbar::OnRelogin() { _leagueScreen->Relogin(); }
