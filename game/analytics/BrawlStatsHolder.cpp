/*
 * Counts launches and hits per weapon kind and raises static events at the start, at intervals and
 * at the end of a battle. The constructor subscribes Update to the UpdateProvider, so OnDestroy
 * has to be called to announce the end and take that subscription back.
 */
#include "game/analytics/BrawlStatsHolder.h"

#include "game/core/UpdateProvider.h"

BrawlStatsHolder::BrawlStatsHolder() : _lastSendTime(DateTime::UtcNow()), _lastBattleRookieSendTime(_lastSendTime) {
    _updateProvider = ContainerHolder::Get().Resolve<UpdateProvider>();
    _updateProvider->OnUpdate.Subscribe(this, &BrawlStatsHolder::Update);
    OnBrawlStart();
}

void BrawlStatsHolder::OnDestroy() {
    OnBrawlEnd();
    if (_updateProvider) _updateProvider->OnUpdate.Unsubscribe(this); // gone already when the game ends
}

float BrawlStatsHolder::Accuracy(bool mainWeapon) const {
    int launches = projectileLaunchCount[mainWeapon];
    // 3 hits in 4 launches give 0.75; before the first launch the answer is 0 instead of a
    // division by zero.
    return launches < 1 ? 0 : static_cast<float>(projectileHitCount[mainWeapon]) / static_cast<float>(launches);
}

void BrawlStatsHolder::Update() {
    DateTime now = DateTime::UtcNow();
    if ((now - _lastSendTime).TotalSeconds() > 20) {
        OnBrawlTrySendState(AccuracyMain(), AccuracyAUX());
        _lastSendTime = now;
    }
    if ((now - _lastBattleRookieSendTime).TotalSeconds() > 60) {
        _lastBattleRookieSendTime = now;
        OnBattleRookieTrySendState(AccuracyMain(), AccuracyAUX(), _speed, _closestEnemyDistance);
    }
}
