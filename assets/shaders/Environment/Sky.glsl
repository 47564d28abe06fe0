// The water column around the camera: bright above, dark below, with shafts of daylight that wander slowly. Drawn on a
// coarse grid over the picture, so that the colours cost next to nothing.
#property _Top colour 0.247,0.639,0.627,1
#property _Horizon colour 0.102,0.4,0.439,1
#property _Deep colour 0.024,0.102,0.133,1
#property _Tint colour 1,1,1,1
#property _Shafts float 0.5
#property _Rotation float 0
#order 2500
#state depth=read cull=off
#pass
#vertex
#include "Common/Water"
out vec3 colour;
out vec2 shaft; // angle around the vertical; strength
void main() {
    vec4 ahead = vec4(inPosition.x / Projection[0][0], inPosition.y / Projection[1][1], -1.0, 0.0);
    vec3 way = normalize(mat3(ViewInverse) * ahead.xyz);
    colour = WaterColour(way) * _Tint.rgb;
    // Measured from the middle of the view, so that it never jumps within the picture.
    vec3 middle = -ViewInverse[2].xyz;
    vec2 side = vec2(middle.z, -middle.x);
    float turn = atan(dot(way.xz, side), dot(way.xz, middle.xz)) + atan(middle.x, middle.z);
    shaft = vec2((turn + radians(_Rotation)) / 6.2831853, _Shafts * 0.5 * smoothstep(-0.05, 0.5, way.y));
    gl_Position = vec4(inPosition.xy, 1.0, 1.0);
}
#fragment
#include "Common/Water"
in vec3 colour;
in vec2 shaft;
float Beam(float count, float drift) {
    float at = abs(fract(shaft.x * count + drift) * 2.0 - 1.0);
    return at * at * (3.0 - 2.0 * at);
}
void main() {
    vec3 shown = colour;
#if DETAIL >= 300
    float t = Clock.x * 0.004;
    shown += SkyTop.rgb * (shaft.y * Beam(13.0, t) * Beam(29.0, -t * 2.0));
#endif
    outColour = vec4(Dithered(shown, gl_FragCoord.xy), 1.0);
}
