// The local player's shooting and sailing figures of one battle. Its participant makes it at the first spawn, feeds it
// and ends it; analytics listen to the static events.
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"

class UpdateProvider;

class BrawlStatsHolder : public Referable {
public:
    static inline Event<> OnBrawlStart, OnBrawlEnd;
    static inline Event<float, float> OnBrawlTrySendState; // every 20 s: both accuracies
    // Every minute: both accuracies, the speed and the distance to the closest enemy.
    static inline Event<float, float, float, float> OnBattleRookieTrySendState;

    BrawlStatsHolder();
    void OnDestroy();

    void OnProjectileLaunch(bool mainWeapon) { projectileLaunchCount[mainWeapon]++; }
    void OnProjectileHit(bool mainWeapon) { projectileHitCount[mainWeapon]++; }
    void SetCurrentSpeed(float speed) { _speed = speed; }
    void SetDistanceToClosestEnemy(float distance) { _closestEnemyDistance = distance; }

    int ProjectileHitTotal() const { return projectileHitCount[true] + projectileHitCount[false]; }
    float AccuracyMain() const { return Accuracy(true); } // above 1 when a launch hits several times
    float AccuracyAUX() const { return Accuracy(false); }

private:
    float Accuracy(bool mainWeapon) const;
    void Update();

    int projectileLaunchCount[2] = {}, projectileHitCount[2] = {}; // by whether it was the main weapon
    float _speed = 1, _closestEnemyDistance = 0;
    DateTime _lastSendTime, _lastBattleRookieSendTime;
    Ref<UpdateProvider> _updateProvider;
};
