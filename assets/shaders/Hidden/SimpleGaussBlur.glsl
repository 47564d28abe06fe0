// A small soft blur in one go. "offsets" is the size of one pixel.
#property _MainTex texture black
#property offsets vector 0,0,0,0
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() {
    vec2 o = offsets.xy * 1.4;
    vec4 sum = texture(_MainTex, uv) * 4.0;
    sum += (texture(_MainTex, uv + vec2(o.x, 0.0)) + texture(_MainTex, uv - vec2(o.x, 0.0))) * 2.0;
    sum += (texture(_MainTex, uv + vec2(0.0, o.y)) + texture(_MainTex, uv - vec2(0.0, o.y))) * 2.0;
    sum += texture(_MainTex, uv + o) + texture(_MainTex, uv - o) + texture(_MainTex, uv + vec2(o.x, -o.y)) + texture(_MainTex, uv + vec2(-o.x, o.y));
    outColour = sum / 16.0;
}
