// Marks the sheet that draws the swell into the water buffer. At graphics level 0 there is no such buffer, and the
// WaterController hands this sheet's wave values to the surface itself.
#pragma once

#include "engine/render/Material.h"
#include "game/scenery/water/SingletonBehaviour.h"

class WaveBufferController : public SingletonBehaviour<WaveBufferController> {
public:
    const Ref<engine::Material>& WaveBufferMaterial() const { return _material; }

protected:
    void OnCreated() override;

private:
    Ref<engine::Material> _material;
};
