// The sky of space: a tinted haze along the horizon, and stars.
#property _Tint colour 0.2,0.2,0.4,1
#property _Rotation float 0
#order 2500
#state depth=read cull=off
#pass
#vertex
out vec3 way;
void main() {
    way = mat3(ViewInverse) * vec3(inPosition.x / Projection[0][0], inPosition.y / Projection[1][1], -1.0);
    float turn = radians(_Rotation);
    way.xz = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * way.xz;
    gl_Position = vec4(inPosition.xy, 1.0, 1.0);
}
#fragment
in vec3 way;
void main() {
    vec3 at = normalize(way) * 160.0;
    float chance = fract(sin(dot(floor(at), vec3(12.99, 78.23, 37.72))) * 43758.5);
    float star = smoothstep(0.97, 1.0, chance) * smoothstep(0.4, 0.0, length(fract(at) - 0.5));
    outColour = vec4(_Tint.rgb * (0.15 + 0.6 * exp(-abs(at.y) / 50.0)) + star * 1.5, 1.0);
}
