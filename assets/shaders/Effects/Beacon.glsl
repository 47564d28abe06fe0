// A column of light over an objective, on an upright billboard. Fog barely dims it, so that it guides from afar; from
// close by it fades, so that it never stands between the player and a target.
#property _Color colour 1,1,1,1
#tag RenderType=Transparent
#state blend=alpha cull=off
#pass
#vertex
out vec2 uv;
out float strength;
void main() {
    vec3 world = WorldPosition();
    float far = distance(world.xz, CameraPosition.xz);
    uv = inUv;
    strength = mix(0.15, 1.0, smoothstep(60.0, 320.0, far)) * (1.0 - 0.2 * clamp(far / 1600.0, 0.0, 1.0));
    gl_Position = ToClip(world);
}
#fragment
in vec2 uv;
in float strength;
void main() {
    float across = 1.0 - abs(uv.x * 2.0 - 1.0), core = pow(across, 8.0);
    float along = smoothstep(0.0, 0.06, uv.y) * smoothstep(1.0, 0.2, uv.y) * (0.88 + 0.12 * sin(uv.y * 30.0 - Clock.x * 4.0));
    outColour = vec4(mix(_Color.rgb, vec3(1.0), core * 0.3), (across * across * 0.7 + core * 0.3) * along * strength * _Color.a);
}
