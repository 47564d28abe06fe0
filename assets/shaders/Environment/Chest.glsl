// A chest: planks with their grain, metal and gold that shine in the lamps. `_Coat` dyes the planks, which are the faces
// that the model marks with `paint`.
#property _Coat colour 1,1,1,0
#property _Grain texture grey
#property _CausticsParams vector 0,0,0,0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Water"
#include "Common/Light"
out vec3 grainAt; // the third: how much of it is wood
#if DETAIL >= 300
out vec4 water;
out vec3 place;
out vec3 normal;
out vec4 base; // colour; glow
out vec3 light;
#else
out vec3 shown; // all but the grain
out vec3 haze;
#endif
void main() {
    vec3 at = WorldPosition(), up = normalize(WorldNormal()), lamps = Daylight(up);
    vec4 far = WaterBefore(at);
    vec3 own = mix(inColour.rgb, _Coat.rgb * (0.1 + 2.0 * inColour.g), inUv2.x * _Coat.a);
    grainAt = vec3(inPosition.x * 0.11, (inPosition.y - inPosition.z) * 0.42, inUv2.x);
#if DETAIL >= 300
    water = far;
    place = at;
    normal = up;
    base = vec4(own, inUv2.y);
    light = lamps;
#else
    shown = own * mix(lamps + 0.7 * LampLight(at, up), vec3(1.6), inUv2.y);
    shown *= (1.0 - far.a) / (0.75 + 0.35 * shown);
    haze = far.rgb * far.a;
#endif
    gl_Position = ToClip(at);
}
#fragment
in vec3 grainAt;
#if DETAIL >= 300
#include "Common/Water"
in vec4 water;
in vec3 place;
in vec3 normal;
in vec4 base;
in vec3 light;
void main() {
    vec3 grain = texture(_Grain, grainAt.xy).rgb;
    vec3 own = base.rgb * mix(0.75 + 0.5 * grain.b, 0.3 + 1.4 * grain.r, grainAt.z);
    vec3 shown = own * light;
    vec3 n = normalize(normal + (grain - 0.5) * 0.25), toCamera = normalize(CameraPosition.xyz - place);
    float metal = 1.0 - 0.9 * grainAt.z;
    vec3 shine = (own + 0.3 * own.r * own.r) * (1.6 * metal); // paler than the metal itself
    for (int i = 0; i < int(LightDirection.w); i++) {
        vec3 way = PointPlace[i].xyz - place;
        float far = length(way), near = clamp(1.0 - far * PointPlace[i].w, 0.0, 1.0);
        way /= max(far, 0.001);
        float gloss = max(0.0, dot(n, normalize(way + toCamera)));
        gloss *= gloss, gloss *= gloss, gloss *= gloss, gloss *= gloss;
        shown += PointColour[i].rgb * (near * near) * (own * (0.08 + 0.7 * max(0.0, dot(n, way))) + shine * gloss);
    }
    shown += own * SkyTop.rgb * (metal * 1.2 * smoothstep(0.1, 0.9, reflect(-toCamera, n).y)); // the water above
    float edge = 1.0 - max(0.0, dot(n, toCamera));
    shown += SkyTop.rgb * (edge * edge * edge * 0.3);
    shown = mix(shown, base.rgb * 1.6, base.a);
    outColour = vec4(ThroughWater(shown / (0.75 + 0.35 * shown)), 1.0);
}
#else
in vec3 shown;
in vec3 haze;
void main() { outColour = vec4(shown * (1.0 + (texture(_Grain, grainAt.xy).r * 1.2 - 0.6) * grainAt.z) + haze, 1.0); }
#endif
