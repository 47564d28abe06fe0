// Rocks, wrecks, buildings and whatever else is solid: vertex colours, a texture, light and water.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#property _Glow float 1
#property _CausticsTex texture black
#property _CausticsParams vector 0,0,0,0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 lit;
out vec2 uv;
out vec3 caustics;
out vec3 place;
out vec3 base;
out vec3 facing;
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    water = WaterBefore(world);
    vec3 light = Daylight(normal);
#if DETAIL < 300
    light += LampLight(world, normal);
#endif
    place = world;
    facing = normal;
    base = inColour.rgb * _Color.rgb * (1.0 - inUv2.y * _Glow);
    lit = inColour.rgb * _Color.rgb * mix(light, vec3(1.6), inUv2.y * _Glow);
    uv = Placed(inUv, _MainTex_ST);
    caustics = CausticsAt(world, normal);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
#include "Common/Light"
in vec4 water;
in vec3 lit;
in vec2 uv;
in vec3 caustics;
in vec3 place;
in vec3 base;
in vec3 facing;
void main() {
    vec3 light = lit;
#if DETAIL >= 300
    light += base * LampLight(place, facing); // lamps stand close to large flat walls
#endif
    vec3 colour = texture(_MainTex, uv).rgb * light;
#if DETAIL >= 400
    colour *= 1.0 + texture(_CausticsTex, caustics.xy).r * caustics.z;
#endif
    outColour = vec4(ThroughWater(colour), 1.0);
}
