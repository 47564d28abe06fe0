// A wide, cheap blur: pass 0 into a smaller picture, pass 1 back up.
#property _MainTex texture black
#property _MainTexel vector 0,0,0,0
#include "Common/DualBlur"
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = BlurDown(uv, 1.0); }
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = BlurUp(uv, 1.0); }
