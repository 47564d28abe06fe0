// The helmsman of a bot, and the autopilot of the player's own vessel: every vessel carries one. It asks its role for a
// goal and the path finder for the way there, and steers along it. Weapons are the participant's business.
//
// It also spreads periodic work over frames: other components of the vessel do theirs only while `ShouldUpdate`.
#pragma once

#include "game/battle/bots/BotCover.h"
#include "game/battle/bots/BotLane.h"
#include "game/battle/bots/BotMovementBehaviour.h"
#include "game/battle/bots/BotStation.h"
#include "game/battle/bots/Unwedger.h"
#include "game/battle/navigation/Node.h"
#include "game/net/rooms/RegistredPunBehaviour.h"
#include "sharedlogic/tables/TableEnums.h"

class BotBehaviourHolder;
class BotMovementBehaviourSwitcher;
class PlayerInput;
class PlayerMovement;
namespace engine {
class Body;
}

class BotBehaviour : public RegistredPunBehaviour {
public:
    static constexpr uint32_t UpdateGroups = 15;

    Event<float> MovementStrafeChanged, MovementUpChanged; // the two axes, at every write
    uint32_t PathUpdateGroupId = 0;                        // below `UpdateGroups`; the input component sets it
    Ref<ShipBase> Target;                                  // attacked or followed; the roles write it
    bool TargetInWeaponRange = false;                      // it is an enemy, near enough and in sight

    // In frames that follow a physics step of this vessel's group: four times a second.
    bool ShouldUpdate() const { return _shouldUpdateCahced; }
    void PerformMovement();  // once a frame, while the vessel is steered from here
    bool IsSteering() const; // as of the last second
    void ResetPath();        // asks for a new one at once

    S::BotMovementType BotMovementType() const { return _botMovementType; }
    void ChangeBotMovementType(S::BotMovementType role); // on all clients; nothing when it is the present one
    ::BehaviourPrioritet BehaviourPrioritet();
    bool ShouldUpdateRole();
    bool IsInObjective() const;
    bool HoldsPosition(); // to fight, or in cover
    // Of the local player's vessel under autopilot: whom to shoot at, the framed enemy or else the nearest in reach.
    Ref<ShipBase> EnemyForThePlayer() const;

    PlayerController& Player() const;
    const Ref<BotMovementBehaviour>& CurrentBotMovementBehaviour();
    const Ref<BotMovementBehaviourSwitcher>& CurrentBotMovementBehaviourSwitcher(); // none beyond the holder's levels
    const BotCover& Cover() const { return _cover; }
    const BotStation& Station() const { return _station; }
    const BotLane& Lane() const { return _lane; }
    const NodePath& PathNEW() const { return _pathNEW; }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void SetBotMovementType(S::BotMovementType role); // remote
    void UpdateRole();
    void UpdateCover();
    bool WantsCover();
    void UpdateStation();
    bool IsFiredByHand() const;
    void TakeFramedTarget();
    void UpdatePath();
    bool GetPath();
    bool GetPathToPosition(Vec3 goal);
    bool GetPathToNode(Node* targetNode);
    void UpdatePathList(const NodePath& path);
    void MoveByPath();
    void RemoveCurrentNodeFromPath();
    bool TurnsAtSpeed(float distance) const;
    Vec3 SteeringPoint() const;
    Vec3 ClearOfMates(Vec3 point) const;
    float ThrustInTurn(float side, float ahead, float distance) const;
    void RotateToAttackTarget();
    void Steer(const HelmOrder& order);
    void ShowPath(Vec3 steeringPoint);

    Ref<BotBehaviourHolder> _botBehaviourHolder; // set in the template
    float _targetUpdateTimer = 15;               // seconds between two paths
    float _roleUpdateTimer = 15;                 // and between two choices of a role
    bool _debugShowPath = false;
    Colour _pathColor;

    mutable Ref<PlayerController> _player;
    Ref<PlayerInput> _input;
    Ref<PlayerMovement> _playerMovement;
    Ref<engine::Body> _rigidbody;
    S::BotMovementType _botMovementType = S::BotMovementType::Passive;
    Ref<BotMovementBehaviour> _botMovementBehaviour;
    Ref<BotMovementBehaviourSwitcher> _botMovementBehaviourSwitcher;

    NodePath _pathNEW;
    bool _pathReturned = true; // no request is under way
    bool _shouldUpdatePath = false;
    float _pathTakenAt = 0, _keepPathUntil = 0;                 // game time
    float _aiPositionUpdateTimer = 999, _aiRoleUpdateTimer = 0; // seconds since each was last due
    float _botMovementStrafe = 0, _botMovementUp = 0;
    float _maxAngular = 0, _maxVelocity = 0; // the highest seen, which tell its turning radius
    Unwedger _unwedger;
    BotCover _cover;
    BotStation _station;
    BotLane _lane;
    Ref<ShipBase> _framed; // by the player, who fires by hand
    bool _shouldUpdateCahced = false;
    int _lastStep = 0; // the physics step count of the last frame
    float _steeredAt = -INFINITY;
};
