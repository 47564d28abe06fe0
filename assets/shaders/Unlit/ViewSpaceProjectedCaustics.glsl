// Shafts of daylight over a finished picture. Pass 1 draws a small band of rays as they fall around the camera, pass 2
// lays them over the picture, strongest towards the surface. Pass 0 shows the band alone, for tuning.
#property _MainTex texture white
#property _ProjectedRaysTex1 texture black
#property _CameraViewInverse matrix
#property _CameraViewProjectionInverse matrix
#property _CameraViewProjectionInverseFixed matrix
#property _CameraViewProjectionFixed matrix
#property _Height float 50
#property _Strength float 0.35
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() { outColour = texture(_ProjectedRaysTex1, uv); }
#pass
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
float Wave(float at, float drift) {
    float x = abs(fract(at + drift) * 2.0 - 1.0);
    return x * x * (3.0 - 2.0 * x);
}
void main() {
    // Around the camera, so that the rays stay in the world while it turns.
    vec3 ahead = -_CameraViewInverse[2].xyz;
    float turn = (atan(ahead.x, ahead.z) + (uv.x - 0.5) * 1.9) / 6.2831853;
    float move = (_CameraViewInverse[3].x + _CameraViewInverse[3].z) / (_Height * 40.0), t = Clock.x * 0.006;
    float rays = Wave(turn * 11.0 + move, t) * Wave(turn * 23.0 - move, -t * 1.7) + 0.5 * Wave(turn * 47.0, t * 2.0) * Wave(turn * 17.0, -t);
    outColour = vec4(vec3(rays * smoothstep(0.0, 1.0, uv.y)), 1.0);
}
#pass
#state blend=screen
#vertex
#include "Common/Blit"
#fragment
in vec2 uv;
void main() {
    // The rays lean with the view, so look them up where the picture would be without the camera's roll.
    vec4 ahead = _CameraViewProjectionInverse * vec4(uv * 2.0 - 1.0, 1.0, 1.0);
    vec4 level = _CameraViewProjectionFixed * vec4(ahead.xyz / ahead.w, 1.0);
    vec2 at = clamp(level.xy / max(level.w, 0.001) * 0.5 + 0.5, 0.0, 1.0);
    float above = smoothstep(-0.25, 0.6, normalize(ahead.xyz / ahead.w - _CameraViewInverse[3].xyz).y);
    outColour = vec4(SkyTop.rgb * (texture(_ProjectedRaysTex1, at).r * above * _Strength), 1.0);
}
