// A star, a planet or a moon: three colours in blotches, lit from the world's origin unless it shines itself.
#property _ColorR colour 1,1,1,1
#property _ColorG colour 1,1,1,1
#property _ColorB colour 1,1,1,1
#property _Noise0 texture grey
#property _Seed float 0
#property _Shine float 0
#tag RenderType=Opaque
#pass
#vertex
out vec2 uv;
out float light;
void main() {
    uv = inUv * _Noise0_ST.xy + _Seed;
    light = mix(0.3 + 1.3 * max(0.0, -dot(normalize(WorldNormal()), normalize(WorldPosition()))), 1.4, _Shine);
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec2 uv;
in float light;
void main() {
    float height = texture(_Noise0, uv).b;
    vec3 colour = mix(mix(_ColorR.rgb, _ColorG.rgb, smoothstep(0.4, 0.47, height)), _ColorB.rgb, smoothstep(0.53, 0.6, height));
    outColour = vec4(colour * light, 1.0);
}
