// What the surface's fragment programs get.
#include "Common/Water"
in vec3 way;
in vec4 waves;
in vec4 water;
