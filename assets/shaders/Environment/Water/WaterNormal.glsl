// The sea's surface with its surroundings mirrored in it.
#include "Common/Surface"
#pass
#vertex
#define WAVES(world) 0.0
#include "Common/SurfaceVertex"
#fragment
#include "Common/SurfaceFragment"
void main() {
    vec2 lean = Lean(_MainTex, _MainTex, waves), picture = gl_FragCoord.xy * PictureSize.zw;
    vec3 mirrored = texture(_ReflectionBuffer, picture + lean * 0.08).rgb;
    vec3 colour = SurfaceColour(normalize(way), lean, max(mirrored, SkyTop.rgb * 0.6));
    outColour = vec4(ThroughWater(colour), 1.0);
}
