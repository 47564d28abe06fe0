// Colour and texture as they are, through the water.
#tag RenderType=Opaque
#include "Common/Unlit"
