/*
 * Flies a missile that can home in on a target and later fall. DoReset prepares a flight, and each
 * DoUpdate makes one step: it refreshes what is known of the target, lets Steer or Fall choose the
 * way, then moves. Steer also turns the missile, while Fall derives its way from the last two
 * positions.
 */
#include "game/battle/weapons/AdvancedMissile.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/sound/AudioSource.h"
#include "game/battle/navigation/CreateAvoidNode.h"
#include "game/core/Utilities.h"

COMPONENT(AdvancedMissile, FIELD(moveType), FIELD(direction), FIELD(minSpeed), FIELD(maxSpeed), FIELD(minPower),
          FIELD(maxPower), FIELD(anglePerSecond), FIELD(sight), FIELD(startFollowInterval), FIELD(isRandomOffset),
          FIELD(randomOffsetIntervalMin), FIELD(randomOffsetIntervalMax), FIELD(offset), FIELD(canFall),
          FIELD(fallStartTime), FIELD(smokeEffect), FIELD(smokeOffset), FIELD(shotSE), FIELD(moveSE),
          FIELD(shotSEVolume), FIELD(canAvoid), FIELD(drawRoute), FIELD(distanceBetweenObstacle), FIELD(createInterval),
          FIELD(nextSwitchDistance), FIELD(target))

void AdvancedMissile::OnCreated() {
    if (smokeEffect) {
        engine::Transform& smoke = smokeEffect->Copy({.parent = &Owner()})->Place();
        smoke.SetLocalPosition(smokeOffset);
        smoke.SetLocalScale(Vec3(1));
    }
    // Two speakers, so that the looping motor and the single shot each have their own source.
    _shotSpeaker = AddSpeaker("AudioSource_SE");
    Ref<engine::AudioSource> motor = AddSpeaker("AudioSource_SE_MOVE");
    motor->clip = moveSE;
    motor->loop = true;
    if (moveSE) motor->Play();
    // Read only at creation; changing canAvoid later adds or removes nothing.
    if (canAvoid)
        Owner().Add<CreateAvoidNode>()->SetParamator(distanceBetweenObstacle, createInterval, nextSwitchDistance,
                                                     drawRoute);
}

Ref<engine::AudioSource> AdvancedMissile::AddSpeaker(const char* name) {
    return engine::Object::Create(name, &Owner())->Add<engine::AudioSource>();
}

void AdvancedMissile::OnStarted() {
    // Played here and not in DoReset, so a reset for another flight does not repeat the shot.
    if (shotSE) _shotSpeaker->PlayOnce(shotSE, shotSEVolume);
    DoReset();
}

void AdvancedMissile::DoReset() {
    static constexpr Vec3 Noses[] = {{0, 0, 1}, {0, 0, -1}, {1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}};
    _isFollowStart = _isInSight = false;
    _followInterval = _randomInterval = _fallTime = 0;
    // Both start at the present place, so a jump from an earlier flight is not taken for a step.
    _oldPos = _newPos = Place().Position();
    _speed = Utilities::GetRandomFloat(minSpeed, maxSpeed);
    _power = Utilities::GetRandomFloat(minPower, maxPower);
    _randomOffsetInterval = Utilities::GetRandomFloat(randomOffsetIntervalMin, randomOffsetIntervalMax);
    auto nose = static_cast<size_t>(direction);
    // The index follows the order of the enum's values, so the table must change with it. A value
    // outside the table gives Vec3().
    _forwardDirection = nose < std::size(Noses) ? Noses[nose] : Vec3();
}

void AdvancedMissile::DoUpdate() {
    if (target) WatchTarget();
    // Steer alone advances _fallTime. Once the limit is reached Fall takes over, and it stays in
    // charge until DoReset clears the timer.
    Vec3 way = canFall && _fallTime >= fallStartTime ? Fall() : Steer();
    // Here _speed is the distance covered in 1/50 second: a value of 2 means 100 units a second.
    float speed = moveType == MissileMoveType::Translate ? _speed * 50 : _power;
    // Together with the line after the move this records the last step, which Fall needs.
    _oldPos = _newPos;
    Place().Move(way * (speed * engine::Time::Delta), engine::World);
    _newPos = Place().Position();
}

void AdvancedMissile::WatchTarget() {
    _followInterval += engine::Time::Delta;
    // The delay counts only while there is a target.
    _isFollowStart = _followInterval >= startFollowInterval;
    if (isRandomOffset && (_randomInterval += engine::Time::Delta) >= _randomOffsetInterval) {
        _randomInterval = 0;
        _randomOffsetInterval = Utilities::GetRandomFloat(randomOffsetIntervalMin, randomOffsetIntervalMax);
    }
    Vec3 way = target->Place().Position() - Place().Position();
    _isInSight = sight.x >= std::abs(std::atan2(way.x, way.z)) * Degrees &&
                 sight.y >= std::abs(std::atan2(way.y, way.z)) * Degrees;
}

// Without fuel it keeps the way of its last step.
Vec3 AdvancedMissile::Fall() {
    if (moveType == MissileMoveType::AddForce) _power = 0;
    Vec3 way = (_newPos - _oldPos).Normalized();
    // After a step of no length there is no direction to face, so the rotation is left alone.
    if (way != Vec3()) Place().SetForward(way);
    return way;
}

Vec3 AdvancedMissile::Steer() {
    if (canFall) _fallTime += engine::Time::Delta;
    // Taken before the turn below, so a change of heading shows in the next step.
    Vec3 way = Place().DirectionToWorld(_forwardDirection);
    if (!target || !_isInSight || !_isFollowStart) return way;
    Vec3 wanted = target->Place().Position() + offset - Place().Position();
    // The share of the remaining angle that may be turned in this frame. At 90 degrees a second,
    // 0.02 seconds and 45 degrees to go, it is 1.8 / 45 = 0.04. The test for a positive angle
    // prevents a division by zero when the missile already points at the target.
    if (float angle = engine::Angle(wanted, way); angle > 0)
        Place().SetRotation(engine::Slerp(Place().Rotation(), engine::LookRotation(wanted),
                                          anglePerSecond * engine::Time::Delta / angle));
    return way;
}
