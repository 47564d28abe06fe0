// Sounds of the demonstration scene: the water, the boat's engine, music on demand, and a tick for every control below
// its object.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/sound/Sound.h"

class DemoSounds : public engine::Behaviour {
public:
    // Bound to the controls in the scene.
    void SetVolume(float share);
    void SetMusic(bool on);
    void SetEffects(bool on);

protected:
    void OnStarted() override;

private:
    Ref<engine::Object> _boat; // set in the scene
    engine::Playing _music;
};
