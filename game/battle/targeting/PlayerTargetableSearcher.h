// Keeps a vessel's target. The local player's is the one picked by the targeting display; a bot's is chosen among its
// enemies, visible ones first. The owner streams it to the copies, and all of them hand it to their vessel.
#pragma once

#include "game/net/rooms/NetworkView.h"

class BotBehaviourHolder;
class BotTargetSelectBehaviour;
class PlayerController;
class ShipBase;
class Targetable;

// A target with the progress of the lock on it.
class VehicelTargetibles : public Referable {
public:
    Ref<ShipBase> Vehicle;
    Ref<Targetable> Target;
    bool Locked = false; // never goes off again

    void Setup(const Ref<ShipBase>& vehicle, const Ref<Targetable>& target, float lockSpeed); // the lock stays
    float LockProcess() const { return _lockProcess; }
    void SetLockProcess(float share);
    bool GetLockedStatus() const { return Locked; }
    void Update();

private:
    float _lockSpeed = 0, _lockProcess = 0, _lockProcessSmooth = 0, _lockProcessRef = 0;
    float _targetHLightning = 0; // the flash of a completed lock
};

class PlayerTargetableSearcher : public engine::Behaviour, public IObserved {
public:
    bool Targeting = true;
    bool OverrideBotsLogic = false;        // the allies of a lone beginner fight better than their level
    Ref<VehicelTargetibles> CurrentTarget; // or none
    Ref<ShipBase> BotTarget;
    Ref<ShipBase> BotVisibleTarget; // the same, if the bot saw it when it chose

    const Ref<PlayerController>& Player() const;
    bool HasTarget() const;                                            // a living one
    const Ref<::BotTargetSelectBehaviour>& BotTargetSelectBehaviour(); // chosen on first use; may be none
    int PlayerLevel();                                                 // the master's
    void SetPlayerLevelForBots(int level) { _playerLevel = level; }

    void Vehicle_TargetibleControl(); // the local player's pass
    void Vehicle_TargetControl() { Vehicle_TargetibleControl(); }
    void AiTargetControl(); // a bot's
    void UpdateVehicleTargetibles();
    void OnTargetLock();

    static bool IsTargetableOccluded(Vec3 origin, Vec3 target); // despite its name, true when the sight is clear
    // From the middle of the screen; endlessly far to the right for what lies behind the camera.
    static Vec2 CalculateScreenDirection(const engine::Camera& camera, Vec3 cameraDirection, Vec3 worldPosition);

    void WriteState(rooms::StreamWriter& state) override;
    void ReadState(rooms::StreamReader& state) override;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    int ChooseBotLevel();

    bool _autoDisableTargetingOnNonGlobalPlayer = true;
    float LockSpeed = 0.1f;
    Ref<BotBehaviourHolder> _botBehaviourHolder;

    mutable Ref<PlayerController> _playerController;
    Ref<::BotTargetSelectBehaviour> _botTargetSelectBehaviour;
    std::vector<Ref<Targetable>> _visibleTargets, _invisibleTargets;
    Ref<VehicelTargetibles> _vt = New<VehicelTargetibles>(); // the one record of a bot or a copy
    int _overrideLevel = 0, _playerLevel = 1;
    float _lastVisibilityUpdateTime = 0;
    bool _anyTargetLocked = false;
    Service<RoomClient> _rooms;
};
