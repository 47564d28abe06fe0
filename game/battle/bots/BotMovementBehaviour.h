// Base of the bots' roles. The driver asks a role for a goal whenever it wants a new path; in answering, the role also
// sets the driver's `Target` and its own priority. Each bot has its own copy of the holder's record, made anew at every
// change of role. The zero vector stands for "no point" throughout.
#pragma once

#include "base/Enum.h"
#include "engine/templates/Assets.h"
#include "game/battle/bots/BotSight.h"

class BotBehaviour;
class PlayerController;
class ShipBase;

// Movement: travels, and fires at what it meets. Attack: stops and turns to a target in range. OnlyMovement: never
// fires.
ENUM_HERE(BehaviourPrioritet, Movement = 0, Attack = 10, OnlyMovement = 20)

class BotMovementBehaviour : public engine::Cloneable<BotMovementBehaviour> {
public:
    using BehaviourPrioritet = ::BehaviourPrioritet;
    static constexpr float WanderRadius = 140;

    Vec3 GetTarget(BotBehaviour& driver); // the goal; also sets the driver's `TargetInWeaponRange`
    virtual Vec3 GetMovementTarget(BotBehaviour& driver) { return {}; }
    virtual void BroadcastOnDestroy() {} // the bot gives this role up, or is gone
    Ref<BotMovementBehaviour> ShallowCopy() const { return Clone(); }

    float CoverBelow() const { return _coverBelow; }
    BehaviourPrioritet CurrentBehaviourPrioritet() const { return _behaviourPrioritet; }
    void SetCurrentBehaviourPrioritet(BehaviourPrioritet priority) { _behaviourPrioritet = priority; }

    // Or none. The autopilot sees what the targeting display holds.
    static Ref<ShipBase> SeenTarget(PlayerController& player);

protected:
    Vec3 GetAttackTarget(BotBehaviour& driver); // takes the seen enemy as target and gives its position
    static Vec3 GetRandomPositionAround(Vec3 point, float radius = WanderRadius);
    // The same, but on one side for a while: a boat that is given a new side with every path only turns on the spot.
    Vec3 GetSteadyPositionAround(Vec3 point, float radius = WanderRadius);
    Vec3 OrWander(Vec3 goal, const BotBehaviour& driver);

    // Each gives a vessel or none.
    static Ref<ShipBase> KnownTarget(PlayerController& player);
    static Ref<ShipBase> FirstLivingEnemy(PlayerController& player);
    static bool IsPointVisible(Vec3 from, Vec3 to) { return BotSight::IsClear(from, to); }

    BehaviourPrioritet _behaviourPrioritet = BehaviourPrioritet::Movement;

private:
    float _coverBelow = 0;   // with less than this share of its hull, a bot under fire takes cover
    float _sideSeconds = 10; // for which a side is kept
    float _sideUntil = 0;
    Vec3 _side;
};
