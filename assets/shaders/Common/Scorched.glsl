// A scorched hull, eaten away from glowing edges as `Eaten` goes from 0 to 1: all of a shader but that and its state.
#property _MainTex texture white
#property _BumpMap texture normal
#property _Color colour 0.8,0.75,0.7,1
#property _Grain texture grey
#property _CausticsParams vector 0,0,0,0
#property _CamoTex texture clear
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 lit;
out vec4 base; // colour; where paint covers
out vec4 uv; // of the plates; of the grain
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    water = WaterBefore(world);
    base = vec4(inColour.rgb, inUv2.x);
    lit = _Color.rgb * (Daylight(normal) * Remaining(world) + LampLight(world, normal));
    uv = vec4(Placed(inUv, _MainTex_ST), (inPosition.zy + inPosition.xx) / 40.0);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 lit;
in vec4 base;
in vec4 uv;
void main() {
    float left = clamp(texture(_Grain, uv.zw).b * 2.0 - 0.5, 0.1, 0.99) - Eaten;
    if (left < 0.0) discard;
    vec4 camo = texture(_CamoTex, uv.xy * _CamoTex_ST.xy + _CamoTex_ST.zw);
    vec3 paint = mix(base.rgb, camo.rgb * (0.3 + dot(base.rgb, vec3(0.45))), base.a * camo.a);
    vec3 colour = mix(vec3(1.0, 0.45, 0.1), paint * texture(_MainTex, uv.xy).rgb * lit, smoothstep(0.0, 0.1, left));
    outColour = vec4(ThroughWater(colour), 1.0);
}
