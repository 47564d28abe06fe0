// A wide blur from few samples: down into a smaller picture, then up again. `reach` is in pixels of the source.
vec4 BlurDown(vec2 uv, float reach) {
    vec2 o = _MainTexel.xy * 0.5 * reach;
    vec4 sum = texture(_MainTex, uv) * 4.0;
    sum += texture(_MainTex, uv - o) + texture(_MainTex, uv + o) + texture(_MainTex, uv + vec2(o.x, -o.y)) + texture(_MainTex, uv - vec2(o.x, -o.y));
    return sum / 8.0;
}
vec4 BlurUp(vec2 uv, float reach) {
    vec2 o = _MainTexel.xy * 0.5 * reach;
    vec4 sum = texture(_MainTex, uv + vec2(-o.x * 2.0, 0.0)) + texture(_MainTex, uv + vec2(0.0, o.y * 2.0));
    sum += texture(_MainTex, uv + vec2(o.x * 2.0, 0.0)) + texture(_MainTex, uv + vec2(0.0, -o.y * 2.0));
    sum += (texture(_MainTex, uv + vec2(-o.x, o.y)) + texture(_MainTex, uv + o) + texture(_MainTex, uv + vec2(o.x, -o.y)) + texture(_MainTex, uv - o)) * 2.0;
    return sum / 12.0;
}
