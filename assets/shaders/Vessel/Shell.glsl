// A skin of light a little outside of a hull: a shimmer at its outline, a ring that runs from stern to bow, or both.
// HullShell gives the hull's length and the seconds since the effect began.
#property _Color colour 1,1,1,1
#property _Shimmer float 0
#property _Ring float 0
#property _Lift float 0.5
#property _Length float 50
#property _Age float 0
#include "Common/Near"
#tag RenderType=Transparent
#state blend=alpha depth=read
#pass
#vertex
out float edge;
out float along; // 0 at the stern, 1 at the bow
out float solid;
void main() {
    vec3 normal = normalize(WorldNormal()), world = WorldPosition() + normal * _Lift;
    edge = 1.0 - abs(dot(normal, normalize(CameraPosition.xyz - world)));
    along = inPosition.z / _Length + 0.5;
    solid = Solid(world);
    gl_Position = ToClip(world);
}
#fragment
in float edge;
in float along;
in float solid;
void main() {
    float shimmer = edge * edge * (0.55 + 0.25 * sin(along * 26.0 - _Age * 7.0));
    float behind = fract(_Age * 1.1) * 1.3 - 0.05 - along;
    float ring = behind > 0.0 ? exp(-behind * 11.0) : 0.0;
    outColour = vec4(_Color.rgb, _Color.a * solid * min(1.0, _Age * 6.0) * (_Shimmer * shimmer + _Ring * (0.9 * ring + 0.25 * edge * edge)));
}
