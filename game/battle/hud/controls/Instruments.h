// The gauges of the local vessel. Each works the slider or image beside it, and rests while there is no vessel.
#pragma once

#include "engine/core/Layers.h"
#include "game/battle/hud/HudParts.h"

// Base of those that work with the slider on their own object.
class SliderInstrument : public engine::Behaviour {
protected:
    void OnCreated() override;

    Ref<engine::Slider> _slider;
};

// The vessel's height in the world.
class UiDepthSlider : public SliderInstrument {
protected:
    void OnFrame() override;
};

// The height of the ground below it; without any, the last one.
class UiBottomSlider : public SliderInstrument {
protected:
    void OnFrame() override;

private:
    engine::LayerSet _layerMask;
};

// How fast it rises or dives: a mark that runs from another slider's towards the top or the bottom.
class UiDescendSlider : public SliderInstrument {
protected:
    void OnFrame() override;

private:
    Ref<engine::Slider> _relativeSlider;
};

// How fast it turns to one side.
class UiTorqueSlider : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<engine::UiTransform> _centerMark; // optional
    float _minAngle = 0, _maxAngle = 0;
    Ref<engine::Image> _image;
    bool _left = false;
};
