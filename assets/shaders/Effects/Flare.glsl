// Light inside the lens: a picture added to the finished one.
#property _Color colour 1,1,1,1
#property _MainTex texture white
#state blend=add depth=off cull=off
#pass
#vertex
out vec2 uv;
void main() {
    uv = inUv;
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec2 uv;
void main() {
    vec4 glow = texture(_MainTex, uv) * _Color;
    outColour = vec4(glow.rgb, glow.a);
}
