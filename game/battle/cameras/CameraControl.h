// The battle's camera rig as others know it. It converts between world and screen as if the camera did not shake, and
// shows arrows that point at attackers outside of the picture.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;
namespace engine {
class Renderer;
}

class CameraControl : public engine::Behaviour {
public:
    static inline Ref<CameraControl> Instance; // the one made last

    Ref<engine::Camera> Camera;

    void SetPlayer(const Ref<PlayerController>& player) { _player = player; }

    Vec3 GetUnjitteredPosition() const;
    Vec3 GetUnjitteredForward() const;
    Vec3 UnjitteredViewportToWorld(Vec3 viewportPoint) const;
    Vec3 WorldToUnjitteredViewport(Vec3 worldPoint) const;
    // Where the picture shows what lies `z` in front of the steady camera under this screen point.
    Vec3 GetUnjitteredScreenPoint(Vec3 screenPoint) const;

    void SetArrowAlpha(int id, float alpha);
    float GetArrowAlpha(int id) const;

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    void PointArrow(int id, const PlayerController* attacker);
    void HideArrows();

    std::vector<Ref<engine::Transform>> arrows;

    std::vector<std::vector<Ref<engine::Renderer>>> _arrowsRenderers;
    Ref<PlayerController> _player;
};
