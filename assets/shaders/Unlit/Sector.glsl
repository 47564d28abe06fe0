// A sector of a ring on a quad, "_Angle" degrees wide around the quad's top. It reaches from "_Inner" to the rim and
// grows stronger outwards, from the share "_Fade" on. The water does not dim it: it is an instrument.
#property _Color colour 1,1,1,1
#property _Angle float 360
#property _Inner float 0
#property _Fade float 1
#tag RenderType=Transparent
#state blend=alpha cull=off
#pass
#vertex
out vec2 point;
void main() {
    point = inPosition.xy * 2.0;
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec2 point;
void main() {
    float radius = length(point), blur = fwidth(radius);
    float cover = clamp((1.0 - radius) / blur, 0.0, 1.0) * clamp((radius - _Inner) / blur + 1.0, 0.0, 1.0);
    float aside = (abs(atan(point.x, point.y)) - radians(_Angle) / 2.0) * radius;
    if (_Angle < 360.0) cover *= clamp(0.5 - aside / max(fwidth(aside), 0.0001), 0.0, 1.0);
    if (cover <= 0.0) discard;
    float outwards = clamp((radius - _Inner) / (1.0 - _Inner), 0.0, 1.0);
    outColour = vec4(_Color.rgb, _Color.a * cover * mix(_Fade, 1.0, outwards * outwards));
}
