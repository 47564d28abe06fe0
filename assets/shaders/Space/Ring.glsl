// An orbit's line, or a belt of dust: a band from "_InnerRadius" outwards, "_OuterRadius" wide, in units of its quad.
#property _ColorR colour 1,1,1,1
#property _Noise0 texture white
#property _Seed float 0
#property _InnerRadius float 0.4
#property _OuterRadius float 0.1
#property _PlanetSystemRadius float 100
#property _Dust float 0
#state blend=add cull=off
#pass
#vertex
out vec2 at;
void main() {
    at = inPosition.xy * 2.0 * (_InnerRadius + _OuterRadius); // the quad grows to hold the band
    gl_Position = ToClip((Model() * vec4(at, 0.0, 1.0)).xyz);
}
#fragment
in vec2 at;
void main() {
    float across = (length(at) - _InnerRadius) / _OuterRadius, band = max(0.0, 4.0 * across * (1.0 - across));
    float dust = textureLod(_Noise0, vec2(atan(at.y, at.x) / 6.2831853, across) * _Noise0_ST.xy + _Seed, 0.0).b;
    float near = 1.0 - 0.7 * _Noise0_ST.z / _PlanetSystemRadius;
    outColour = vec4(_ColorR.rgb, band * near * mix(0.7, 0.3 * smoothstep(0.2, 0.9, dust), _Dust));
}
