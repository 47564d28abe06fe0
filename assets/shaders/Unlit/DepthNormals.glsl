// Where surfaces face and how far they are, for effects that light a finished picture: normal in camera space packed
// into red and green, distance / 1000 in blue and alpha.
#tag RenderType=Opaque
#pass
#vertex
out vec3 normal;
out float far;
void main() {
    vec3 world = WorldPosition();
    normal = mat3(View_) * WorldNormal();
    far = -(View_ * vec4(world, 1.0)).z / 1000.0;
    gl_Position = ToClip(world);
}
#fragment
in vec3 normal;
in float far;
void main() {
    vec3 n = normalize(normal);
    float high = floor(clamp(far, 0.0, 0.999) * 255.0) / 255.0;
    outColour = vec4(n.xy * 0.5 + 0.5, high, (far - high) * 255.0);
}
