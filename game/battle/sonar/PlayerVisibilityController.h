// Turns the noise of a vessel's shots and collisions into splashes, which every sonar in the room hears.
#pragma once

#include "base/Ref.h"

class PlayerController;

class PlayerVisibilityController {
public:
    enum class VisibilityChangeReason : int32_t {
        ReceivedDamage,
        FiredWeapon,
        EnteredAutoAttackRange,
        Collision,
        HitBySonar
    };
    static constexpr float MinDetectionDistance = 900;

    void SetPlayerController(const Ref<PlayerController>& player) { _player = player; }
    void NotifyFiredWeapon() const { GenerateSplash(true); }
    void NotifyCollision() const { GenerateSplash(false); }
    void GenerateSplash(bool weapon) const; // only the copy that simulates the vessel sends it
    bool CheckAnyoneNearby();               // of the other side

    // Vessels are always noticed: sight and sonar alone decide who sees whom.
    void NotifyDamageReceived() const {}
    void NotifySonarHit() const {}
    void SetNoticed(bool) const {}
    float VisibilityCooldownNormalized() const { return 1; }

private:
    Ref<PlayerController> _player;
    int _lastCheckFrame = -1;
    bool _isAnyoneNearby = false;
};
