// For developers: switches groups of root objects off and on, to find out what costs time.
#pragma once

#include "engine/ui/widgets/Slider.h"

class GoSwitcher : public engine::Behaviour {
public:
    void Capture();      // lists the roots to switch, and shows them all
    void OffGo();        // only those between the two sliders stay on
    void ResetGo();      // all on
    void SwitchCanvas(); // canvases off, or on again

private:
    bool _isOnGo = true, _isOnCanvas = true;
    std::vector<Ref<engine::Object>> _capturedGo, _switchedCanvas;
    Ref<engine::Slider> _goSliderFrom, _goSliderTo;
};
