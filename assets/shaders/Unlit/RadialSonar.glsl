// The ring around the own vessel that bulges towards every noise. "_ObjectPositions" holds their places, and
// "_ObjectParameters" their loudness in x.
#property _WorkingRadius float 500
#property _VisualRadius float 40
#property _BaseFrequencyScale float 1
#property _BaseAmplitudeScale float 1
#property _MaxIntensity float 1
#property _MaxIntensityColor colour 0.9,0.28,0.3,1
#property _Color colour 0.37,0.72,0.7,0.8
#property _ObjectCount float 0
#state blend=alpha cull=off
#pass
#vertex
uniform vec4 _ObjectPositions[32];
uniform vec4 _ObjectParameters[32];
out float loud;
void main() {
    vec3 centre = Model()[3].xyz, way = normalize(inPosition);
    loud = 0.0;
    for (int i = 0; i < int(_ObjectCount); i++) {
        vec3 to = _ObjectPositions[i].xyz - centre;
        float facing = max(0.0, dot(normalize(vec3(to.x, 0.0, to.z) + vec3(0.0001)), way));
        facing *= facing;
        loud += _ObjectParameters[i].x * facing * facing * facing;
    }
    float shiver = sin(atan(way.x, way.z) * 40.0 * _BaseFrequencyScale + Clock.x * 9.0);
    float bulge = loud * _BaseAmplitudeScale * (1.0 + 0.25 * shiver);
    loud = clamp(loud / max(_MaxIntensity, 0.001), 0.0, 1.0);
    gl_Position = ToClip((Model() * vec4(inPosition + way * bulge, 1.0)).xyz);
}
#fragment
in float loud;
void main() { outColour = mix(_Color, _MaxIntensityColor, loud); }
