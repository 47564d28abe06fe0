// Gives the renderer on its object a baked lightmap of its own, as a new entry of the scene's list.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"

class LightmapSetter : public engine::Behaviour {
public:
    Ref<engine::Texture> lightmap;

protected:
    void OnCreated() override;
};
