// The emblem on the tower.
#property _MainTex texture clear
#tag RenderType=Transparent
#state blend=alpha depth=read
#define Picture _MainTex
#include "Common/Marking"
