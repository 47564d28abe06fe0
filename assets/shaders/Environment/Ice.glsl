// Ice that hangs from the surface: white above and blue below, with veins that are seen from all three sides.
#include "Common/Ground"
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 veinsAt;
out vec3 light;
out vec3 face; // how much of it faces along each axis
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    world.y = min(world.y, -1.0); // it ends at the surface
    water = WaterBefore(world);
    veinsAt = world / 170.0;
    face = normal * normal;
    vec3 day = Ambient.rgb * (0.6 + 0.3 * normal.y) + LightColour.rgb * max(0.0, dot(normal, LightDirection.xyz) * 0.85 + 0.15);
    day += _Sand.rgb * LightColour.rgb * (0.2 * clamp(0.5 - normal.y, 0.0, 1.0)); // what the sand throws back
    light = (day + 0.25) * Remaining(world) + LampLight(world, normal);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 veinsAt;
in vec3 light;
in vec3 face;
void main() {
    float veins = texture(_Grain, veinsAt.xz).b * face.y + texture(_Grain, veinsAt.zy).b * face.x + texture(_Grain, veinsAt.xy).b * face.z;
    vec3 ice = light * mix(vec3(0.22, 0.55, 0.82), vec3(0.78, 0.95, 1.0), clamp(0.35 + 0.7 * veins + 0.55 * veinsAt.y, 0.0, 1.0));
    outColour = vec4(ThroughWater(ice / (0.55 + 0.5 * ice)), 1.0);
}
