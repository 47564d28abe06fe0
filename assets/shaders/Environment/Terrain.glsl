// The seabed: sand on the flat, rock on slopes, with the light of the waves on it. Textures lie in the world.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#property _RockTex texture white
#property _Scale float 0.04
#property _CausticsTex texture black
#property _CausticsParams vector 0,0,0,0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 light;
out vec3 at;       // texture coordinates; share of sand
out vec3 caustics;
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    water = WaterBefore(world);
    light = LightOn(world, normal) * inColour.rgb * _Color.rgb;
    at = vec3(world.xz * _Scale, smoothstep(0.7, 0.92, normal.y));
    light *= 0.45 + 0.55 * at.z;
    caustics = CausticsAt(world, normal);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 light;
in vec3 at;
in vec3 caustics;
void main() {
    vec3 colour = texture(_MainTex, at.xy).rgb;
#if DETAIL >= 400
    colour = mix(texture(_RockTex, at.xy * 0.7).rgb, colour, at.z);
#endif
#if DETAIL >= 300
    colour *= 1.0 + texture(_CausticsTex, caustics.xy).r * caustics.z;
#endif
    outColour = vec4(ThroughWater(colour * light), 1.0);
}
