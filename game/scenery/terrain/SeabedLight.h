// Works out the light on a level's ground once, with the shadows of ridges, gates and wrecks, so that the terrain can
// be coarse. The shaders read it as "_SeabedMap": sun, open sky, share of rock, growth. It is a child of the terrain,
// so that it starts after whatever shapes that.
#pragma once

#include "engine/core/Behaviour.h"

class SeabedLight : public engine::Behaviour {
public:
    void Bake(); // again, after the heights changed

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Ref<engine::Transform> _sun;
};
