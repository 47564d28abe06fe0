// For debugging shaders: logs every frame where a camera's matrices put its object.
#pragma once

#include "engine/core/Behaviour.h"

class ProjectionProbe : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<engine::Camera> _targetCamera;
};
