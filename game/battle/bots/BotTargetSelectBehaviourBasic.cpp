/*
 * Picks the candidate with the highest sum of weighted conditions, and scatters a bot's aim
 * according to distance. A first pass over the candidates finds the extremes of health and the
 * closest vessel, because the scoring can only compare against them once all have been seen. The
 * weights are data: zero switches a condition off, and a larger one lets it outweigh others.
 */
#include "game/battle/bots/BotTargetSelectBehaviourBasic.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/targeting/Targetable.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

DATA(BotTargetSelectBehaviourBasic, BASE(BotTargetSelectBehaviour), FIELD(_minHealthConditionValue),
     FIELD(_maxHealthConditionValue), FIELD(_isAttackedBySomeoneConditionValue), FIELD(_isHealthBelowConditionValue),
     FIELD(_belowHealthValue), FIELD(_closestConditionValue), FIELD(_wasAttackedByThisConditionValue),
     FIELD(_isHighlightedConditionValue), FIELD(_isTargetBotConditionValue),
     FIELD(AimingAccuracyRadius, "aimingAccuracyRadius"))

Ref<Targetable> BotTargetSelectBehaviourBasic::SelectAttackTarget(std::span<const Ref<Targetable>> candidates,
                                                                  PlayerController& chooser) {
    if (candidates.empty()) return {};
    int lowest = INT_MAX, highest = INT_MIN;
    float least = INFINITY;
    Ref<Targetable> closest;
    for (const Ref<Targetable>& candidate : candidates) {
        lowest = std::min(lowest, candidate->Player()->GetHealth());
        highest = std::max(highest, candidate->Player()->GetHealth());
        float distance = (candidate->Place().Position() - chooser.Place().Position()).LengthSquared();
        // At equal distance the later candidate replaces the earlier one.
        if (distance > least) continue;
        least = distance;
        closest = candidate;
    }

    // Each condition counts as 0 or 1 times its weight. With healths of 40, 90 and 90 the first
    // candidate gets the weight for the lowest and both others that for the highest; a lone
    // candidate gets both.
    auto score = [&](const Ref<Targetable>& candidate) {
        const Ref<PlayerController>& player = candidate->Player();
        return _minHealthConditionValue * (player->GetHealth() == lowest) +
               _maxHealthConditionValue * (player->GetHealth() == highest) +
               _isAttackedBySomeoneConditionValue * player->IsAttacked() +
               _isHealthBelowConditionValue * (player->GetHealthProcent() < _belowHealthValue) +
               _closestConditionValue * (candidate == closest) +
               _wasAttackedByThisConditionValue * chooser.AttackerController()->HasAttacker(player) +
               _isHighlightedConditionValue * player->isHighlighted + _isTargetBotConditionValue * chooser.IsBot();
    };
    // The result can be dereferenced because an empty list has already returned above.
    return *std::ranges::max_element(candidates, {}, score); // the first of the best
}

Vec3 BotTargetSelectBehaviourBasic::TransformTargetPointForBot(Vec3 botPosition, Vec3 targetPoint, PlayerController&) {
    float near = _settingsModule->botAimingMinDistanceScatter(), far = _settingsModule->botAimingMaxDistanceScatter();
    // An empty or reversed range means no scatter: the bot aims at the exact point.
    if (far <= near) return targetPoint;
    // With near 100, far 300 and a distance of 200 the share is 0.5, so the aim strays by up to
    // half the accuracy radius.
    float share = engine::InverseLerp(near, far, Distance(botPosition, targetPoint));
    return targetPoint + engine::Random::Shared().InSphere() * AimingAccuracyRadius * share;
}
