// The boat's shadow on the dock's floor: lays the flat picture on its object below the hull, as large as that.
#pragma once

#include "engine/core/Behaviour.h"

class DockShadow : public engine::Behaviour {
protected:
    void OnLateFrame() override;
};
