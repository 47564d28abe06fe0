/*
 * Spreads directions by laying rings around an axis and spacing each ring evenly. Two of the
 * functions choose how many go on a ring and let AddRing append ring after ring until the count is
 * used up. The one for the sphere works alone, with belts that hold fewer directions the nearer
 * they lie to a pole.
 */
#include "game/battle/weapons/MathUtils.h"

namespace MathUtils {

// `count` directions at `theta` radians from `forward`. Each ring begins an eighth of a turn after the one before.
static void AddRing(std::vector<Vec3>& directions, int ring, float theta, int count, Vec3 up, Vec3 forward,
                    Vec3 right) {
    for (int i = 0; i < count; i++) {
        float phi = static_cast<float>(ring) * Pi / 4 + 2 * Pi * static_cast<float>(i) / static_cast<float>(count);
        // The results have unit length only if the three axes are perpendicular unit vectors.
        directions.push_back((up * std::cos(phi) + right * std::sin(phi)) * std::sin(theta) +
                             forward * std::cos(theta));
    }
}

std::vector<Vec3> SampleUniformlyWithinCone(float maxTheta, int count, Vec3 up, Vec3 forward, Vec3 right) {
    std::vector<Vec3> directions;
    if (count < 1) return directions;
    float root = std::sqrt(2 * static_cast<float>(count));
    int fewer = static_cast<int>(root), more = static_cast<int>(std::ceil(root));
    // The smaller ring wins only if it leaves at least 2 fewer over. For 7, rings of 3 leave 1 and
    // rings of 4 leave 3, so 3 wins: one goes straight forward, then come two rings.
    int perRing = count % fewer - count % more < -1 ? fewer : more;
    int rest = count % perRing, rings = count / perRing + (rest > 1);
    if (rest == 1) directions.push_back(forward);
    for (int ring = 1; ring <= rings; ring++) {
        int left = count - static_cast<int>(directions.size());
        float theta = maxTheta * static_cast<float>(ring) / static_cast<float>(rings);
        AddRing(directions, ring, theta, std::min(perRing, left), up, forward, right);
    }
    return directions;
}

std::vector<Vec3> SampleUniformlyWithinConeSpherical(int count, Vec3 up, Vec3 forward, Vec3 right) {
    std::vector<Vec3> directions;
    if (count < 1) return directions;
    int perRing = static_cast<int>(std::sqrt(2 * static_cast<float>(count))), rings = (count + perRing - 1) / perRing;
    for (int ring = 0; ring < rings; ring++) {
        // Dividing by one more than the rings keeps them off both poles, where a whole ring would
        // fall on one point.
        float theta = Pi * static_cast<float>(ring + 1) / static_cast<float>(rings + 1);
        AddRing(directions, ring, theta, std::min(perRing, count - ring * perRing), up, forward, right);
    }
    return directions;
}

std::vector<Vec3> SampleUniformlyWithinSphere(int count) {
    // 20 gives 2, so the loop lays 5, 8 and 5 directions, and the poles make it 20. A count of 0
    // leaves just the poles.
    int belts = static_cast<int>(std::sqrt(static_cast<float>(std::max(count, 0)) / 5) + 0.5f); // of one half
    std::vector<Vec3> directions{-Vec3::Up()};
    for (int belt = 1 - belts; belt < belts; belt++) {
        float latitude = Pi / 2 * static_cast<float>(belt) / static_cast<float>(belts);
        int around = static_cast<int>(std::cos(latitude) * 4 * static_cast<float>(belts));
        for (int i = 0; i < around; i++) {
            float phi = latitude / 2 + 2 * Pi * static_cast<float>(i) / static_cast<float>(around);
            directions.emplace_back(std::sin(phi) * std::cos(latitude), std::sin(latitude),
                                    std::cos(phi) * std::cos(latitude));
        }
    }
    directions.push_back(Vec3::Up());
    return directions;
}

} // namespace MathUtils
