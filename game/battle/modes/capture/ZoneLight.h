// Tints the shell, the buoy and the column of light of the capture zone on its object: white while it is neutral, and
// more and more in a team's colour as that team takes it.
#pragma once

#include "engine/core/Behaviour.h"

#include <optional>

class CapturePoint;
namespace engine {
class Renderer;
}

class ZoneLight : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<CapturePoint> _zone;
    List<Ref<engine::Renderer>> _lights;
    Colour _neutral, _own, _other;
    std::optional<Colour> _shown;
};
