// Stands in for every solid shader in the surface's mirror: things show the better the nearer they come to it. The alpha
// is what they leave of the water behind them.
#property _LightDir vector 0,-1,0,0
#property _LightCol vector 1,1,1,1
#property _SeaLevel float 0
#tag RenderType=Opaque
#pass
#vertex
#include "Common/Water"
out vec4 colour;
void main() {
    vec3 world = WorldPosition();
    float shows = 0.45 * smoothstep(85.0, 25.0, _SeaLevel - world.y) * (1.0 - FogAmount(distance(world, CameraPosition.xyz)));
    vec3 light = Ambient.rgb * 1.2 + _LightCol.rgb * (0.5 * max(0.0, -dot(normalize(WorldNormal()), _LightDir.xyz)));
    colour = vec4(inColour.rgb * light * shows, 1.0 - shows);
    gl_Position = ToClip(world);
}
#fragment
in vec4 colour;
void main() { outColour = colour; }
