// What every vertex program has: the vertex and where its object is.
layout(location = 0) in vec3 inPosition;
layout(location = 1) in vec3 inNormal;
layout(location = 2) in vec4 inTangent;
layout(location = 3) in vec2 inUv;
layout(location = 4) in vec4 inUv2;
layout(location = 5) in vec4 inColour;
layout(location = 8) in mat4 inModel;
#ifdef SKINNED
layout(location = 6) in uvec4 inBones;
layout(location = 7) in vec4 inWeights;
uniform samplerBuffer Bones;

mat4 Bone(uint bone) {
    int at = int(bone) * 4;
    return mat4(texelFetch(Bones, at), texelFetch(Bones, at + 1), texelFetch(Bones, at + 2), texelFetch(Bones, at + 3));
}
mat4 Model() {
    mat4 sum = Bone(inBones.x) * inWeights.x;
    if (inWeights.y > 0.0) sum += Bone(inBones.y) * inWeights.y;
    if (inWeights.z > 0.0) sum += Bone(inBones.z) * inWeights.z;
    if (inWeights.w > 0.0) sum += Bone(inBones.w) * inWeights.w;
    return sum;
}
#else
mat4 Model() { return inModel; }
#endif

vec3 WorldPosition() { return (Model() * vec4(inPosition, 1.0)).xyz; }
vec3 WorldNormal() { return mat3(Model()) * inNormal; } // not of length 1
vec4 ToClip(vec3 world) { return ViewProjection * vec4(world, 1.0); }
vec2 Placed(vec2 uv, vec4 place) { return uv * place.xy + place.zw; } // by a texture's scale and offset
