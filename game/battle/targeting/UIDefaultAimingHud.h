// The circle of the aiming system without a lock: it shrinks as the aim steadies, and fills as the weapon reloads.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;
namespace engine {
class Image;
}

class UIDefaultAimingHud : public engine::Behaviour {
public:
    Vec2 AimingCircleViewportRadius;

    void SetPlayer(const Ref<PlayerController>& player) { _player = player; }
    void SetActive(bool shown) { Owner().SetActive(shown); }
    void SetAimingCircleColor(Colour colour);
    void SetAimingCircleMinMaxRadius(float min, float max);
    void SetAimingDuration(float timer);

protected:
    void OnFrame() override;

private:
    Ref<engine::Image> _aimingCircleRoot, _aimingCircle, _aimingCircleMin, _aimingCircleMax;

    Vec2 _aimingCircleMinMaxRadius;
    Ref<PlayerController> _player;
};
