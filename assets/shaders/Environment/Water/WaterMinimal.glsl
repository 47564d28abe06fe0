// The sea's surface at graphics level 0: it works out its own waves, and mirrors nothing.
#include "Common/Surface"
#include "Common/Waves"
#pass
#vertex
out vec4 waves;
out vec2 webAt;
out vec3 way;
void main() {
    vec3 world = WorldPosition();
    way = world - CameraPosition.xyz;
    waves = WavesAt(world);
    webAt = WebAt(world);
    gl_Position = ToClip(world);
}
#fragment
in vec4 waves;
in vec2 webAt;
in vec3 way;
void main() {
    vec3 up = normalize(way);
    outColour = vec4(SurfaceLight(up, Lean(waves), webAt) * SurfaceShows(up), 0.0);
}
