// The sea's surface from below: a web of light that is added to the water, brightest towards the sun. It is drawn right
// after the sky, behind all else that one sees through.
#property _CausticsTex texture black
#tag RenderType=Transparent
#order 2550
#state blend=premultiplied

vec2 WebAt(vec3 world) { return world.xz / 260.0 - Clock.x * vec2(0.011, -0.007); }

// Far away the surface is lost in the water. `up` is the way from the camera, of length 1.
float SurfaceShows(vec3 up) { return smoothstep(0.1, 0.45, up.y); }

vec3 SurfaceLight(vec3 up, vec2 lean, vec2 webAt) {
    float sun = max(0.0, dot(up, LightDirection.xyz)), web = max(0.0, lean.x * 1.2);
#if DETAIL >= 300
    web += texture(_CausticsTex, webAt + lean * 0.03).r;
#endif
    return mix(SkyTop.rgb, LightColour.rgb, 0.55) * (web * (0.22 + 0.38 * sun * sun * sun));
}
