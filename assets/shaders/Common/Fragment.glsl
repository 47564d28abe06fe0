// What every fragment program has.
layout(location = 0) out vec4 outColour;
