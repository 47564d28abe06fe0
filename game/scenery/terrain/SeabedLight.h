// Works out the light on a level's ground once, with the shadows of ridges, gates and wrecks, so that the terrain can
// be coarse. The shaders read it as "_SeabedMap": sun, open sky, share of rock, growth. It is a child of the terrain,
// so that it starts after whatever shapes that. The boats' shadows are drawn into the same map anew in each frame.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"
#include "engine/terrain/Terrain.h"

class HullShadow;

class SeabedLight : public engine::Behaviour {
public:
    void Bake(); // again, after the heights changed

protected:
    void OnStarted() override;
    void OnDestroyed() override;
    void OnLateFrame() override;

private:
    struct Patch { // cells of the map
        int x, y, width, height;
    };
    void Darken(const HullShadow& hull);
    void Show(const Patch& patch);

    Ref<engine::Transform> _sun;
    Ref<engine::Terrain> _terrain;
    engine::Pixels _baked, _shown; // without and with the boats' shadows
    Ref<engine::Texture> _map;
    std::vector<Patch> _shadows; // of the last frame
    std::vector<uint8_t> _rows;
};
