// Softens the steps of slanting edges in a finished picture, where smoothing while drawing costs too much.
#property _MainTex texture black
#property _MainTexel vector 0,0,0,0
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
float Light(vec2 at) { return dot(texture(_MainTex, at).rgb, vec3(0.3, 0.59, 0.11)); }
void main() {
    vec2 o = _MainTexel.xy;
    vec3 here = texture(_MainTex, uv).rgb;
    float a = Light(uv + vec2(-o.x, o.y)), b = Light(uv + o), c = Light(uv - o), d = Light(uv + vec2(o.x, -o.y));
    // Along the edge: where brightness stays the same.
    vec2 along = vec2((c + d) - (a + b), (a + c) - (b + d));
    float strength = max(max(a, b), max(c, d)) - min(min(a, b), min(c, d));
    along *= 1.5 / max(abs(along.x) + abs(along.y), 0.02);
    vec3 soft = (texture(_MainTex, uv + along * o).rgb + texture(_MainTex, uv - along * o).rgb) * 0.5;
    outColour = vec4(mix(here, soft, clamp(strength * 8.0 - 0.4, 0.0, 0.85)), 1.0);
}
