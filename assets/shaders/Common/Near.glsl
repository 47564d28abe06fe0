// Another boat must not block the view: all that belongs to it thins out right before the camera. Zero for the boat that
// the camera follows, and in the dock.
#property _ThinsOut float 0
float Solid(vec3 world) { return 1.0 - _ThinsOut * (1.0 - smoothstep(24.0, 60.0, distance(world, CameraPosition.xyz))); }
