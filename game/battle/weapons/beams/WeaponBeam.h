// The look of a ray weapon: a beam from each of the weapon's own fire points, which swells and fades with its power. It
// deals no damage.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/core/Layers.h"

class WeaponBeam;
namespace engine {
class LineRenderer;
}

// One beam: a line ahead, up to the first thing in its way.
class BeamLine {
public:
    float BeamPower = 0; // that it goes towards, 0 to 1

    BeamLine(Ref<engine::LineRenderer> line, WeaponBeam& weaponBeam);
    bool RayActive() const { return _rayActive; }
    void SetRayActive(bool active);
    void Update();

private:
    static constexpr float _beamPowerSmooth = 2;

    void Reach();

    Ref<engine::LineRenderer> _lineRenderer;
    WeaponBeam* _weaponBeam; // owns this
    Vec2 _defaultWidth;
    float _realBeamPower = 0, _realBeamPowerRef = 0;
    bool _rayActive = false;
};

class WeaponBeam : public engine::Behaviour {
public:
    float range = 500;
    engine::LayerSet stoppedBy = engine::Layers::Everything;

    void Fire(float beamPower) { StartRoutine(SetPowers(beamPower)); } // one beam after the other, a second apart
    void OnBeamImpactDetected(Ref<engine::Object> object) { _impacetedObject = std::move(object); }
    const Ref<engine::Object>& GetImpactedObject() const { return _impacetedObject; }
    void OnBeamEnabled() {}
    void OnBeamDisabled() {}

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Routine SetPowers(float beamPower);
    engine::Routine TestFire();

    Ref<engine::LineRenderer> _beamReference; // set in the template
    bool _testFires = false;
    std::vector<BeamLine> _instanceBeamsList;
    Ref<engine::Object> _impacetedObject;
};
