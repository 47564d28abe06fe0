// Sparks, flashes, lamps: they add their light.
#tag RenderType=Transparent
#state blend=add cull=off
#include "Common/Particle"
