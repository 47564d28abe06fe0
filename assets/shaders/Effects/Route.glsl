// Arrowheads that run along a line, one to each repeat of it: from its start for _Way 1, from its end for -1.
#tag RenderType=Transparent
#state blend=alpha cull=off depth=off
#property _Color colour 1,1,1,1
#property _Way float 1
#pass
#vertex
out vec2 uv;
void main() {
    uv = vec2(inUv.x * _Way - Clock.x * 0.8, inUv.y);
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec2 uv;
void main() {
    float aside = abs(uv.y - 0.5);
    float stroke = 1.0 - smoothstep(0.1, 0.17, abs(fract(uv.x + aside * 0.7) - 0.5));
    outColour = vec4(_Color.rgb, _Color.a * stroke * (1.0 - smoothstep(0.4, 0.5, aside)));
}
