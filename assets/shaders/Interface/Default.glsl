// Pictures, texts and plain shapes of the interface. inUv2: share of grey; whether the texture is left out.
#property _MainTex texture
#state blend=alpha depth=off cull=off
#pass
#vertex
out vec2 uv;
out vec4 colour;
out vec2 effect;
void main() {
    uv = inUv;
    colour = inColour;
    effect = inUv2.xy;
    gl_Position = ToClip(WorldPosition());
}
#fragment
in vec2 uv;
in vec4 colour;
in vec2 effect;
void main() {
    vec4 shown = max(texture(_MainTex, uv), effect.yyyy) * colour;
    shown.rgb = mix(shown.rgb, vec3(dot(shown.rgb, vec3(0.3, 0.59, 0.11))), effect.x);
    outColour = shown;
}
