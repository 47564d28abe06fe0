// The sea's surface, seen from below as a bright moving ceiling and from above as dark water with the sky in it.
#property _Color colour 0.1,0.4,0.44,1
#property _Light colour 0.62,0.95,0.9,1
#property _MainTex texture normal
#property _WaveScale float 1
#property _DetailIntensity float 0.5
#property _MainTexSize float 60
#property _DetailTexSize float 17
#property _MainWaterTex texture normal
#property _DetailWaterTex texture normal
#property _FoamBuffer texture black
#property _ReflectionBuffer texture black
#property _WaterBuffer texture grey
#tag RenderType=Transparent
#state blend=alpha cull=off

// How the surface leans: two waves that cross.
vec2 Lean(sampler2D large, sampler2D small, vec4 at) {
    vec2 lean = texture(large, at.xy).rg - 0.5;
#if DETAIL >= 300
    lean += (texture(small, at.zw).rg - 0.5) * _DetailIntensity;
#endif
    return lean * _WaveScale;
}
vec4 WavesAt(vec3 world) {
    return vec4(world.xz / _MainTexSize + Clock.x * vec2(0.013, 0.009), world.xz / _DetailTexSize - Clock.x * vec2(0.021, -0.017));
}
// From the camera's way to the point, the lean of the surface, and what is mirrored in it.
vec3 SurfaceColour(vec3 way, vec2 lean, vec3 mirrored) {
    vec3 normal = normalize(vec3(lean.x * 1.6, 1.0, lean.y * 1.6));
    float steep = abs(dot(way, normal));
    if (way.y > 0.0) { // from below: the sky shows in a round window, the deep is mirrored around it
        float window = smoothstep(0.35, 0.85, steep + lean.x * 0.5);
        return mix(SkyTop.rgb * 0.85, _Light.rgb, window * window);
    }
    float edge = 1.0 - steep;
    return mix(_Color.rgb * (0.8 + lean.x), mirrored, 0.05 + 0.8 * edge * edge * edge);
}
