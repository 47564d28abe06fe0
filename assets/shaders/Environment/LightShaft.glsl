// A beam of daylight on a tall quad that shines through the water and wavers slowly.
#property _Color colour 0.55,0.85,0.8,0.35
#property _MainTex texture white
#property _Speed float 0.15
#property _Fade float 0.02
#tag RenderType=Transparent
#state blend=add cull=off
#pass
#vertex
out vec2 uv;
out float strength;
void main() {
    vec3 world = WorldPosition();
    uv = Placed(inUv, _MainTex_ST);
    float phase = dot(Model()[3].xz, vec2(0.37, 0.61));
    strength = 0.7 + 0.3 * sin(Clock.x * _Speed * 6.28 + phase);
    strength *= clamp(distance(world, CameraPosition.xyz) * _Fade, 0.0, 1.0); // none in the face
    gl_Position = ToClip(world);
}
#fragment
in vec2 uv;
in float strength;
void main() {
    vec4 beam = texture(_MainTex, uv) * _Color;
    outColour = vec4(beam.rgb, beam.a * strength * smoothstep(0.0, 0.2, min(uv.y, 1.0 - uv.y)));
}
