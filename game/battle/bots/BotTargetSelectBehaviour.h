// How a bot picks its target and how well it aims. The vessel's target search owns a copy, for the player's level.
#pragma once

#include "engine/templates/Assets.h"

#include <span>

class PlayerController;
class Targetable;

class BotTargetSelectBehaviour : public engine::Cloneable<BotTargetSelectBehaviour> {
public:
    // None for an empty list.
    virtual Ref<Targetable> SelectAttackTarget(std::span<const Ref<Targetable>> candidates,
                                               PlayerController& chooser) = 0;
    // Where the bot really aims when it means that point.
    virtual Vec3 TransformTargetPointForBot(Vec3 botPosition, Vec3 targetPoint, PlayerController& bot) = 0;
    Ref<BotTargetSelectBehaviour> ShallowCopy() const { return Clone(); }
};
