// Keeps the nearest objective in sight and fights from there; in the second half of the round it goes in.
#pragma once

#include "game/battle/bots/BotMovementBehaviour.h"

class CapturePoint;
class ObjectiveVolume;
class PointForGrab;

class BotMovementBehaviourPassive : public BotMovementBehaviour {
public:
    Vec3 GetMovementTarget(BotBehaviour& driver) override;

private:
    Vec3 GetTargetPos(const ObjectiveVolume& objective, PlayerController& bot); // zero: it may stay

    Ref<CapturePoint> _targetCapture;
    Ref<PointForGrab> _targetGrab;
};
