// The same with a reach of one's choice, for pictures behind menus.
#property _MainTex texture black
#property _MainTexel vector 0,0,0,0
#property _Reach float 1
#include "Common/DualBlur"
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = BlurDown(uv, _Reach); }
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = BlurUp(uv, _Reach); }
