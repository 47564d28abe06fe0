/*
 * Two paths work together here: GetMovementTarget turns the awareness level into a place to go and
 * a priority, and the update handler, subscribed on its first call, feeds noise, sight and hits
 * into that level. They share the pinned target: the movement side or a hit by the player sets it,
 * and the handler drops it after too long without sight. The driver's target is rewritten on each
 * movement call and gives the handler its distance.
 */
#include "game/battle/bots/roles/BotMovementBehaviourStealthByPath.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/navigation/GridBase.h"
#include "game/battle/navigation/MovingPath.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/core/UpdateProvider.h"

DATA(BotMovementBehaviourStealthByPath, BASE(BotMovementBehaviour))

float BotAwareness::Indicator() const {
    if (_botAwareStatus == BotAwareStatus::Alarm) return 1;
    // At 9 points an unaware sentry shows 0.5, and so does an aware one at 22, which is 4 of the 8
    // points to alarm. The clamp is needed because the level moves one step at a time and can lag
    // behind the points.
    return engine::Clamp01(_botAwareStatus == BotAwareStatus::Aware
                               ? (_noisePoints - NoisePointsToAware) / NoisePointsFromAwareToAlarm
                               : _noisePoints / NoisePointsToAware);
}

void BotAwareness::UpdateNoisePoints(float noise, float targetDistance, float seconds) {
    // With noise 1 and a target within 275, an unaware sentry gains 1.2 + 0.8 = 2 points a second
    // and is aware after nine seconds.
    float rate = noise * NoiseIncreasingSpeed;
    if (_botAwareStatus == BotAwareStatus::Unaware && targetDistance < TargetVisibleNoiseIncreaseMaxDistance)
        rate += NoiseIncreasingSpeedTargetVisible_Unaware;
    if (_botAwareStatus == BotAwareStatus::Aware && targetDistance < TargetVisibleAlarmMaxDistance)
        rate += NoiseIncreasingSpeedTargetVisible_Aware;
    // Points drain only when nothing raises them and the wait since the last rise is over.
    if (rate <= 0 && _awareWaitTime <= 0) rate = -NoiseRedusingSpeed;
    _noisePoints = std::max(_noisePoints + rate * seconds, 0.f);
    UpdateStatus();
    _awareWaitTime = std::max(_awareWaitTime - seconds, 0.f);
}

// One level at a time.
void BotAwareness::UpdateStatus() {
    BotAwareStatus earned = _noisePoints >= NoisePointsToAlarm   ? BotAwareStatus::Alarm
                            : _noisePoints >= NoisePointsToAware ? BotAwareStatus::Aware
                                                                 : BotAwareStatus::Unaware;
    if (earned == _botAwareStatus) return;
    if (earned > _botAwareStatus) _awareWaitTime = AwareWaitTime;
    // From either end the way leads through Aware: 30 points earned while unaware give Aware now
    // and Alarm on the next update.
    _botAwareStatus = _botAwareStatus == BotAwareStatus::Aware ? earned : BotAwareStatus::Aware;
}

Vec3 BotMovementBehaviourStealthByPath::GetMovementTarget(BotBehaviour& driver) {
    _botBehaviour = &driver;
    _player = &driver.Player();
    if (!std::exchange(_subscribed, true))
        _player->UpdateProviderLink()->OnUpdate.Subscribe(this,
                                                          &BotMovementBehaviourStealthByPath::UpdateProviderOnUpdate);

    Ref<ShipBase>& target = driver.Target;
    // Empties the target when nothing is seen; only the alarm below fills it again without sight.
    target = _player->TargetableSearcher()->BotVisibleTarget;
    _behaviourPrioritet = BehaviourPrioritet::OnlyMovement;
    if (_awareness.Status() == BotAwareStatus::Unaware) return OrWander(NextWaypoint(), driver);

    if (_awareness.Status() == BotAwareStatus::Alarm) {
        if (!target) target = _constantTarget ? _constantTarget : FirstLivingEnemy(*_player);
        if (target) {
            Pin(target);
            _behaviourPrioritet = BehaviourPrioritet::Attack;
        }
    }
    // An aware sentry without a target goes to where the loudest noise was.
    return OrWander(target ? target->Place().Position() : _maxNoisePosition, driver);
}

void BotMovementBehaviourStealthByPath::BroadcastOnDestroy() {
    // Clearing the flag makes a second call do nothing. Without the unsubscription, the provider
    // would keep a handler to this object.
    if (!std::exchange(_subscribed, false) || !_player) return;
    if (Ref<UpdateProvider> updates = _player->UpdateProviderLink())
        updates->OnUpdate.Unsubscribe(this); // gone at exit
}

Vec3 BotMovementBehaviourStealthByPath::NextWaypoint() const {
    const Ref<MovingPath>* route = MovingPath::PlayerLinks.Find(_player);
    const Node* cell = GridBase::GetInstance()->FindWalkable(_player->Place().Position());
    // Without a route or a walkable cell the result is zero, which leaves the sentry to wander.
    return route && *route && cell ? (*route)->NextNode(cell->worldPosition) : Vec3();
}

void BotMovementBehaviourStealthByPath::Pin(const Ref<ShipBase>& target) {
    // Only a fresh pin restarts the timer. Under alarm the movement side pins again on each call,
    // and a restart there would keep the sentry from ever giving up.
    if (!_constantTarget) _notSeeingPlayerUnderAlarmTimer = 0;
    _constantTarget = target;
}

void BotMovementBehaviourStealthByPath::UpdateProviderOnUpdate() {
    if (!_player || _player->IsDead()) return;
    ShowAwareness();
    if (_constantTarget) {
        bool sees = !!_player->TargetableSearcher()->BotVisibleTarget;
        _notSeeingPlayerUnderAlarmTimer = sees ? 0 : _notSeeingPlayerUnderAlarmTimer + engine::Time::Delta;
        if (_notSeeingPlayerUnderAlarmTimer >= AlarmTimeWithoutSeeingPlayer) _constantTarget = {};
        return;
    }

    const auto& attackers = _player->AttackerController()->GetAttackers();
    if (!attackers.empty() && attackers.front()->IsGlobalPlayer()) {
        Pin(attackers.front()->Ship());
        _awareness.RaiseAlarm();
        // Shown a second time, because the bar was set above with the level from before the hit.
        return ShowAwareness();
    }

    RadialSonarController& sonar = *_player->RadialSonar();
    const Ref<ShipBase>& target = _botBehaviour->Target;
    // Infinity fails both distance tests, so that without a target only noise counts.
    float distance = target ? Distance(target->Place().Position(), _player->Place().Position()) : INFINITY;
    _awareness.UpdateNoisePoints(sonar.GetNoiseSum(BotAwareness::NoiseThreshold), distance, engine::Time::Delta);
    _maxNoisePosition = sonar.GetMaxNoiseWorldPosition(BotAwareness::NoiseThreshold);
}

void BotMovementBehaviourStealthByPath::ShowAwareness() const {
    HealthBar& bar = *_player->HealthBar();
    if (_awareness.Status() != BotAwareStatus::Unaware) bar.SetVisible(true, 2);
    bar.SetNoiseStatus(static_cast<int>(_awareness.Status()), _awareness.Indicator());
}
