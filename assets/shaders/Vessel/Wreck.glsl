// The hull of a sunk boat: scorched, and eaten away from glowing edges as "_SliceAmount" goes from 0 to 1.
#property _MainTex texture white
#property _BumpMap texture normal
#property _Color colour 0.55,0.55,0.55,1
#property _Grain texture grey
#property _SliceAmount float 0
#tag RenderType=TransparentCutout
#state cull=off
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 lit;
out vec4 uv; // of the plates; of the grain
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    water = WaterBefore(world);
    lit = inColour.rgb * _Color.rgb * (Daylight(normal) * Remaining(world) + LampLight(world, normal));
    uv = vec4(Placed(inUv, _MainTex_ST), (inPosition.zy + inPosition.xx) / 40.0);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 lit;
in vec4 uv;
void main() {
    float left = clamp(texture(_Grain, uv.zw).b * 2.0 - 0.5, 0.1, 0.99) - _SliceAmount;
    if (left < 0.0) discard;
    vec3 colour = mix(vec3(1.0, 0.45, 0.1), texture(_MainTex, uv.xy).rgb * lit, smoothstep(0.0, 0.1, left));
    outColour = vec4(ThroughWater(colour), 1.0);
}
