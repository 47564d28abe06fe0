// A particle in the foam buffer: a patch of foam.
#property _MainTex texture white
#state blend=add depth=off cull=off
#pass
#vertex
#include "Common/Afloat"
#fragment
in vec2 uv;
in float strength;
void main() {
    vec4 foam = texture(_MainTex, uv);
    outColour = vec4(vec3(foam.r * foam.a), strength * smoothstep(0.5, 0.1, length(uv - 0.5)));
}
