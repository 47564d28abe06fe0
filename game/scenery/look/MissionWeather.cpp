/*
 * Writes the mission's sky, ambient light and fog over the engine's global values once, at the
 * start, and recolours the directional lights that exist then.
 */
#include "game/scenery/look/MissionWeather.h"

#include "engine/render/Atmosphere.h"

COMPONENT(MissionWeather, FIELD(_sky), FIELD(_ambient), FIELD(_fog), FIELD(_sun), FIELD(_sight))

void MissionWeather::OnStarted() {
    using namespace engine;
    Sky::Material = _sky;
    Sky::Ambient = _ambient;
    Fog::Colour = _fog;
    Fog::End = _sight;
    for (Light* light : Light::All())
        if (light->kind == LightKind::Directional) light->colour = _sun;
}
