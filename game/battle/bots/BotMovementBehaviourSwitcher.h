// Chooses a bot's role anew from time to time, in matches about objectives. Each bot has its own copy.
#pragma once

#include "engine/templates/Assets.h"
#include "sharedlogic/tables/TableEnums.h"

class PlayerController;

class BotMovementBehaviourSwitcher : public engine::Cloneable<BotMovementBehaviourSwitcher> {
public:
    virtual S::BotMovementType GetMovementType(PlayerController& bot) = 0;
    Ref<BotMovementBehaviourSwitcher> ShallowCopy() const { return Clone(); }
};
