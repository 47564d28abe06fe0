// The colour of the water, and how it hides what is far. Cheap enough for each vertex, too dear for each pixel:
//
//     #vertex    water = WaterBefore(world);
//     #fragment  outColour = vec4(ThroughWater(colour), 1.0);      with `in vec4 water;` above the include

// The water itself, seen in a direction: bright above, dark below.
vec3 WaterColour(vec3 direction) {
    float up = clamp(direction.y * 2.2, 0.0, 1.0), down = clamp(-direction.y * 1.6, 0.0, 1.0);
    up *= up * (3.0 - 2.0 * up);
    return mix(mix(SkyHorizon.rgb, SkyTop.rgb, up), SkyDeep.rgb, down * (2.0 - down));
}

float FogAmount(float distance) {
    float mode = FogRange.w;
    if (mode > 2.5) return 0.0;
    if (mode < 0.5) {
        float share = clamp((distance - FogRange.x) * FogRange.y, 0.0, 1.0);
        return share * (2.0 - share);
    }
    float thick = distance * FogRange.z;
    return 1.0 - exp(mode < 1.5 ? -thick : -thick * thick);
}

// A scene may let everything below a height sink into one colour, its alpha being the most.
uniform vec4 _FadeColor;
uniform float _FadeHeight;
uniform float _FadeLength;

// What lies between the camera and a point: colour, and how much it hides.
vec4 WaterBefore(vec3 world) {
    vec3 way = world - CameraPosition.xyz;
    float far = length(way), fog = FogAmount(far);
    vec3 colour = WaterColour(way / max(far, 0.001));
    if (_FadeLength <= 0.0) return vec4(colour, fog);
    float deep = clamp((_FadeHeight - world.y) / _FadeLength, 0.0, 1.0) * _FadeColor.a * (1.0 - fog);
    return vec4(mix(colour, _FadeColor.rgb, deep / max(fog + deep, 0.001)), fog + deep);
}

#define ThroughWater(colour) mix(colour, water.rgb, water.a)

// Eight bits show as bands on soft gradients; a little noise hides them.
vec3 Dithered(vec3 colour, vec2 pixel) {
#if DETAIL >= 300
    return colour + (fract(52.9829189 * fract(dot(pixel, vec2(0.06711056, 0.00583715)))) - 0.5) / 255.0;
#else
    return colour;
#endif
}
