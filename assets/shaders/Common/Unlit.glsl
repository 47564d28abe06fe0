// Colour and texture as they are, through the water: all of a shader but its state.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#property _Fog float 1
#pass
#vertex
#include "Common/Water"
out vec4 water;
out vec2 uv;
out vec4 colour;
void main() {
    vec3 world = WorldPosition();
    water = WaterBefore(world) * vec4(1.0, 1.0, 1.0, _Fog);
    uv = Placed(inUv, _MainTex_ST);
    colour = inColour * _Color;
    gl_Position = ToClip(world);
}
#fragment
#include "Common/Water"
in vec4 water;
in vec2 uv;
in vec4 colour;
void main() {
    vec4 shown = texture(_MainTex, uv) * colour;
    outColour = vec4(ThroughWater(shown.rgb), shown.a);
}
