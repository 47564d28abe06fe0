// One picture onto another.
#property _MainTex texture
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = texture(_MainTex, uv); }
