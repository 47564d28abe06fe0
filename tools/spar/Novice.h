// A newcomer at mouse and keyboard, for tuning the first missions: sails straight on, sees only what is in the picture,
// turns slowly, and misses with every second shot.
#pragma once

#include "base/Ref.h"
#include "base/Vec.h"

class PlayerController;

class Novice {
public:
    void Act(); // once a frame

private:
    void LookForEnemy();
    void Steer() const;
    void LookAround() const;
    void AimAndFire();

    Ref<PlayerController> _enemy;
    float _noticedAt = 0, _lostAt = -10;
    bool _turnsLeft = false, _wasLoaded = false;
    int _shots = 0;
};
