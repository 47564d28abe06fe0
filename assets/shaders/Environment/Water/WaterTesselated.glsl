// The sea's surface with real waves, a mirror and foam. Wants a finely divided mesh.
#include "Common/Surface"
#property _WaveHeight float 0.6
#pass
#vertex
float Waves(vec3 at) {
    float t = Clock.x;
    return _WaveHeight * (sin(at.x * 0.11 + t * 0.9) + 0.6 * sin(at.z * 0.17 - t * 1.1) + 0.4 * sin((at.x + at.z) * 0.29 + t * 1.7));
}
#define WAVES Waves
#include "Common/SurfaceVertex"
#fragment
#include "Common/SurfaceFragment"
void main() {
    vec2 lean = Lean(_MainTex, _MainTex, waves), picture = gl_FragCoord.xy * PictureSize.zw;
    lean += (texture(_WaterBuffer, picture).rb - 0.5) * 0.5;
    vec3 mirrored = texture(_ReflectionBuffer, picture + lean * 0.08).rgb;
    vec3 colour = SurfaceColour(normalize(way), lean, max(mirrored, SkyTop.rgb * 0.6));
    colour += texture(_FoamBuffer, picture + lean * 0.02).rgb;
    outColour = vec4(ThroughWater(colour), 1.0);
}
