// Picks the candidate for which the weightiest reasons speak, and scatters the aim more the farther it is.
#pragma once

#include "base/Container.h"
#include "game/battle/bots/BotTargetSelectBehaviour.h"

class VeridirozOzovodedAvizuz;

class BotTargetSelectBehaviourBasic : public BotTargetSelectBehaviour {
public:
    float AimingAccuracyRadius = 0; // of the scatter at the far distance of the settings

    Ref<Targetable> SelectAttackTarget(std::span<const Ref<Targetable>> candidates, PlayerController& chooser) override;
    Vec3 TransformTargetPointForBot(Vec3 botPosition, Vec3 targetPoint, PlayerController& bot) override;

private:
    Service<VeridirozOzovodedAvizuz> _settingsModule;

    // What a candidate scores when it…
    int _minHealthConditionValue = 1;           // has the lowest health of them
    int _maxHealthConditionValue = 0;           // or the highest
    int _isAttackedBySomeoneConditionValue = 1; // was hit lately
    int _isHealthBelowConditionValue = 1;       // has less than this share of its health:
    float _belowHealthValue = 0.7f;
    int _closestConditionValue = 1;           // is the nearest
    int _wasAttackedByThisConditionValue = 1; // has attacked the chooser
    int _isHighlightedConditionValue = 1;     // is marked
    int _isTargetBotConditionValue = 1;       // is chosen by a bot, which holds for all alike
};
