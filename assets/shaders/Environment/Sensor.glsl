// The ground as the sensors draw it: a dark sheet with a line at every twenty metres of depth.
#property _Color colour 0.25,0.95,0.8,1
#property _Ground colour 0.015,0.09,0.11,1
#tag RenderType=Opaque
#pass
#vertex
out vec3 place;
void main() {
    place = WorldPosition();
    gl_Position = ToClip(place);
}
#fragment
in vec3 place;
void main() {
    float depth = place.y / 20.0, width = fwidth(depth);
    float line = 1.0 - smoothstep(0.5, 1.8, abs(fract(depth + 0.5) - 0.5) / width);
    float near = exp(-distance(place, CameraPosition.xyz) / 900.0);
    outColour = vec4(mix(_Ground.rgb, _Color.rgb, line * near * clamp(0.35 / width, 0.0, 1.0)), 1.0);
}
