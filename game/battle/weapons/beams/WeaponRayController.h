// The sounds of a ray weapon. Templates and clips call it when the beam starts and ends.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/sound/AudioSource.h"

class WeaponRayController : public engine::Behaviour {
public:
    Ref<engine::SoundClip> BeamLoopSound, BeamStartSound, BeamEndSound;

    void BeamStart();
    void BeamEnd();

protected:
    void OnStarted() override;

private:
    Ref<engine::AudioSource> _audioSource;
};
