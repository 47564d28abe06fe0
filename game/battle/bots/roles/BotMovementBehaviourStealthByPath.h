// The sentry of stealth missions. It walks its patrol route and holds its fire, until noise or the sight of the player
// makes it aware, and then alarmed: then it hunts. Being shot by the player alarms it at once. Its health bar shows how
// near it is to the next level.
#pragma once

#include "game/battle/bots/BotMovementBehaviour.h"

enum class BotAwareStatus { Unaware, Aware, Alarm };

// How much a sentry has noticed. Noise raises its points, quiet lowers them.
class BotAwareness {
public:
    static constexpr float NoiseThreshold = 0.5f;                               // quieter sources are not heard
    static constexpr float NoiseIncreasingSpeed = 1.2f, NoiseRedusingSpeed = 1; // a second
    static constexpr float NoiseIncreasingSpeedTargetVisible_Unaware = 0.8f,
                           TargetVisibleNoiseIncreaseMaxDistance = 275;
    static constexpr float NoiseIncreasingSpeedTargetVisible_Aware = 2, TargetVisibleAlarmMaxDistance = 600;
    static constexpr float NoisePointsToAware = 18, NoisePointsToAlarm = 26;
    static constexpr float NoisePointsFromAwareToAlarm = NoisePointsToAlarm - NoisePointsToAware;
    static constexpr float AwareWaitTime = 10; // seconds without loss after each rise of the level

    BotAwareStatus Status() const { return _botAwareStatus; }
    float Indicator() const;                                                  // 0 to 1: the way to the next level
    void UpdateNoisePoints(float noise, float targetDistance, float seconds); // infinitely far without a target
    void RaiseAlarm() { _botAwareStatus = BotAwareStatus::Alarm; }

private:
    void UpdateStatus();

    BotAwareStatus _botAwareStatus = BotAwareStatus::Unaware;
    float _noisePoints = 0;
    float _awareWaitTime = 0;
};

class BotMovementBehaviourStealthByPath : public BotMovementBehaviour {
public:
    static constexpr float AlarmTimeWithoutSeeingPlayer = 15; // seconds until it gives a pinned target up

    Vec3 GetMovementTarget(BotBehaviour& driver) override;
    void BroadcastOnDestroy() override;

private:
    Vec3 NextWaypoint() const;
    void Pin(const Ref<ShipBase>& target);
    void UpdateProviderOnUpdate();
    void ShowAwareness() const;

    BotAwareness _awareness;
    bool _subscribed = false;
    Ref<PlayerController> _player;
    Ref<BotBehaviour> _botBehaviour;
    Vec3 _maxNoisePosition;
    Ref<ShipBase> _constantTarget; // pinned: while there is one, the awareness stands still
    float _notSeeingPlayerUnderAlarmTimer = 0;
};
