// Lets the player hear, anywhere in the level, that the capture zone on its object has fallen to a team.
#pragma once

#include "engine/core/Behaviour.h"

#include <optional>

class CapturePoint;

class ZoneSound : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<CapturePoint> _zone;
    std::optional<int> _announcedOwner;
};
