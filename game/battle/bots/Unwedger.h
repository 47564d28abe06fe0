// Gets a bot free that pushes against rock or another boat: when it has neither made way nor turned for some seconds,
// it pulls back in a random direction, until one works.
#pragma once

#include "base/Vec.h"

struct HelmOrder {
    float up = 0, strafe = 0, thrust = 0;
};

class Unwedger {
public:
    // Call it whenever the bot steers along its path. Gives that order, or for a while another.
    HelmOrder Check(Vec3 position, Vec3 heading, const HelmOrder& wanted);
    bool Dithers() const; // it does move, but has long been about one place

private:
    Vec3 _anchor, _anchorHeading; // where it last got to
    float _anchoredAt = 0, _checkedAt = 0;
    Vec3 _berth; // the same for a boat's length
    float _berthedAt = 0;
    HelmOrder _escape;
    float _escapeUntil = 0;
};
