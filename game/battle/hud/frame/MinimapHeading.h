// Turns the minimap round for a player whose team starts at the top of it, so that ahead is up for both teams.
#pragma once

#include "game/battle/hud/HudParts.h"

class MinimapHeading : public engine::Behaviour {
protected:
    void OnFrame() override;
};
