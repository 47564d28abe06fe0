// Keeps a marker at one size on the map, whatever the camera tagged "MinimapCamera" covers. The template's scale is
// that for a camera of size 1000.
#pragma once

#include "engine/core/Behaviour.h"

class MinimapMarkerConstraint : public engine::Behaviour {
protected:
    void OnStarted() override;
};
