// Bubbles, silt, smoke.
#tag RenderType=Transparent
#state blend=alpha cull=off
#include "Common/Particle"
