// Writes one team's score into the text on its object, as it stands in the moment in which this is enabled.
#pragma once

#include "engine/core/Behaviour.h"

ENUM(UITeamScoreTypes, Team, MyTeam, EnemyTeam)

class UITeamScore : public engine::Behaviour {
public:
    using Team = UITeamScoreTypes::Team;

protected:
    void OnEnabled() override;

private:
    Team _team = Team::MyTeam;
};
