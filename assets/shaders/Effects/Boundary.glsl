// The edge of an objective's volume, on a sphere: a glowing rim and three dashed rings that turn. Only the far side is
// drawn, so it shows from inside too; but there only the rings, as the rest would tint the whole picture.
#property _Color colour 1,1,1,1
#property _Strength float 1
#tag RenderType=Transparent
#state blend=alpha cull=front
#pass
#vertex
#include "Common/Water"
out vec3 normal;
out vec3 way;
out float strength;
out float veil; // 0 inside
void main() {
    vec3 world = WorldPosition();
    normal = WorldNormal();
    way = world - CameraPosition.xyz;
    veil = smoothstep(1.0, 1.3, distance(CameraPosition.xyz, Model()[3].xyz) / (0.5 * length(Model()[0].xyz)));
    strength = _Strength * _Color.a * (1.0 - 0.8 * FogAmount(length(way)));
    gl_Position = ToClip(world);
}
#fragment
in vec3 normal;
in vec3 way;
in float strength;
in float veil;
void main() {
    vec3 n = normalize(normal);
    float facing = abs(dot(n, normalize(way)));
    float rim = (1.0 - facing) * (1.0 - facing) * smoothstep(0.14, 0.3, facing);
    float toRing = min(abs(n.y), abs(abs(n.y) - 0.5) * 1.8);
    float dash = smoothstep(-0.7, -0.4, sin(atan(n.z, n.x) * 28.0 + Clock.x * 2.0));
    float ring = (1.0 - smoothstep(0.003, 0.003 + max(fwidth(n.y) * 1.5, 0.002), toRing)) * dash;
    outColour = vec4(_Color.rgb, min((0.04 + rim * 0.75) * veil + ring * 0.6, 1.0) * strength);
}
