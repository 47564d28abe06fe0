// Shows from where the local vessel is hit: a red edge on that side and an arrow that keeps pointing at the attacker,
// both fading. Also the overlay of a weak hull.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIDamageEffect : public engine::Behaviour {
public:
    void SetPlayer(const Ref<PlayerController>& player) { _player = player; }
    void AddDamage(const Ref<PlayerController>& attacker, float normalizedAmount);

protected:
    void OnEnabled() override { Fade(1); }
    void OnFrame() override;

private:
    Vec3 GetDirectionToAttacker() const;
    Ref<engine::Image> GetDamageIndicator() const;
    Colour GetDamageColor() const;
    void Fade(float by);

    // Set in the template.
    Ref<engine::Image> _lowHpIndicator, _damageImage, _directionalDamageIndicator;
    Ref<engine::Image> _leftDamageIndicator, _rightDamageIndicator, _upDamageIndicator, _downDamageIndicator;
    Ref<engine::Transform> _directionalDamageIndicatorRoot;
    Colour _frontDamageColor, _backDamageColor;
    float _hpWarningPercent = 0.9f;
    float _fadeKoef = 0.35f; // alpha a second

    Ref<PlayerController> _player, _lastAttacker;
};
