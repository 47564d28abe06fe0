// Shows a spawn mark to level designers, in the colour of its layout's round type. It has no effect on play.
#pragma once

#include "engine/core/Behaviour.h"

#include <optional>

ENUM_HERE(SpawnType, Player, Bomb, SetPoint)

class VisualizeSpawn : public engine::Behaviour {
public:
    Colour MarkColour(); // worked out once

protected:
    void OnOverlay() override;

private:
    void DrawPlayer();
    void DrawTarget(float radius, Colour colour) const;

    SpawnType _spawnType = SpawnType::Player;
    std::optional<Colour> _colour;
};
