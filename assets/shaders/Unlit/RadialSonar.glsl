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
void main() {
    vec2 way = normalize(inPosition.xz);
    float bearing = atan(way.x, way.y), wave = 0.0;
    loud = 0.0;
    for (int i = 0; i < int(_ObjectCount); i++) {
        vec3 noise = _ObjectParameters[i].xyz;
        if (noise.y <= 0.0) continue;
        // About twenty degrees to either side.
        float heard = noise.y * exp(28.0 * (dot(normalize(_ObjectPositions[i].xz + 0.0001), way) - 1.0));
        loud += heard;
        wave += heard * noise.x / 5.0 * sin(bearing * 2.0 * _BaseFrequencyScale + Clock.x * 6.0 * noise.z);
    }
    wave /= max(loud, 0.001);
    loud = sqrt(min(loud / _MaxIntensity, 1.0));
    float height = wave * loud * _BaseAmplitudeScale * _VisualRadius * 0.04;
    gl_Position = ToClip((Model() * vec4(inPosition + vec3(0.0, height, 0.0), 1.0)).xyz);
}
#fragment
in float loud;
void main() { outColour = mix(_Color, _MaxIntensityColor, smoothstep(0.05, 0.6, loud)); }
