// A texture that is being read in the background: `co_await` it, then take `texture`, which is none when it failed.
#pragma once

#include "engine/core/Routine.h"
#include "engine/render/Texture.h"
#include "engine/templates/Assets.h"

namespace engine {

class TextureLoad : public Ending {
public:
    Ref<Texture> texture;
};

} // namespace engine
