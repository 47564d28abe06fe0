// The floor and the quays of the dock: vertex colours under a texture that lies in the world, with shadows and lamps.
#include "Common/Shadow"
#property _Color colour 1,1,1,1
#property _Grain texture grey
#property _Ripples float 0
#property _CausticsTex texture black
#property _CausticsParams vector 0,0,0,0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 shade;
out vec3 sun;
out vec3 caustics;
out vec3 shadowAt;
out vec2 grainAt;
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal()), base = inColour.rgb * _Color.rgb;
    water = WaterBefore(world);
    shade = base * mix(Ambient.rgb * (0.85 + 0.15 * normal.y) + LampLight(world, normal), vec3(1.6), inUv2.y);
    sun = base * LightColour.rgb * (max(0.0, dot(normal, LightDirection.xyz) * 0.7 + 0.3) * (1.0 - inUv2.y));
    caustics = CausticsAt(world, normal * 0.7 + vec3(0.0, 0.3, 0.0));
    shadowAt = ShadowAt(world);
    grainAt = (normal.y > 0.5 ? world.xz : vec2(world.x + world.z, world.y * 2.0)) / 48.0;
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 shade;
in vec3 sun;
in vec3 caustics;
in vec3 shadowAt;
in vec2 grainAt;
void main() {
    vec3 grain = texture(_Grain, grainAt).rgb;
    float lit = 0.9;
#if DETAIL >= 300
    float web = texture(_CausticsTex, caustics.xy).r; // the waves also shift the shadows' edges
    vec3 at = shadowAt + vec3(web - 0.3, grain.b - 0.5, 0.0) * 0.003;
    float sunlit = 0.0; // shadows of what is far have soft edges
    for (int i = 0; i < 4; i++) sunlit += 0.25 * Sunlit(at + vec3(i & 1, i >> 1, 0) * 0.005 - vec3(0.0025, 0.0025, 0.0));
    lit = (0.5 + 0.5 * sunlit) * (0.75 + 1.4 * web * caustics.z);
#endif
    outColour = vec4(ThroughWater((shade + sun * lit) * (0.55 + 0.8 * mix(grain.b, grain.r, _Ripples))), 1.0);
}
