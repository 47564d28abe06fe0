/*
 * Carries the scene's light, fog and sky to the shaders. When the active scene changes, its look
 * is written into the statics of `Sky` and `Fog`, and lights enter and leave a shared list as they
 * are switched on and off. `View::SetAtmosphere` then packs statics, lights and a shader clock
 * into one view. `cameraPosition` must be set before that call, since point lights are ranked by
 * it.
 */
#include "engine/render/Atmosphere.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/render/EnabledOf.h"
#include "engine/render/View.h"

#include <cmath>

namespace engine {

namespace {

void TakeSceneLook() {
    const SceneLook& look = Scenes::Active().look;
    Sky::Material = Material::Named(look.skybox.View());
    Sky::Ambient = look.ambient.value_or(Colour(0.35f, 0.45f, 0.48f, 1));
    // Off until the scene proves to have fog: without it the old colour and distances stay, but
    // nothing uses them.
    Fog::Mode = FogMode::Off;
    Lightmaps::All.clear();
    if (!look.fog) return;
    Fog::Colour = look.fog->colour;
    Fog::Start = look.fog->start;
    Fog::End = look.fog->end;
    Fog::Density = look.fog->density;
    // From 0 to 300 is linear. With an end not beyond the start there is no range, and the density
    // decides.
    Fog::Mode = look.fog->end > look.fog->start ? FogMode::Linear : FogMode::Exponential;
}

int sceneSubscription = 0;
const AppPart atmospherePart(
    "atmosphere",
    [] { sceneSubscription = Scenes::OnActiveChanged.Subscribe([](String, String) { TakeSceneLook(); }); },
    [] {
        Scenes::OnActiveChanged.Unsubscribe(sceneSubscription);
        Sky::Material = nullptr;
        Lightmaps::All.clear();
        Fog::Mode = FogMode::Off;
    });

Vec4 Bright(Colour colour, float intensity) {
    return {colour.r * intensity, colour.g * intensity, colour.b * intensity, 1};
}

} // namespace

const std::vector<Light*>& Light::All() { return EnabledOf<Light>(); }
// A light switched off and on again goes to the end of the list, so another directional light may
// then be the first.
void Light::OnEnabled() { EnabledOf<Light>().push_back(this); }
void Light::OnDisabled() { std::erase(EnabledOf<Light>(), this); }

// What waves and drifts would do so in jerks after some days: a float is too coarse for the time since the start. So
// shaders get one that begins anew each hour.
static Vec4 ShaderTime() {
    constexpr double Hour = 3600;
    static double game = 0, real = 0;
    static int frame = 0;
    if (Time::FrameNumber < frame) game = real = 0; // the application has started anew
    // Several cameras may ask within a frame; only the first moves the clock on.
    if (std::exchange(frame, Time::FrameNumber) != Time::FrameNumber) {
        game = std::fmod(game + static_cast<double>(Time::Delta), Hour);
        real = std::fmod(real + static_cast<double>(Time::RealDelta), Hour);
    }
    auto seconds = static_cast<float>(game);
    return {seconds, seconds / 20, static_cast<float>(real), Time::Delta};
}

void View::SetAtmosphere(const Material* sky) {
    time = ShaderTime();
    const ::Colour& fog = Fog::Colour;
    fogColour = {fog.r, fog.g, fog.b, fog.a};
    // The range goes in inverted: 0 to 300 gives 1/300. The lower bound keeps equal ends from
    // dividing by zero.
    fogRange = {Fog::Start, 1 / std::max(0.001f, Fog::End - Fog::Start), Fog::Density, static_cast<float>(Fog::Mode)};
    static const ShaderName top("_Top"), horizon("_Horizon"), deep("_Deep");
    // A sky material without a horizon colour counts as none, and the fog colour fills in.
    bool hasSky = sky && sky->Has(horizon);
    skyTop = hasSky ? sky->Get<Vec4>(top) : fogColour;
    skyHorizon = hasSky ? sky->Get<Vec4>(horizon) : fogColour;
    skyDeep = hasSky ? sky->Get<Vec4>(deep) : fogColour;
    ambient = {Sky::Ambient.r, Sky::Ambient.g, Sky::Ambient.b, 1};
    lightDirection = {0, 1, 0, 0};
    lightColour = {};

    struct Near {
        float distance;
        const Light* light;
    };
    static std::vector<Near> near;
    near.clear();
    bool hasSun = false;
    for (const Light* light : Light::All()) {
        if (light->kind == LightKind::Point) {
            // Ranked by the distance to the edge of its reach: 30 away with range 25 gives 5, and
            // goes before 12 away with range 2, which gives 10.
            near.push_back({Distance(light->Place().Position(), cameraPosition.XYZ()) - light->range, light});
        } else if (!hasSun) {
            hasSun = true;
            lightDirection = Vec4(-light->Place().Forward(), 0);
            lightColour = Bright(light->colour, light->intensity);
        }
    }
    size_t count = std::min(near.size(), pointPlace.size());
    std::partial_sort(near.begin(), near.begin() + static_cast<ptrdiff_t>(count), near.end(),
                      [](const Near& a, const Near& b) { return a.distance < b.distance; });
    for (size_t i = 0; i < count; i++) {
        pointPlace[i] = Vec4(near[i].light->Place().Position(), 1 / std::max(0.01f, near[i].light->range));
        pointColour[i] = Bright(near[i].light->colour, near[i].light->intensity);
    }
    // Only now, since a directional light writes the whole vector above. Places beyond this count
    // are not filled here.
    lightDirection.w = static_cast<float>(count);
}

COMPONENT(Light, FIELD(kind), FIELD(colour), FIELD(intensity), FIELD(range))

} // namespace engine
