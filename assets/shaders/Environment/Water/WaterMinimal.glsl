// The sea's surface for the lowest graphics level: one texture, no mirror.
#include "Common/Surface"
#pass
#vertex
#define WAVES(world) 0.0
#include "Common/SurfaceVertex"
#fragment
#include "Common/SurfaceFragment"
void main() {
    vec3 colour = SurfaceColour(normalize(way), Lean(_MainWaterTex, _DetailWaterTex, waves), SkyTop.rgb);
    outColour = vec4(ThroughWater(colour), 1.0);
}
