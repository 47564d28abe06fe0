// The test bar of the leagues' example: it refreshes the rankings, scores up to 100 points, and logs in again.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Button.h"

class LeaguesExampleGameInterface;
class UiLeagueScreen;

class DebugToolbar : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    void OnUpdate();
    void OnScore();
    void OnRelogin();

    Ref<UiLeagueScreen> _leagueScreen;
    Ref<engine::Button> _btnUpdate, _btnScore, _btnRelogin;
    Service<LeaguesExampleGameInterface> _api;
};
