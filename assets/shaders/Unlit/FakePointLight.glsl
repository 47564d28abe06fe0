// A short glow without a real light: a ball drawn into the light buffer, which shines on what "_WorldVectors" (the
// picture of Unlit/DepthNormals) shows there.
#property _Color colour 1,1,1,1
#property _Intensity float 1
#property _Radius float 10
#property _WorldVectors texture black
#property _WorldVectorsViewInverse matrix
#state blend=add depth=off cull=front
#pass
#vertex
out vec3 centre;
void main() {
    // The mesh is a ball one unit across, whatever its object's scale.
    centre = (View_ * vec4(Model()[3].xyz, 1.0)).xyz;
    gl_Position = Projection * vec4(centre + mat3(View_) * (inPosition * 2.0 * _Radius), 1.0);
}
#fragment
in vec3 centre;
void main() {
    vec2 at = gl_FragCoord.xy / vec2(textureSize(_WorldVectors, 0));
    vec4 there = texture(_WorldVectors, at);
    float far = (there.b + there.a / 255.0) * 1000.0;
    vec2 clip = at * 2.0 - 1.0;
    vec3 place = vec3(clip.x / Projection[0][0], clip.y / Projection[1][1], -1.0) * far;
    vec3 normal = vec3(there.xy * 2.0 - 1.0, 0.0);
    normal.z = sqrt(max(0.0, 1.0 - dot(normal.xy, normal.xy)));
    vec3 way = centre - place;
    float near = clamp(1.0 - length(way) / _Radius, 0.0, 1.0);
    float facing = 0.35 + 0.65 * max(0.0, dot(normal, normalize(way)));
    outColour = vec4(_Color.rgb * (_Intensity * near * near * facing), 1.0);
}
