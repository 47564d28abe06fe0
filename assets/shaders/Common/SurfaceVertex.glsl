// The vertex program of the sea's surface. WAVES(world) lifts a point.
#include "Common/Water"
out vec3 way;
out vec4 waves;
out vec4 water;
void main() {
    vec3 world = WorldPosition();
    world.y += WAVES(world);
    way = world - CameraPosition.xyz;
    waves = WavesAt(world);
    water = WaterBefore(world);
    gl_Position = ToClip(world);
}
