// The arrow near the crosshair that points at an enemy outside of the picture. Each health bar's view has one.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIOffscreenIcon : public engine::Behaviour {
public:
    static inline bool OffscreenIconsEnabled = true;

    bool SameTeam() const { return _sameTeam; }
    void SetSameTeam(bool same); // an ally never has an arrow

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void UpdateScreen();

    // Set in the template.
    Ref<engine::Image> _image, _colorSource;
    Ref<engine::Object> _disablingGameObject; // the arrow; not this component's own object
    Ref<engine::Object> _deathIcon, _farUiObject, _closeUiObject;
    Ref<engine::Transform> _baseTransform; // stands where the enemy is
    Ref<engine::Transform> _rotationTarget;
    float _distanceFromCenter = 100;

    Ref<engine::UiTransform> _mainRectTransform;
    bool _inside = false, _sameTeam = false;
};
