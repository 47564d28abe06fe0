// For developers: switches all canvases off and on again, except those named "…Dbg…".
#pragma once

#include "engine/ui/canvas/Canvas.h"

class CanvasSwitcher : public engine::Behaviour {
public:
    void Switch();

protected:
    void OnCreated() override;

private:
    void Off(Ref<engine::Object> object); // only the canvases of this one and its children
    void SwitchOff(const std::vector<Ref<engine::Canvas>>& canvases);

    bool _isOn = true;
    std::vector<Ref<engine::Canvas>> _switched;
};
