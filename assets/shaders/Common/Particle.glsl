// A soft picture that the water hides with distance: all of a shader but its state.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#property _FullFrom float 0
#pass
#vertex
#include "Common/Water"
out vec2 uv;
out vec4 colour;
void main() {
    vec3 world = WorldPosition();
    uv = inUv;
    colour = inColour * _Color;
    colour.a *= 1.0 - FogAmount(distance(world, CameraPosition.xyz));
    gl_Position = ToClip(world);
    // A flash that must be seen from afar would blind from close by.
    if (_FullFrom > 0.0) colour.a *= mix(0.1, 1.0, smoothstep(0.0, _FullFrom, gl_Position.w));
}
#fragment
in vec2 uv;
in vec4 colour;
void main() { outColour = texture(_MainTex, uv) * colour; }
