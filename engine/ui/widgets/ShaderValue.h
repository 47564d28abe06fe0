// Moves one value of the material on its object's graphic along a curve: a flash, a wipe, a pulse.
#pragma once

#include "engine/maths/Curve.h"
#include "engine/ui/canvas/Graphic.h"

namespace engine {

class ShaderValue : public Behaviour {
public:
    void Play(); // from the beginning; also when it is enabled
    bool IsPlaying() const { return _passed < _seconds; }

protected:
    void OnEnabled() override { Play(); }
    void OnFrame() override;
    void OnFieldsWritten() override { Play(); }

private:
    void Write();

    String _property = "";
    Curve _curve;
    float _seconds = 1; // that the whole curve takes
    float _passed = 0;
    Ref<Material> _material; // a copy of its own
};

} // namespace engine
