// The swell of the sea: two waves that cross. Sizes are in metres.
#property _MainWaterTex texture normal
#property _DetailWaterTex texture normal
#property _WaveScale float 1
#property _DetailIntensity float 0.5
#property _MainTexSize float 420
#property _DetailTexSize float 130

vec4 WavesAt(vec3 world) {
    return vec4(world.xz / _MainTexSize + Clock.x * vec2(0.013, 0.009), world.xz / _DetailTexSize - Clock.x * vec2(0.021, -0.017));
}

// How the surface leans there.
vec2 Lean(vec4 at) {
    vec2 lean = texture(_MainWaterTex, at.xy).rg - 0.5;
#if DETAIL >= 400
    lean += (texture(_DetailWaterTex, at.zw).rg - 0.5) * _DetailIntensity;
#endif
    return lean * _WaveScale;
}
