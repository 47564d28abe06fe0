// The four roles that go after a vessel. They differ only in whom they pick and where they head, and keep no state.
#pragma once

#include "game/battle/bots/BotMovementBehaviour.h"

class BotMovementBehaviourHunter : public BotMovementBehaviour {
protected:
    static Ref<ShipBase> AnyEnemy(PlayerController& player); // a seen one, else a known one, else the first
    static Ref<ShipBase> SpecialShip();                      // of a mission, or none
    // Both make the vessel the driver's target and give a point by it; without one the zero vector.
    Vec3 Attack(BotBehaviour& driver, const Ref<ShipBase>& vessel);
    Vec3 Accompany(BotBehaviour& driver, const Ref<ShipBase>& vessel, float below);
};

// Heads straight for an enemy.
class BotMovementBehaviourKiller : public BotMovementBehaviourHunter {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;
};

// Heads for a point beside an enemy, and so comes from any side.
class BotMovementBehaviourCrazyKiller : public BotMovementBehaviourHunter {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;
};

// Hunts while there are enemies, and otherwise keeps below the escorted ship.
class BotMovementBehaviourEscort : public BotMovementBehaviourHunter {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;
};

// Fights what it sees, and otherwise makes for the guarded ship, whichever side it is on.
class BotMovementBehaviourGuard : public BotMovementBehaviourHunter {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;
};
