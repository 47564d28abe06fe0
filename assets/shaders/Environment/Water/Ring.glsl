// A particle in the water buffer: a ring of small waves.
#state blend=alpha depth=off cull=off
#pass
#vertex
#include "Common/Afloat"
#fragment
in vec2 uv;
in float strength;
void main() {
    float far = length(uv - 0.5) * 2.0;
    outColour = vec4(0.5 + 0.5 * sin(far * 21.0), 1.0, 0.5 + 0.5 * cos(far * 21.0), strength * smoothstep(0.3, 0.75, far) * smoothstep(1.0, 0.85, far));
}
