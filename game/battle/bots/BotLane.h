// The way by which a vessel sails into a battle between two teams. A level's zones lie side by side across its middle,
// each in a lane of its own, in matches without zones too. Each life draws one: so mates come apart, and the battle
// does not always meet in the same place.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

#include <optional>

class PlayerController;
class ShipBase;

class BotLane {
public:
    // Whenever the vessel steers. True when it has just come through, and is free to go where it likes.
    bool Update(const PlayerController& vessel);
    // Where to sail for that goal: the lane's middle while it lies ahead and the goal beyond it.
    Vec3 Lead(Vec3 here, Vec3 goal, bool isEnemy) const;
    const std::optional<Vec3>& Middle() const { return _middle; } // none before the start, and once it is behind

private:
    void Draw(const PlayerController& vessel);

    std::optional<Vec3> _middle;
    Vec3 _berth;         // where this life began
    Ref<ShipBase> _ship; // of this life
};
