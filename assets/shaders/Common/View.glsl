// The camera that draws, lights and air. Always there, in vertex and fragment code.
layout(std140) uniform View {
    mat4 View_;
    mat4 Projection;
    mat4 ViewProjection;
    mat4 ViewInverse;
    vec4 CameraPosition;
    vec4 Clock;          // game seconds, the same / 20, real seconds, length of the frame
    vec4 PictureSize;    // width, height, 1 / width, 1 / height
    vec4 FogColour;
    vec4 FogRange;       // start, 1 / (end - start), density, mode
    vec4 LightDirection; // towards the light; w: number of point lights
    vec4 LightColour;
    vec4 Ambient;
    vec4 SkyTop;
    vec4 SkyHorizon;
    vec4 SkyDeep;
    vec4 PointPlace[4];  // w: 1 / range
    vec4 PointColour[4];
};
