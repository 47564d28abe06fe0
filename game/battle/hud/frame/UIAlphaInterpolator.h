// Fades the canvas group beside it towards a value, in real time. It rests once the group is fully there or gone.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIAlphaInterpolator : public engine::Behaviour {
public:
    bool AutoDeactivateGameObject = true; // a group that has faded out is switched off, and on again by `SetValue`

    float Value() const { return _value; }
    void SetValue(float opacity);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    Ref<engine::CanvasGroup> _canvas;
    float _value = 1, _valueRef = 0;
};
