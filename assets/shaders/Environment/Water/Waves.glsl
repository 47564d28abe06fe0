// Draws the swell into the water buffer: red and blue are the lean.
#include "Common/Waves"
#pass
#vertex
out vec4 waves;
void main() {
    waves = WavesAt(WorldPosition());
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec4 waves;
void main() { outColour = vec4(Lean(waves) + 0.5, 1.0, 1.0).xzyw; }
