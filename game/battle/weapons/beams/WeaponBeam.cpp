/*
 * Copies the reference line to each of the weapon's fire points and wraps every copy in a
 * BeamLine. Each frame a BeamLine eases its power towards BeamPower, scales its width by it and,
 * while active, casts a ray and reports what it hits to the WeaponBeam.
 */
#include "game/battle/weapons/beams/WeaponBeam.h"

#include "engine/maths/Smooth.h"
#include "engine/physics/Physics.h"
#include "engine/render/LineRenderer.h"
#include "game/battle/weapons/Weapon.h"

COMPONENT(WeaponBeam, FIELD(range), FIELD(stoppedBy), FIELD(_beamReference), FIELD(_testFires), HANDLER(Fire))

BeamLine::BeamLine(Ref<engine::LineRenderer> line, WeaponBeam& weaponBeam)
    : _lineRenderer(std::move(line)), _weaponBeam(&weaponBeam),
      _defaultWidth(_lineRenderer->startWidth, _lineRenderer->endWidth) {
    _lineRenderer->Owner().SetActive(false);
}

void BeamLine::SetRayActive(bool active) {
    // Goes on only when the state changes, so the callbacks run once per switch and not every
    // frame.
    if (std::exchange(_rayActive, active) == active) return;
    _lineRenderer->Owner().SetActive(active);
    active ? _weaponBeam->OnBeamEnabled() : _weaponBeam->OnBeamDisabled();
}

void BeamLine::Update() {
    _realBeamPower = engine::Smooth(_realBeamPower, BeamPower, _realBeamPowerRef, _beamPowerSmooth);
    // Scaled from the width stored at construction; scaling the current one would compound from
    // frame to frame.
    _lineRenderer->startWidth = _defaultWidth.x * _realBeamPower;
    _lineRenderer->endWidth = _defaultWidth.y * _realBeamPower;
    SetRayActive(_realBeamPower > 0.1f);
    if (_rayActive) Reach();
}

void BeamLine::Reach() {
    Vec3 from = _lineRenderer->Place().Position(), way = _lineRenderer->Place().Forward();
    auto hit = engine::Physics::Ray(from, way, _weaponBeam->range, _weaponBeam->stoppedBy, engine::Triggers::Ignore);
    _lineRenderer->points = {from, hit ? hit->point : from + way * _weaponBeam->range};
    // Reported in every frame that the ray hits, not once per object.
    if (hit) _weaponBeam->OnBeamImpactDetected(hit->Object());
}

void WeaponBeam::OnCreated() {
    for (const Ref<engine::Transform>& point : Find<Weapon>()->firePoint) {
        const engine::Spawn place{
            .parent = &point->Owner(), .position = point->Position(), .rotation = point->Rotation()};
        _instanceBeamsList.emplace_back(_beamReference->Owner().Copy(place)->Find<engine::LineRenderer>(), *this);
    }
}

void WeaponBeam::OnStarted() {
    if (_testFires) StartRoutine(TestFire());
}

void WeaponBeam::OnFrame() {
    for (BeamLine& beam : _instanceBeamsList) beam.Update();
}

// Beams switch one after another: of three, the last changes 2 seconds after the first.
engine::Routine WeaponBeam::SetPowers(float beamPower) {
    for (BeamLine& beam : _instanceBeamsList) {
        beam.BeamPower = beamPower;
        co_await engine::Seconds(1);
    }
}

engine::Routine WeaponBeam::TestFire() {
    // Alternates between 1 and 0 without end, 5 seconds each.
    for (float power = 1;; power = 1 - power) {
        Fire(power);
        co_await engine::Seconds(5);
    }
}
