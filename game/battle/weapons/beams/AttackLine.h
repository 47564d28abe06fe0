// A line from an attacker to its target, with a bright dash that runs along it. It fades, and destroys itself.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class LineRenderer;
}

class AttackLine : public engine::Behaviour {
public:
    Ref<engine::LineRenderer> LineRenderer, LineRendererOuther; // the line, the dash
    float TimeMax = 1;
    Colour StartColor;

    void SetDrawTarget(Ref<engine::Transform> owner, Ref<engine::Transform> target);
    void SetDrawTarget(Ref<engine::Transform> owner, Vec3 customPosition);

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<engine::Transform> _owner, _target;
    Vec3 _customPosition; // zero: none
    float _curTime = 0;   // still to go
};
