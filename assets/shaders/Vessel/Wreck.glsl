// The hull of a sunk boat, which dissolves in the end.
#property _SliceAmount float 0
#tag RenderType=TransparentCutout
#state cull=off
#define Eaten _SliceAmount
#include "Common/Scorched"
