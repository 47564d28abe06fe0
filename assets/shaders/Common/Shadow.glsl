// The shadows that a scene drew once. Its camera sees as far behind as ahead, so that a depth only changes its sign here.
#property _CachedShadowDepthTexture texture white
#property _CachedShadowProjection matrix

vec3 ShadowAt(vec3 world) { return (_CachedShadowProjection * vec4(world, 1.0)).xyz * vec3(0.5, 0.5, -0.5) + 0.5; }

// The share of the sun that gets there. Shadows begin softly behind what casts them, as they do in water.
float Sunlit(vec3 at) { return smoothstep(0.17, 0.01, at.z - texture(_CachedShadowDepthTexture, at.xy).r); }
