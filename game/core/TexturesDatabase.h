// Textures by the ids that design tables and profiles name, such as a boat's emblem.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Texture.h"

class TexturesDatabase : public engine::Behaviour {
public:
    Ref<engine::Texture> GetTextureByID(const String& id) const { // or none
        return id.IsNullOrEmpty() ? nullptr : engine::Texture::Named(id);
    }
};
