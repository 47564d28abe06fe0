// On a bot's health bar in the stealth mode: how alarmed it is, and how much it hears.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Image;
}

class NoiseStatus : public engine::Behaviour {
public:
    void SetNoiseStatus(int alarmLevel, float noiseValue);
    bool IsShown() const { return _status && _status->IsActive(); }

protected:
    void OnCreated() override;

private:
    Ref<engine::Object> _status;
    Ref<engine::Image> _fill, _icon;
};
