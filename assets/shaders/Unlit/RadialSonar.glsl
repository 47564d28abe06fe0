// The ring around the own vessel, which trembles towards every noise. "_ObjectPositions" holds the noises in the ring's
// own space; "_ObjectParameters" their pulse in x, their loudness in y and their speed in z.
#property _WorkingRadius float 500
#property _VisualRadius float 1
#property _BaseFrequencyScale float 50
#property _BaseAmplitudeScale float 3
#property _MaxIntensity float 3
#property _MaxIntensityColor colour 0.9,0.28,0.3,1
#property _Color colour 0.62,0.92,0.88,0.8
#property _ObjectCount float 0
#tag RenderType=Transparent
#state blend=alpha cull=off
#pass
#vertex
uniform vec4 _ObjectPositions[32];
uniform vec4 _ObjectParameters[32];
out float loud;
out float across;
vec2 OnPicture(vec4 clip) { return clip.xy / clip.w * PictureSize.xy; }
void main() {
    vec2 way = normalize(inPosition.xz);
    float bearing = atan(way.x, way.y), frequency = _BaseFrequencyScale;
    vec2 wave = vec2(0.0); // its height, and its slope along the ring
    loud = 0.0;
    for (int i = 0; i < int(_ObjectCount); i++) {
        vec3 noise = _ObjectParameters[i].xyz;
        if (noise.y <= 0.0) continue;
        // About twenty degrees to either side.
        float heard = noise.y * exp(28.0 * (dot(normalize(_ObjectPositions[i].xz + 0.0001), way) - 1.0));
        float phase = bearing * frequency + Clock.x * 6.0 * noise.z;
        loud += heard;
        wave += heard * noise.x / 5.0 * vec2(sin(phase), cos(phase) * frequency);
    }
    wave /= max(loud, 0.001);
    loud = sqrt(min(loud / _MaxIntensity, 1.0));
    wave *= loud * _BaseAmplitudeScale * 0.032;
    vec3 point = inPosition + vec3(0.0, wave.x * _VisualRadius, 0.0);
    vec3 onward = point + vec3(way.y, wave.y, -way.x) * _VisualRadius * 0.002;
    gl_Position = ToClip((Model() * vec4(point, 1.0)).xyz);

    // As wide from every side, and wider where it is loud. Half of that is its dark edge.
    vec2 along = normalize(OnPicture(ToClip((Model() * vec4(onward, 1.0)).xyz)) - OnPicture(gl_Position));
    float pixels = 2.0 * max(mix(3.0, 7.0, loud) * PictureSize.y / 1080.0, 2.0);
    across = inUv.x;
    gl_Position.xy += vec2(-along.y, along.x) * across * pixels * PictureSize.zw * gl_Position.w;
}
#fragment
in float loud;
in float across;
void main() {
    outColour = mix(_Color, _MaxIntensityColor, smoothstep(0.05, 0.6, loud));
    float from = abs(across), line = 1.0 - smoothstep(0.2, 0.5, from);
    outColour = vec4(outColour.rgb * line, outColour.a * mix(0.5 - 0.5 * smoothstep(0.6, 1.0, from), 1.0, line));
}
