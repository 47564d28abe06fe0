// Makes a vessel's model look alive in a battle: spins the propellers, feeds their bubbles, turns the fins, and lets a
// swirl go when the player moves the throttle. The vessel tells it every frame how it moves.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/templates/Pool.h"

class ShipBase;
namespace engine {
class ParticleSystem;
class Renderer;
} // namespace engine

class ShipVisualController : public engine::Behaviour {
public:
    void SetPropellers(std::vector<Ref<engine::Transform>> propellers) { _propellers = std::move(propellers); }

    // In this order, every frame. Fins that work spin the propellers too.
    void SetThruster(float normalizedThruster);
    void SetVelocity(Vec3 velocity);
    void SetShipAngularVelocity(Vec3 angularVelocity);
    void SetShipBase(Ref<ShipBase> shipBase) { _shipBase = std::move(shipBase); }

    void SetCastReciveShadowsState(bool shadowsEnabled);
    void SetVisibleBody(bool isVisible);
    void SpawnThrottleChangeFx();

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct Bubbles {
        Ref<engine::ParticleSystem> system;
        float rate, rateOverDistance; // of the template: for each degree that the propeller turns in 1/30 s
    };

    void DecideOnUpdate();
    float Deflect(float angle, float most);
    void Spin();
    void TurnFins();

    // Set in the template. Scales are degrees a second for full thrust, or degrees for each unit of speed.
    std::vector<Ref<engine::Transform>> _propellers, _horizontalFinsFront, _horizontalFinsBack, _verticalFins;
    float _propellerSpeedScale = 0;
    float _maxHorizontalFinFrontAngle = 0, _maxHorizontalFinBackAngle = 0, _maxVerticalFinAngle = 0;
    float _horizontalFinFrontRotationScale = 0, _horizontalFinBackRotationScale = 0, _verticalFinRotationScale = 0;
    Ref<engine::Object> _bubbleParticlesPrefab;
    Ref<engine::Transform> _visualBody;

    Ref<ShipBase> _shipBase;
    std::vector<Bubbles> _bubbleParticleSystems;
    std::vector<Ref<engine::Renderer>> _renderers;
    std::vector<engine::Pooled> _fxes;
    Vec3 _lastPos;
    float _currentThruster = 0, _baseDirection = 0, _currentPropellerSpeed = 0;
    float _lastThruster = std::numeric_limits<float>::infinity();
    float _finAngleXFront = 0, _finAngleXBack = 0, _finAngleY = 0;
    bool _needUpdate = false, _shouldUpdate = false;
};
