// What falls on a surface under water: daylight from above, the scene's light and lamps. The moving web of light that
// the waves gather comes from two values that a scene sets for all: the texture "_CausticsTex" and "_CausticsParams",
// which are size in metres, speed, strength.

vec3 LampLight(vec3 world, vec3 normal) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < int(LightDirection.w); i++) {
        vec3 way = PointPlace[i].xyz - world;
        float far = length(way), near = clamp(1.0 - far * PointPlace[i].w, 0.0, 1.0);
        sum += PointColour[i].rgb * (near * near * (0.3 + 0.7 * max(0.0, dot(normal, way / max(far, 0.001)))));
    }
    return sum;
}

vec3 Daylight(vec3 normal) {
    float above = normal.y * 0.5 + 0.5;
    float sun = clamp(dot(normal, LightDirection.xyz) * 0.75 + 0.25, 0.0, 1.0);
    return Ambient.rgb * (0.25 + 0.75 * above * above) + LightColour.rgb * sun;
}

// A scene may dim the daylight on what is far.
uniform float _LightingFadeStartDistance;
uniform float _LightingFadeLength;
uniform float _MaxLightingFade;

vec3 LightOn(vec3 world, vec3 normal) {
    float far = (distance(world, CameraPosition.xyz) - _LightingFadeStartDistance) / max(_LightingFadeLength, 0.001);
    return Daylight(normal) * (1.0 - _MaxLightingFade * clamp(far, 0.0, 1.0)) + LampLight(world, normal);
}

// Where to look into the web, and how bright it is there: the third value.
vec3 CausticsAt(vec3 world, vec3 normal) {
    float drift = Clock.x * _CausticsParams.y;
    return vec3((world.xz + world.y * 0.35) / max(_CausticsParams.x, 0.01) + vec2(drift, drift * 0.6),
                _CausticsParams.z * max(0.0, normal.y));
}
