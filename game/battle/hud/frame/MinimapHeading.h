// Turns the minimap round for a player whose team starts at the top of it, so that ahead is up for both teams. With
// `mirrored` it turns nothing, but changes the sides of those: of signs that stand for places on the map.
#pragma once

#include "game/battle/hud/HudParts.h"

class MinimapHeading : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    std::vector<Ref<engine::UiTransform>> _mirrored;
};
