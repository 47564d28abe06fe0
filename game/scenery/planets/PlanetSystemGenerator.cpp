/*
 * Builds a planet system from random draws in two stages. GenerateSystem goes back to a kept
 * generator state and lays out descriptors; Build goes back to the state that the layout left
 * behind and makes objects, colours and sky from them. As both stages begin at a stored state, a
 * system that was torn down at disabling looks the same when it is built again. The order of the
 * draws is part of the result: adding or moving one changes those after it. Each frame then places
 * the bodies by the clock.
 */
#include "game/scenery/planets/PlanetSystemGenerator.h"

#include "base/DateTime.h"
#include "engine/maths/Maths.h"
#include "engine/maths/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

COMPONENT(PlanetSystemGenerator, FIELD(_preGenerationState), FIELD(_sunTemplate), FIELD(_planetTemplate),
          FIELD(_orbitTemplate), FIELD(_spaceDebrisTemplate), FIELD(_starColorPresets), FIELD(_skyboxColors),
          FIELD(_initialDistanceFromStar), FIELD(_minMaxPlanetCount), FIELD(_minMaxStarSize), FIELD(_minMaxPlanetSize),
          FIELD(_minMaxPlanetDistance), FIELD(_minMaxSatelliteCount), FIELD(_minMaxSatelliteSize),
          FIELD(_minMaxSatelliteDistance), FIELD(_minMaxTextureStretch), FIELD(_minMaxSpaceDebrisTileX),
          FIELD(_minMaxSpaceDebrisTileY), FIELD(_planetAngularSpeedScale), FIELD(_planetOrbitRadius),
          FIELD(_satelliteOrbitRadius), FIELD(_skyboxMaterial), FIELD(_renderingCamera), HANDLER(GenerateSystem),
          HANDLER(GenerateSeedAndSystem))

namespace {

constexpr const char* BodyColours[] = {"_ColorR", "_ColorG", "_ColorB"};

float DrawIn(Vec2 range) { return engine::Random::Shared().Range(range.x, range.y); }
// Both ends lose their fractions before the draw.
int DrawWholeIn(Vec2 range) {
    return engine::Random::Shared().Range(static_cast<int>(range.x), static_cast<int>(range.y));
}
// The list has to hold at least one colour, since `at` throws on an index outside it.
Colour DrawOneOf(const std::vector<Colour>& colours) {
    return colours.at(static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(colours.size()))));
}

template <class Visit> void EachRenderer(const engine::Object& root, Visit visit) {
    root.Each<engine::Renderer>(engine::Down, engine::OnlyActive, visit);
}

} // namespace

Vec3 PlanetSystemGenerator::PlanetDescriptor::CalculateLocalPosition() const {
    // The star has distance 0 and no parent, so it stays at the origin. Leaving here also keeps a
    // circumference of 0 out of the division below.
    if (Distance <= 0) return Parent ? Parent->CalculateLocalPosition() : Vec3();
    // The count of seconds is large, so the work stays in double until the angle is within one
    // turn; a float would lose the small steps between frames.
    const double seconds = TimeSpan(DateTime::UtcNow().Ticks()).TotalSeconds();
    const double circumference = Distance * 6.2831855f;
    // The speed is a length along the orbit, so a wider orbit takes longer. At distance 10 the
    // circumference is about 62.83; a path of 78.54 leaves 15.71, a quarter of it, which is 90
    // degrees.
    const double degrees = std::fmod(seconds * CalculateOrbitalSpeed(), circumference) / circumference * 360;
    const float angle = (static_cast<float>(degrees) + AngularOffset) * Radians;
    const Vec3 own = Vec3(std::cos(angle), 0, -std::sin(angle)) * Distance;
    // A moon's planet moves too, so the planet's own place at this moment is added.
    return Parent ? own + Parent->CalculateLocalPosition() : own;
}

void PlanetSystemGenerator::GenerateSeedAndSystem() {
    engine::Random& random = engine::Random::Shared();
    random.Seed(static_cast<int32_t>(random.Draw()));
    // Kept before the layout draws anything, because GenerateSystem returns to this state.
    _preGenerationState = random.State;
    GenerateSystem();
}

void PlanetSystemGenerator::GenerateSystem() {
    // The objects go before the descriptors do, because OnFrame pairs the two lists by index.
    TearDown();
    _planetDescriptors.clear();
    engine::Random::Shared().State = _preGenerationState;
    const int count = DrawWholeIn(_minMaxPlanetCount);
    // The outer edge of the layout so far. A star of radius 5 with an initial distance of 10 moves
    // it to 15. A planet of radius 2 then sits at 17, and a gap of 3 moves the edge to 22. If its
    // moons reach 6 out, the planet shifts to 23 and the edge to 34, so the moons span 17 to 29.
    float reach = 0;
    for (int i = 0; i < count; i++) {
        const bool isStar = i == 0;
        Ref<PlanetDescriptor> body = _planetDescriptors.emplace_back(New<PlanetDescriptor>());
        body->Radius = DrawIn(isStar ? _minMaxStarSize : _minMaxPlanetSize);
        body->AngularSpeedScale = _planetAngularSpeedScale * DrawIn({1, 2});
        if (!isStar) reach += body->Radius;
        body->Distance = reach;
        body->AngularOffset = DrawIn({0, 359});
        body->Template = isStar ? _sunTemplate : _planetTemplate;
        reach += body->Radius + (isStar ? _initialDistanceFromStar : DrawIn(_minMaxPlanetDistance));
        const float moons = isStar ? 0 : GenerateSatellites(body);
        // The reach of the moons is known only now. The planet moves out by it once, for the moons
        // on the inner side, and the edge twice, for both sides.
        body->Distance += moons;
        reach += 2 * moons;
    }
    _totalSystemRadius = reach;
    // Lets Build repeat its own draws without a new layout.
    _postGenerationState = engine::Random::Shared().State;
    Build();
}

float PlanetSystemGenerator::GenerateSatellites(const Ref<PlanetDescriptor>& parent) {
    // The count keeps its fraction and the loop runs while `k` is below it: 2.3 gives three moons,
    // 0 or less gives none.
    const float count = DrawIn(_minMaxSatelliteCount);
    float reach = parent->Radius;
    for (float k = 0; k < count; k++) {
        Ref<PlanetDescriptor> moon = _planetDescriptors.emplace_back(New<PlanetDescriptor>());
        moon->Radius = DrawIn(_minMaxSatelliteSize);
        moon->Distance = reach + DrawIn(_minMaxSatelliteDistance);
        moon->AngularOffset = DrawIn({0, 359});
        moon->AngularSpeedScale = _planetAngularSpeedScale * DrawIn({1, 2});
        moon->Template = _planetTemplate;
        moon->Parent = parent;
        // The next moon starts at this one's outer edge. Around a planet of radius 2, a drawn
        // distance of 1 and a moon of radius 0.5 put the moon at 3 and the edge at 3.5.
        reach = moon->Distance + moon->Radius;
    }
    // Zero without moons, or the caller would shift the planet by its own radius.
    return count > 0 ? reach : 0;
}

void PlanetSystemGenerator::OnFrame() {
    // Relies on instance and descriptor having the same index, which MakeBodies ensures by copying
    // in the descriptors' order.
    for (size_t i = 0; i < _planetInstances.size(); i++)
        _planetInstances[i]->Place().SetPosition(Place().Position() + _planetDescriptors[i]->CalculateLocalPosition());
}

void PlanetSystemGenerator::Build() {
    engine::Random::Shared().State = _postGenerationState;
    // Drawn before the bodies are made, because the star and the rings take this colour.
    _sunColor = DrawOneOf(_starColorPresets);
    MakeBodies();
    MakeSky();
    // Comes last, so that the copies made above also get the owner's layer.
    EachRenderer(Owner(), [this](engine::Renderer& renderer) { renderer.Owner().SetLayer(Owner().Layer()); });
}

void PlanetSystemGenerator::TearDown() {
    // The exchange empties each member list before its objects are destroyed, so the lists never
    // hold destroyed ones.
    for (auto* made : {&_orbitInstances, &_planetInstances})
        for (const Ref<engine::Object>& object : std::exchange(*made, {}))
            if (object) object->Destroy();
    _skyboxMaterialInstance = {};
}

void PlanetSystemGenerator::MakeBodies() {
    // The moons' rings hang on this planet, so moons have to follow their own planet in the list,
    // before the next one.
    Ref<engine::Object> lastPlanet;
    float lastDistance = 0;
    for (const Ref<PlanetDescriptor>& body : _planetDescriptors) {
        Ref<engine::Object> copy = _planetInstances.emplace_back(body->Template->Copy({.parent = &Owner()}));
        copy->Place().SetLocalScale(Vec3(2 * body->Radius));
        if (body == _planetDescriptors.front()) {
            UpdateSunMaterialSettings(*copy);
            continue;
        }
        UpdateMaterialSettings(*copy);
        Ref<engine::Object> orbit = CreateOrbit(*body, body->Parent ? _satelliteOrbitRadius : _planetOrbitRadius);
        if (body->Parent) {
            // Hung on the planet, the ring travels with it; its local position is then cleared to
            // centre it there.
            orbit->Place().SetParent(&lastPlanet->Place());
            orbit->Place().SetLocalPosition({});
            continue;
        }
        // The last argument is a width, not a radius: with orbits at 17 and 40, the belt starts at
        // 17 and is 23 wide. The first belt starts at the star's centre.
        CreaterRadius(*_spaceDebrisTemplate, lastDistance, body->Distance - lastDistance);
        lastPlanet = copy;
        lastDistance = body->Distance;
    }
}

void PlanetSystemGenerator::MakeSky() {
    // The tint and rotation go into a copy, so the material that the scene refers to stays
    // unchanged.
    if (!_skyboxMaterialInstance) _skyboxMaterialInstance = _skyboxMaterial->Copy();
    _skyboxMaterialInstance->Set("_Tint", DrawOneOf(_skyboxColors));
    _skyboxMaterialInstance->Set("_Rotation", DrawWholeIn({0, 359}));
    if (_renderingCamera) _renderingCamera->skybox = _skyboxMaterialInstance;
}

void PlanetSystemGenerator::UpdateSunMaterialSettings(engine::Object& sun) const {
    EachRenderer(sun, [this](engine::Renderer& renderer) {
        // Set on the renderer and not on its material, which other objects may share.
        for (const char* name : BodyColours) renderer.Properties.Set(name, _sunColor);
    });
}

void PlanetSystemGenerator::UpdateMaterialSettings(engine::Object& planet) const {
    engine::ShaderValues values;
    values.Set("_Seed", DrawIn({-1, 1}));
    // Drawn once for all three colours, so that a high weight gives the planet related hues.
    const float targetFactor = DrawIn({0, 1});
    const float factorWeight = DrawIn({0, 1});
    for (const char* name : BodyColours) values.Set(name, GenerateRandomColor(targetFactor, factorWeight));
    const auto around = static_cast<float>(DrawWholeIn(_minMaxTextureStretch)); // whole, so that it has no seam
    values.Set("_Noise0_ST", Vec2(around + 1, DrawIn(_minMaxTextureStretch) + 1));
    EachRenderer(planet, [&](engine::Renderer& renderer) { renderer.Properties = values; });
}

// The weight narrows the hues towards the target.
Colour PlanetSystemGenerator::GenerateRandomColor(float targetFactor, float factorWeight) {
    using engine::Lerp;
    // A target of 0.8 at weight 0.5 leaves hues from 0.4 to 0.9; weight 0 leaves the full range
    // and weight 1 just 0.8.
    const float hue = DrawIn({Lerp(0, targetFactor, factorWeight), Lerp(1, targetFactor, factorWeight)});
    const float saturation = DrawIn({0, 1});
    const float value = DrawIn({0, 1});
    // Turns hue, saturation and value into one channel. For hue 0 at full saturation, shift 0
    // gives |0 - 3| - 1 = 2, clamped to 1, so red is full; shift 2/3 gives |4 - 3| - 1 = 0, so
    // there is no green, and 1/3 gives no blue either.
    auto channel = [&](float shift) {
        return value * Lerp(1, engine::Clamp01(std::abs(engine::Repeat(hue + shift, 1) * 6 - 3) - 1), saturation);
    };
    return {channel(0), channel(2.f / 3), channel(1.f / 3)};
}

Ref<engine::Object> PlanetSystemGenerator::CreateOrbit(const PlanetDescriptor& body, float outerRadius) {
    return CreaterRadius(*_orbitTemplate, body.Distance, outerRadius);
}

Ref<engine::Object> PlanetSystemGenerator::CreaterRadius(const engine::Object& ringTemplate, float innerRadius,
                                                         float outerRadius) {
    // At least 1, because the first belt has an inner radius of 0 and the size is a divisor below.
    const float size = std::max(innerRadius, 1.f);
    Ref<engine::Object> ring = _orbitInstances.emplace_back(ringTemplate.Copy({.parent = &Owner()}));
    ring->Place().SetLocalPosition({});
    ring->Place().SetLocalScale(Vec3(2 * size));

    engine::ShaderValues& values = ring->Find<engine::Renderer>(engine::Down)->Properties;
    // Both values are relative to the ring's scale of twice the size. An inner radius of 20 and a
    // width of 5 give a scale of 40 and the values 0.5 and 0.125.
    values.Set("_InnerRadius", innerRadius / size * 0.5f);
    values.Set("_OuterRadius", outerRadius / size * 0.5f);
    values.Set("_PlanetSystemRadius", _totalSystemRadius);
    values.Set("_Seed", DrawIn({-1, 1}));
    // Whole, as on a planet, so that the pattern closes around the ring.
    const auto around = static_cast<float>(DrawWholeIn(_minMaxSpaceDebrisTileX));
    values.Set("_Noise0_ST", Vec3(around, DrawIn(_minMaxSpaceDebrisTileY), innerRadius));
    for (const char* name : BodyColours) values.Set(name, _sunColor);
    return ring;
}
