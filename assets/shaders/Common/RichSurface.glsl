// The surface that reads the water's buffers: all of a shader, after `float Swell(vec3)` and `float Foam(vec2)`.
#include "Common/Surface"
#property _WaterBuffer texture grey
#property _ReflectionBuffer texture black
#pass
#vertex
out vec2 webAt;
out vec3 way;
void main() {
    vec3 world = WorldPosition();
    world.y += Swell(world);
    way = world - CameraPosition.xyz;
    webAt = WebAt(world);
    gl_Position = ToClip(world);
}
#fragment
in vec2 webAt;
in vec3 way;
void main() {
    vec3 up = normalize(way);
    vec2 picture = gl_FragCoord.xy * PictureSize.zw, lean = texture(_WaterBuffer, picture).rb - 0.5;
    vec4 mirror = texture(_ReflectionBuffer, picture + lean * 0.03); // alpha: what is left of the water behind
    vec3 light = SurfaceLight(up, lean, webAt) + LightColour.rgb * Foam(picture + lean * 0.02);
    float dims = 1.0 - mirror.a * (1.0 - clamp(light.g - 0.25, 0.0, 0.7)); // light covers the water, so that white stays rare
    outColour = vec4(light + mirror.rgb, dims) * SurfaceShows(up);
}
