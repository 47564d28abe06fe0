// Frees the pooled copies of effects that its level has no use for.
#pragma once

#include "engine/core/Behaviour.h"

// Holds the names of the effects to purge and does its work in a single pass at the start. The
// list is a public field that a level can replace, and the names given here apply where it does
// not. An empty list purges nothing.
class CleanUpParticles : public engine::Behaviour {
public:
    // Each entry is passed to the pool as it stands, so it has to match the pooled name.
    std::vector<String> ToRemove = {"Sfx_FlakFire",
                                    "Sfx_TorpedoLaunch",
                                    "Sfx_FlakFireAdvanced",
                                    "Sfx_FlakFireAdvancedSmall",
                                    "Sfx_Explosion",
                                    "Sfx_BlueFlakFire",
                                    "Sfx_GAUFireRedPulse",
                                    "Sfx_ExplosionBlueMediumPlasma",
                                    "Sfx_CorveteGauExplosion",
                                    "Sfx_ExplosionNuke2Big",
                                    "Sfx_ExplosionRedBig",
                                    "Sfx_GAUFire",
                                    "Sfx_ExplosionMortalWhite"};

protected:
    void OnStarted() override;
};
