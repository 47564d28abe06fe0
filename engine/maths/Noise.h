// Functions that give the same result on every machine, to the bit. Seeded scenery uses only these, `Random` and the
// square root.
#pragma once

namespace engine {

float Noise(float x, float y); // gradient noise, 0 to 1; 0.5 at whole numbers
float SinExact(float degrees);
float CosExact(float degrees);

} // namespace engine
