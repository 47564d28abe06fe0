// The same, see-through.
#tag RenderType=Transparent
#state blend=alpha cull=off
#include "Common/Unlit"
