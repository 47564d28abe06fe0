// A toggle of a UIToggleGroup. Screens attach to it what it stands for.
#pragma once

#include "engine/ui/widgets/Toggle.h"

#include <any>

class UIToggle : public engine::Toggle {
public:
    std::any userData;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnValueChanged(bool on);

    bool _isOn = false; // as last seen
};
