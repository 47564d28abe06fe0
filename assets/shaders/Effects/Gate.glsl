// A ring of the training, on a quad: a bright hoop, dashes that circle inside of it, and ripples that run to the
// middle. Fog leaves it alone, so that it guides from afar.
#property _Color colour 1,1,1,1
#property _Opacity float 1
#tag RenderType=Transparent
#state blend=alpha cull=off
#pass
#vertex
out vec2 place;
void main() {
    place = inUv * 2.0 - 1.0;
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec2 place;
float Band(float r, float at, float width) { return 1.0 - smoothstep(width, width + fwidth(r) * 1.5, abs(r - at)); }
void main() {
    float r = length(place);
    float hoop = Band(r, 0.8, 0.022), glow = exp(-abs(r - 0.8) * 18.0) * 0.55 * step(r, 1.0);
    float dashes = Band(r, 0.72, 0.009) * step(0.0, sin(atan(place.y, place.x) * 16.0 + Clock.x * 3.0));
    float ripple = pow(fract(r * 2.0 + Clock.x * 0.5), 5.0) * 0.16 * r * step(r, 0.8);
    outColour = vec4(mix(_Color.rgb, vec3(1.0), hoop * 0.55), min(hoop + glow + dashes * 0.8 + ripple, 1.0) * _Opacity);
}
