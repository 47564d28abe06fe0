// The sea's surface at graphics level 2: it also rises and falls, and carries foam. Wants a finely divided mesh.
#property _FoamBuffer texture black
#property _WaveHeight float 4
float Swell(vec3 at) { return _WaveHeight * (sin(at.x * 0.007 + Clock.x * 0.5) + 0.6 * sin(at.z * 0.009 - Clock.x * 0.7)); }
float Foam(vec2 picture) { return texture(_FoamBuffer, picture).r; }
#include "Common/RichSurface"
