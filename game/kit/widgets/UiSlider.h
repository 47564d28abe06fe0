// A bar that glides to the value it is given, with the value written beside it.
#pragma once

#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Text.h"

class UiSlider : public engine::Behaviour {
public:
    static constexpr float SLIDERS_SMOOTH_SPEED = 0.3f; // seconds

    float Value() const { return _value; }
    void SetValue(float value) { _value = value; }
    void SetHighlight(bool on) { _highlight = on; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowText();

    Ref<engine::Slider> _slider;
    Ref<engine::Text> _valueText;
    bool _highlight = false;
    bool _showMaximumInText = false;
    float _realValue = 0, _realValueRef = 0; // what is shown, and how fast it moves
    Colour _defaultColor, _highlightColor{0, 1, 0};
    float _value = 0;
    float _shownValue = 0, _shownMaximum = -1; // what the text says
};
