// Stands for an advert: covers the whole screen for two seconds, whatever the game's time scale, then tells so.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class Text;

class AdvertPanel : public Behaviour {
public:
    Event<> OnSeen;
    bool Paused = false;

protected:
    void OnFrame() override;

private:
    static constexpr float Seconds = 2;
    Ref<Text> _countdown; // set in the template
    float _shown = 0;
};

} // namespace engine
