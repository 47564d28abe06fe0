#include "game/battle/spawns/Gizmos.h"

#include "engine/debug/DebugWindows.h"
#include "engine/maths/Maths.h"

#include <numbers>

namespace {
Vec3 PointOnCircle(Vec3 centre, Vec3 axis, float radius, int degrees) {
    Quat plane = engine::FromTo(Vec3::Up(), axis);
    return centre + plane * Quat::Euler(Vec3(0, static_cast<float>(degrees), 0)) * Vec3::Forward() * radius;
}
} // namespace

void Gizmos::Circle(Vec3 centre, Vec3 axis, float radius, Colour colour) {
    constexpr int Step = 20;
    for (int angle = 0; angle < 360; angle += Step)
        engine::DebugWindows::Line(PointOnCircle(centre, axis, radius, angle),
                                   PointOnCircle(centre, axis, radius, angle + Step), colour);
}

void Gizmos::Cone(Vec3 tip, Vec3 direction, float degrees, Colour colour) {
    float radius = direction.Length() * std::tan(degrees * std::numbers::pi_v<float> / 180);
    Circle(tip + direction, direction, radius, colour);
    for (int angle = 0; angle < 360; angle += 90)
        engine::DebugWindows::Line(tip, PointOnCircle(tip + direction, direction, radius, angle), colour);
}

void Gizmos::Slots(const engine::Transform& root, Colour colour) {
    constexpr float Radius = 50;
    for (const engine::Transform* slot : root.Children())
        for (Vec3 axis : {slot->Up(), slot->Forward(), slot->Right()}) Circle(slot->Position(), axis, Radius, colour);
}
