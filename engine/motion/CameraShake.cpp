/*
 * Adds up all running swings once in each late frame and writes the sum as one matrix to the
 * camera and one shift to the interface. Shake only puts a swing on the list; OnLateFrame moves it
 * on and drops it when its count is used up. Disabling empties the list and sets both outputs
 * back, since no later frame would do so.
 */
#include "engine/motion/CameraShake.h"

#include "engine/core/Time.h"
#include "engine/maths/Random.h"
#include "engine/render/UiDrawing.h"

#include <cmath>
#include <numbers>

namespace engine {

COMPONENT(CameraShake)

static constexpr float InterfacePixelsPerUnit = 40;

void CameraShake::Swing::TakeDirection() {
    direction = Random::Shared().OnSphere();
    turn = Random::Shared().OnSphere();
}

void CameraShake::Shake(int count, Vec3 positionAmount, Vec3 rotationAmount, float distance, float speed, float decay,
                        float uiShake) {
    // Without speed a phase would never come round, and the swing would stay on the list for good.
    if (count <= 0 || speed <= 0 || !IsOn()) return;
    Swing& swing = _swings.emplace_back(
        Swing{positionAmount * distance, rotationAmount, speed, std::clamp(decay, 0.f, 1.f), uiShake, count});
    swing.TakeDirection();
}

CameraShake::Still CameraShake::Unshaken() const {
    Ref<Camera> camera = Find<Camera>();
    return {camera->CameraToWorld(), camera->WorldToCamera()};
}

void CameraShake::OnLateFrame() {
    if (_swings.empty()) return;
    Vec3 position, rotation;
    Vec2 interface;
    for (Swing& swing : _swings) {
        swing.phase += swing.speed * Time::Delta;
        // One swing is a full turn of the sine, and a long frame may finish several. Phase 6 with
        // speed 20 and a frame of 0.1 s comes to 8, so one swing is counted off and about 1.72
        // carried over. With decay 0.25 an amount of 1 goes to 0.75, then 0.5625.
        while (swing.phase >= 2 * std::numbers::pi_v<float> && swing.left > 0) {
            swing.phase -= 2 * std::numbers::pi_v<float>;
            swing.position = swing.position * (1 - swing.decay);
            swing.rotation = swing.rotation * (1 - swing.decay);
            swing.left--;
            swing.TakeDirection();
        }
        float out = swing.left > 0 ? std::sin(swing.phase) : 0;
        Vec3 moved = swing.position * swing.direction * out;
        position += moved;
        rotation += swing.rotation * swing.turn * out;
        interface += Vec2(moved.x, moved.y) * (swing.uiShake * InterfacePixelsPerUnit);
    }
    // Finished swings go only after the sums are made. In that last frame they add 0, so camera
    // and interface are written at rest before the early return leaves them alone.
    std::erase_if(_swings, [](const Swing& swing) { return swing.left <= 0; });
    if (Ref<Camera> camera = Find<Camera>())
        camera->Shake = Mat4::Translate(position) * Mat4::Rotate(Quat::Euler(rotation));
    UiDrawing::Shift = interface;
}

void CameraShake::OnDisabled() {
    _swings.clear();
    UiDrawing::Shift = {};
    if (Ref<Camera> camera = Find<Camera>()) camera->Shake = {};
}

} // namespace engine
