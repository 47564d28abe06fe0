// A star with planets, moons, orbits and belts of debris, as a backdrop; the scene "Planets" shows one. All is drawn
// from a state of the shared generator that the scene keeps, so it is the same each time. The bodies move by the clock.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Material.h"

class PlanetSystemGenerator : public engine::Behaviour {
public:
    struct PlanetDescriptor : Referable {
        float Distance = 0; // from the centre of what it circles
        float Radius = 0;
        float AngularOffset = 0, AngularSpeedScale = 0;
        Ref<engine::Object> Template;
        Ref<PlanetDescriptor> Parent; // of a moon

        Vec3 CalculateLocalPosition() const;
        float CalculateOrbitalSpeed() const { return std::sqrt(1 / Radius) * AngularSpeedScale; }
    };

    void GenerateSystem();
    void GenerateSeedAndSystem(); // another one
    float EstimateSystemRadius() const { return _totalSystemRadius; }
    const std::vector<Ref<PlanetDescriptor>>& Bodies() const { return _planetDescriptors; }

protected:
    void OnEnabled() override { Build(); }
    void OnStarted() override { GenerateSystem(); }
    void OnFrame() override;
    void OnDisabled() override { TearDown(); }

private:
    float GenerateSatellites(const Ref<PlanetDescriptor>& parent); // how far out they reach
    void Build();
    void TearDown();
    void MakeBodies();
    void MakeSky();
    void UpdateSunMaterialSettings(engine::Object& sun) const;
    void UpdateMaterialSettings(engine::Object& planet) const;
    Ref<engine::Object> CreateOrbit(const PlanetDescriptor& body, float outerRadius);
    Ref<engine::Object> CreaterRadius(const engine::Object& ringTemplate, float innerRadius, float outerRadius);
    static Colour GenerateRandomColor(float targetFactor, float factorWeight);

    uint64_t _preGenerationState = 0, _postGenerationState = 0; // before and after the layout
    Ref<engine::Object> _sunTemplate, _planetTemplate, _orbitTemplate, _spaceDebrisTemplate;
    std::vector<Colour> _starColorPresets, _skyboxColors;
    float _initialDistanceFromStar = 0;
    Vec2 _minMaxPlanetCount{2, 10}; // with the star
    Vec2 _minMaxStarSize, _minMaxPlanetSize, _minMaxPlanetDistance;
    Vec2 _minMaxSatelliteCount, _minMaxSatelliteSize, _minMaxSatelliteDistance;
    Vec2 _minMaxTextureStretch, _minMaxSpaceDebrisTileX, _minMaxSpaceDebrisTileY;
    float _planetAngularSpeedScale = 0;
    float _planetOrbitRadius = 0, _satelliteOrbitRadius = 0; // widths of their rings
    Ref<engine::Material> _skyboxMaterial;
    Ref<engine::Camera> _renderingCamera; // may be none

    std::vector<Ref<PlanetDescriptor>> _planetDescriptors; // the star, then each planet with its moons
    std::vector<Ref<engine::Object>> _planetInstances, _orbitInstances;
    Ref<engine::Material> _skyboxMaterialInstance;
    float _totalSystemRadius = 0;
    Colour _sunColor;
};
