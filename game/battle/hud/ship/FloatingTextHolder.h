// One rising damage number. It stands in the world where the damage struck, and moves a pooled text on the screen.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/templates/Pool.h"
#include "game/battle/hud/HudParts.h"

class FloatingTextHolder : public engine::Behaviour {
public:
    void SetupFloatingText(float damage, engine::Transform& parent, Colour colour, bool critical);

protected:
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void PlaceText();
    float WayToFreeLine() const;

    // Set in the template.
    Ref<engine::Object> _floatingTextPrefab;           // of the pool "UI"
    float _floatingSpeed = 10, _offsetToDestroy = 100; // pixels
    engine::Curve _colorByOffset;                      // alpha over the share of the way

    engine::Pooled _spawnedText;
    Ref<engine::Text> _text;
    float _currOffset = 0, _offsetOverride = 0, _baseSize = 0;
    float _drop = 0; // pixels that it started lower, to keep clear of earlier numbers
};
