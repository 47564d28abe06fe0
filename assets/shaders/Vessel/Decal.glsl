// The player's decal on the hull.
#property _TextureSample0 texture clear
#property _Mormapmap_UV2 texture normal
#tag RenderType=Transparent
#state blend=alpha depth=read
#define Picture _TextureSample0
#include "Common/Marking"
