// Softens the steps of slanting edges in a finished picture, where smoothing while drawing costs too much.
#property _MainTex texture black
#property _MainTexel vector 0,0,0,0
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
// Of one pixel. Reading it as it is costs less than blending neighbours.
float Light(int x, int y) { return dot(texelFetch(_MainTex, ivec2(x, y), 0).rgb, vec3(0.3, 0.59, 0.11)); }
void main() {
    vec2 o = _MainTexel.xy;
    vec3 here = texture(_MainTex, uv).rgb;
    ivec2 at = ivec2(uv * _MainTexel.zw), low = max(at - 1, 0), high = min(at + 1, ivec2(_MainTexel.zw) - 1);
    float a = Light(low.x, high.y), b = Light(high.x, high.y), c = Light(low.x, low.y), d = Light(high.x, low.y);
    // Along the edge: where brightness stays the same.
    vec2 along = vec2((c + d) - (a + b), (a + c) - (b + d));
    float strength = max(max(a, b), max(c, d)) - min(min(a, b), min(c, d));
    along *= 1.5 / max(abs(along.x) + abs(along.y), 0.02);
    vec3 soft = (texture(_MainTex, uv + along * o).rgb + texture(_MainTex, uv - along * o).rgb) * 0.5;
    outColour = vec4(mix(here, soft, clamp(strength * 8.0 - 0.4, 0.0, 0.85)), 1.0);
}
