// The vertex program of particles that float: it lays their pictures, which face the camera, flat on the surface.
uniform float _SeaLevel;
out vec2 uv;
out float strength;
void main() {
    vec3 world = WorldPosition(), up = ViewInverse[1].xyz, right = ViewInverse[0].xyz;
    world += (normalize(vec3(-right.z, 0.0, right.x)) - up) * ((world.y - _SeaLevel) / max(up.y, 0.2));
    uv = inUv;
    strength = inColour.a;
    gl_Position = ToClip(world);
}
