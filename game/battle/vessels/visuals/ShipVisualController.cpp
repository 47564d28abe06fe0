/*
 * Animates propellers, bubbles and fins from the motion that the vessel reports. The setters only
 * store thrust and angles; OnFrame decides whether the vessel is worth updating and then applies
 * them. Thrust is shared state: SetThruster overwrites it and the fin setters can only raise it,
 * which is why their order counts. In the main menu OnStarted returns early and the model stays
 * still.
 */
#include "game/battle/vessels/visuals/ShipVisualController.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/DetailGroup.h"
#include "engine/render/ParticleSystem.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/effects/Effects.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"

COMPONENT(ShipVisualController, FIELD(_propellers), FIELD(_horizontalFinsFront), FIELD(_horizontalFinsBack),
          FIELD(_verticalFins), FIELD(_propellerSpeedScale), FIELD(_maxHorizontalFinFrontAngle),
          FIELD(_maxHorizontalFinBackAngle), FIELD(_maxVerticalFinAngle), FIELD(_horizontalFinFrontRotationScale),
          FIELD(_horizontalFinBackRotationScale), FIELD(_verticalFinRotationScale), FIELD(_bubbleParticlesPrefab),
          FIELD(_visualBody))

void ShipVisualController::OnStarted() {
    if (Utilities::IsMainMenu) return;
    for (const Ref<engine::Transform>& propeller : _propellers) {
        Ref<engine::Object> wash = _bubbleParticlesPrefab->Copy({.parent = &propeller->Owner()});
        wash->Place().SetLocalEuler({0, 180, 0});
        for (const auto& system : wash->All<engine::ParticleSystem>(engine::Down, engine::AlsoInactive))
            _bubbleParticleSystems.push_back(
                {system, std::exchange(system->rate, 0), std::exchange(system->rateOverDistance, 0)});
    }
    _renderers = All<engine::Renderer>(engine::Down);
    if (!_visualBody)
        if (Ref<engine::DetailGroup> body = Find<engine::DetailGroup>(engine::Down)) _visualBody = &body->Place();
    _needUpdate = true;
}

// The swirls go back to their pool by themselves.
void ShipVisualController::OnDisabled() {
    for (const engine::Pooled& swirl : std::exchange(_fxes, {}))
        if (swirl) swirl->Place().SetParent(nullptr);
}

// ---- what the vessel tells

void ShipVisualController::SetThruster(float normalizedThruster) {
    // Sign and size are kept apart, because Deflect compares sizes only. A thrust of zero counts
    // as forward, so fins that work at rest spin the propellers forwards.
    _baseDirection = normalizedThruster < 0 ? -1 : 1;
    _currentThruster = std::abs(normalizedThruster);
}

void ShipVisualController::SetVelocity(Vec3 velocity) {
    // Front and back get opposite signs, so with scales of the same sign the two pairs tilt
    // against each other when the vessel rises or dives.
    _finAngleXFront = Deflect(-_horizontalFinFrontRotationScale * velocity.y, _maxHorizontalFinFrontAngle);
    _finAngleXBack = Deflect(_horizontalFinBackRotationScale * velocity.y, _maxHorizontalFinBackAngle);
}

void ShipVisualController::SetShipAngularVelocity(Vec3 angularVelocity) {
    _finAngleY = Deflect(-_verticalFinRotationScale * angularVelocity.y, _maxVerticalFinAngle);
}

// Limits a fin's angle and raises the thrust to the share of its range in use. With a limit of 30,
// an angle of -45 becomes -30 and asks for full thrust, while 15 asks for at least half. A limit
// of zero keeps the fin straight and avoids a division by zero.
float ShipVisualController::Deflect(float angle, float most) {
    if (most <= 0) return 0;
    angle = std::clamp(angle, -most, most);
    _currentThruster = std::max(_currentThruster, std::abs(angle) / most);
    return angle;
}

void ShipVisualController::SetCastReciveShadowsState(bool shadowsEnabled) {
    const Ref<PlayerController>& viewer = PlayerController::GlobalPlayer;
    // A viewer without lives left gets shadows whatever the setting says.
    bool on = shadowsEnabled || (viewer && viewer->LivesCount() < 1);
    for (const Ref<engine::Renderer>& renderer : _renderers)
        if (renderer) renderer->castsShadow = renderer->receivesShadow = on;
}

void ShipVisualController::SetVisibleBody(bool isVisible) {
    // A dead vessel's body stays hidden even when true is passed.
    if (_visualBody) _visualBody->Owner().SetActive(isVisible && !(_shipBase && _shipBase->IsDeath));
}

void ShipVisualController::SpawnThrottleChangeFx() {
    // Drops swirls that have already gone, or the list would grow with every change of throttle.
    std::erase_if(_fxes, [](const engine::Pooled& swirl) { return !swirl; });
    for (const Ref<engine::Transform>& propeller : _propellers) {
        if (!propeller || !propeller->Owner().IsActiveInHierarchy()) continue;
        engine::Pooled swirl = Effects::SpawnOn("FX_Vint_Spiral", *propeller);
        if (!swirl) continue;
        swirl->Place().Turn({0, 180, 0});
        _fxes.push_back(swirl);
    }
}

// ---- each frame

void ShipVisualController::OnFrame() {
    if (!_needUpdate || !_shipBase) return;
    DecideOnUpdate();
    if (!_shouldUpdate) return;
    Spin();
    TurnFins();
}

// Only what the player can see is moved.
void ShipVisualController::DecideOnUpdate() {
    const Ref<PlayerController>&viewer = PlayerController::GlobalPlayer, &owner = _shipBase->playerController;
    // A vessel without a hardpoint system gets its thrust here. The value -2 stands for twice the
    // full speed in reverse, and 0 lets the propellers run down.
    if (!owner->HardpointSystem()) SetThruster(std::exchange(_lastPos, Place().Position()) != _lastPos ? -2 : 0);
    // Without a living viewer there is nobody to test visibility for, so everything moves. The
    // return also keeps owners without a hardpoint system away from the calls below.
    if (!viewer || !viewer->Ship() || viewer->LivesCount() < 1 || !owner->HardpointSystem()) {
        _shouldUpdate = true;
        return;
    }
    if (owner == viewer && std::exchange(_lastThruster, owner->Movement()->GetNormalizedShipSpeed()) != _lastThruster)
        SpawnThrottleChangeFx();
    // When the behaviour skips this frame, the former decision stays in force.
    if (owner->CurrentBotBehaviour()->ShouldUpdate())
        _shouldUpdate = owner == viewer || viewer->CheckPlayerVisibility(owner);
}

void ShipVisualController::Spin() {
    float wanted = _currentThruster * _propellerSpeedScale * _baseDirection;
    // Closes a share of the gap equal to the frame time, so the speed changes gradually: in a
    // frame of 0.02 seconds, 0 on the way to 600 becomes 12.
    _currentPropellerSpeed = engine::Lerp(_currentPropellerSpeed, wanted, engine::Time::Delta);
    for (const Ref<engine::Transform>& propeller : _propellers)
        propeller->Turn({0, 0, _currentPropellerSpeed * engine::Time::Delta});
    // Degrees turned in 1/30 second. At 300 degrees a second this is 10, so a template rate of 2
    // becomes 20. Reverse spin makes as many bubbles.
    float churn = std::abs(_currentPropellerSpeed) / 30;
    for (const Bubbles& bubbles : _bubbleParticleSystems) {
        bubbles.system->rate = bubbles.rate * churn;
        bubbles.system->rateOverDistance = bubbles.rateOverDistance * churn;
    }
}

void ShipVisualController::TurnFins() {
    for (const Ref<engine::Transform>& fin : _horizontalFinsFront) fin->SetLocalEuler({_finAngleXFront, 0, 0});
    for (const Ref<engine::Transform>& fin : _horizontalFinsBack) fin->SetLocalEuler({_finAngleXBack, 0, 0});
    for (const Ref<engine::Transform>& fin : _verticalFins) fin->SetLocalEuler({0, _finAngleY, 0});
}
