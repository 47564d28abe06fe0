// Makes battle controls smaller on squarer screens, and puts the aim button where a thumb finds it there.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

class ResolutionDependentScaler : public engine::Behaviour {
public:
    static bool IsSquarer(float aspect) { return aspect > 1.3f && aspect < 1.66f; }

protected:
    void OnEnabled() override { UpdatePositions(); }

private:
    void UpdatePositions();

    Ref<engine::UiTransform> _position16, _position34; // of the aim button on wide and on squarer screens
    Ref<engine::UiTransform> _aimButtonTransform;
    List<Ref<engine::UiTransform>> _targets;
    Vec3 _scale43{0.75f, 0.75f, 1};
};
