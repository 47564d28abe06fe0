// The vertex program of passes that draw one picture onto another.
out vec2 uv;
void main() {
    uv = inUv;
    gl_Position = vec4(inPosition.xy, 0.0, 1.0);
}
