// Another way for a projectile to fly, which no shipped one uses: it follows its target while that is in sight, may run
// out of fuel and fall, and may steer around obstacles. Weapons switch it off at the launch; its smoke and sounds stay.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class AudioSource;
class SoundClip;
} // namespace engine

ENUM_HERE(MissileMoveType, Translate, AddForce)
ENUM_HERE(MissileDirection, forward, back, right, left, up, down)

class AdvancedMissile : public engine::Behaviour {
public:
    // Set in the template.
    MissileMoveType moveType = MissileMoveType::Translate;
    MissileDirection direction = MissileDirection::forward; // of its nose
    float minSpeed = 1, maxSpeed = 1, minPower = 1, maxPower = 1;
    float anglePerSecond = 90;
    Vec2 sight{360, 360};
    float startFollowInterval = 0;
    bool isRandomOffset = false;
    float randomOffsetIntervalMin = 0, randomOffsetIntervalMax = 0;
    Vec3 offset; // from the target
    bool canFall = false;
    float fallStartTime = 0;
    Ref<engine::Object> smokeEffect;
    Vec3 smokeOffset;
    Ref<engine::SoundClip> shotSE, moveSE;
    float shotSEVolume = 1;
    bool canAvoid = false, drawRoute = false;
    float distanceBetweenObstacle = 10, createInterval = 0.5f, nextSwitchDistance = 1;

    Ref<engine::Object> target;

    void SetTarget(Ref<engine::Object> followed) { target = std::move(followed); }
    void DoReset();
    void DoUpdate();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    Ref<engine::AudioSource> AddSpeaker(const char* name);
    void WatchTarget();
    Vec3 Fall();
    Vec3 Steer();

    Ref<engine::AudioSource> _shotSpeaker;
    float _speed = 0, _power = 0;
    float _followInterval = 0, _randomInterval = 0, _randomOffsetInterval = 0, _fallTime = 0;
    bool _isFollowStart = false, _isInSight = false;
    Vec3 _oldPos, _newPos, _forwardDirection;
};
