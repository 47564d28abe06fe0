// Light and air of the scene: what all its shaders share. A new active scene brings its own from its file; game code
// may write everything at any time.
#pragma once

#include "base/Enum.h"
#include "engine/core/Component.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace engine {

ENUM_HERE(LightKind, Directional, Point)

// The first directional light counts, and the four nearest point lights.
class Light : public Switchable {
public:
    LightKind kind = LightKind::Directional;
    Colour colour{1, 1, 1, 1};
    float intensity = 1;
    float range = 10;

    static const std::vector<Light*>& All();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

ENUM_HERE(FogMode,
          Linear,      // from start to end
          Exponential, // by density
          ExponentialSquared, Off)

struct Fog {
    static inline ::Colour Colour{0.1f, 0.4f, 0.44f, 1};
    static inline float Start = 0, End = 300, Density = 0.01f;
    static inline FogMode Mode = FogMode::Off;
};

struct Sky {
    static inline Ref<engine::Material> Material; // none: cameras clear with their colour
    static inline Colour Ambient{0.35f, 0.45f, 0.48f, 1};
};

struct Lightmap {
    Ref<Texture> colour, direction;
};
struct Lightmaps {
    static inline std::vector<Lightmap> All; // renderers name theirs by index
};

} // namespace engine
