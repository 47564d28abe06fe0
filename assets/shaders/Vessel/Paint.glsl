// A boat. Its vertex colours hold the base colour with baked shade; the second texture coordinates say where a player's
// paint covers it and what glows.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#property _CamoTex texture clear
#property _CamoStrength float 1
#property _BumpMap texture normal
#property _DataMap texture black
#property _Rim colour 0.45,0.85,0.82,1
#property _Gloss float 0.5
#property _Lamps float 1
#property _CausticsTex texture black
#property _CausticsParams vector 0,0,0,0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec4 water;
out vec3 normal;
out vec3 toCamera;
out vec4 base;  // colour; glow
out vec3 uv;    // the third: where paint covers
out vec3 lamps;
out vec3 caustics;
void main() {
    vec3 world = WorldPosition();
    water = WaterBefore(world);
    normal = normalize(WorldNormal());
    toCamera = normalize(CameraPosition.xyz - world);
    base = vec4(inColour.rgb, inUv2.y * _Lamps);
    uv = vec3(inUv, inUv2.x * _CamoStrength);
    lamps = LampLight(world, normal);
    caustics = CausticsAt(world, normal);
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec3 normal;
in vec3 toCamera;
in vec4 base;
in vec3 uv;
in vec3 lamps;
in vec3 caustics;
void main() {
    vec3 n = normalize(normal);
    vec3 colour = base.rgb;
    vec4 camo = texture(_CamoTex, uv.xy * _CamoTex_ST.xy + _CamoTex_ST.zw);
    colour = mix(colour, camo.rgb * (0.3 + dot(base.rgb, vec3(0.45))), uv.z * camo.a); // keeps the shade of what it covers
    colour *= _Color.rgb;
#if DETAIL >= 300
    colour *= texture(_MainTex, uv.xy * _MainTex_ST.xy + _MainTex_ST.zw).rgb;
#endif
    float above = n.y * 0.5 + 0.5, sun = clamp(dot(n, LightDirection.xyz) * 0.75 + 0.25, 0.0, 1.0);
#if DETAIL >= 400
    sun *= 1.0 + texture(_CausticsTex, caustics.xy).r * caustics.z;
#endif
    vec3 shown = colour * (Ambient.rgb * (0.25 + 0.75 * above * above) + LightColour.rgb * sun + lamps);
    float edge = 1.0 - max(0.0, dot(n, toCamera));
    shown += _Rim.rgb * SkyTop.rgb * (edge * edge * edge * (0.25 + 0.75 * above));
#if DETAIL >= 300
    vec3 halfway = normalize(toCamera + LightDirection.xyz);
    float gloss = max(0.0, dot(n, halfway));
    gloss *= gloss, gloss *= gloss, gloss *= gloss, gloss *= gloss;
    shown += LightColour.rgb * (gloss * gloss * _Gloss * 0.5);
#endif
    shown = mix(shown, base.rgb * 1.7, base.a);
    outColour = vec4(ThroughWater(shown), 1.0);
}
