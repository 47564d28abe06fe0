// Parts of a boat that burn away where they are.
#property _DissolvePower float 0
#tag RenderType=TransparentCutout
#state cull=off
#define Eaten _DissolvePower
#include "Common/Scorched"
