// Two colours that run into each other across a mesh, at an angle in degrees.
#property _Color colour 0,0,0,1
#property _Color2 colour 0,0,0,1
#property _Angle float 0
#property _InverseAngle float 0
#pass
#vertex
out float share;
void main() {
    float angle = radians(_Angle + 180.0 * _InverseAngle);
    share = 0.5 + dot(inUv - 0.5, vec2(cos(angle), sin(angle)));
    gl_Position = ToClip(WorldPosition());
}
#fragment
in float share;
void main() { outColour = mix(_Color, _Color2, clamp(share, 0.0, 1.0)); }
