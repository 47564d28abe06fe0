// A picture on a hull, lit like the hull: all of a shader but its state and `Picture`, the texture that it shows.
#property _Color colour 1,1,1,1
#property _CausticsParams vector 0,0,0,0
#include "Common/Near"
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 light;
out vec2 uv;
out float solid;
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    water = WaterBefore(world);
    light = Daylight(normal) + LampLight(world, normal);
    uv = inUv;
    solid = Solid(world);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 light;
in vec2 uv;
in float solid;
void main() {
    vec4 shown = texture(Picture, uv) * _Color;
    vec2 inside = step(abs(uv - 0.5), vec2(0.5));
    outColour = vec4(ThroughWater(shown.rgb * light), shown.a * solid * inside.x * inside.y);
}
