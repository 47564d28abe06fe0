// Adds one picture to another.
#property _MainTex texture black
#state blend=add
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = vec4(texture(_MainTex, uv).rgb, 1.0); }
