// A boat with a bright outline: as a torpedo's camera sees it, or picked out as a target. "_Alpha" fades the outline.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#property _RimColor colour 1,1,1,1
#property _Alpha float 1
#property _CausticsParams vector 0,0,0,0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Light"
out vec3 lit;
out vec2 uv;
out float edge;
void main() {
    vec3 world = WorldPosition(), normal = normalize(WorldNormal());
    lit = inColour.rgb * _Color.rgb * Daylight(normal);
    uv = Placed(inUv, _MainTex_ST);
    edge = 1.0 - abs(dot(normal, normalize(CameraPosition.xyz - world)));
    gl_Position = ToClip(world);
}
#fragment
in vec3 lit;
in vec2 uv;
in float edge;
void main() { outColour = vec4(mix(lit * texture(_MainTex, uv).rgb, _RimColor.rgb, _Alpha * (0.25 + 0.75 * edge)), 1.0); }
