/*
 * Compares each position with a remembered anchor and overrides the steering when the bot stays
 * too close to it for too long; a second, wider anchor feeds Dithers.
 */
#include "game/battle/bots/Unwedger.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"

#include <utility>

HelmOrder Unwedger::Check(Vec3 position, Vec3 heading, const HelmOrder& wanted) {
    constexpr float LeastWay = 6, LeastTurn = 30, BoatLength = 55, Patience = 3, EscapeSeconds = 3;
    float now = engine::Time::Game;
    bool hasPaused = now - std::exchange(_checkedAt, now) > 1; // to fight, or for want of a path
    if (hasPaused || Distance(position, _berth) > BoatLength) {
        _berth = position;
        _berthedAt = now;
    }
    // Comes after the berth update, so that time spent escaping still counts there.
    if (now < _escapeUntil) return _escape;

    bool getsOn = Distance(position, _anchor) > LeastWay || engine::Angle(heading, _anchorHeading) > LeastTurn;
    if (hasPaused || wanted.thrust == 0 || getsOn) {
        _anchor = position;
        _anchorHeading = heading;
        _anchoredAt = now;
    }
    if (now - _anchoredAt < Patience) return wanted;

    auto eitherWay = [] { return engine::Random::Shared().Value() < 0.5f ? -1.f : 1.f; };
    _escape = {.up = eitherWay(), .strafe = eitherWay(), .thrust = wanted.thrust > 0 ? -0.5f : 1.f};
    // Dated ahead, so that patience starts only when the escape ends: the next one comes six
    // seconds after this one at the earliest.
    _anchoredAt = _escapeUntil = now + EscapeSeconds;
    return _escape;
}

bool Unwedger::Dithers() const {
    constexpr float LongestTurn = 8; // seconds
    return _checkedAt - _berthedAt > LongestTurn;
}
