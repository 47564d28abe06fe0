// Goes into the nearest objective, whatever it meets on the way, and fights from inside.
#pragma once

#include "game/battle/bots/BotMovementBehaviour.h"

class ObjectiveVolume;

class BotMovementBehaviourPusher : public BotMovementBehaviour {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;

private:
    Vec3 GetTargetPos(const ObjectiveVolume& objective, BotBehaviour& driver);
    void ChooseObjective(Vec3 here);

    Ref<ObjectiveVolume> _objective;
};
