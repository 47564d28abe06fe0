/*
 * Swaps the materials of a list of renderers between the usual one and the radar one; the base
 * class takes its list from the level, while SceneryElement finds its own.
 */
#include "game/battle/level/EnviromentElement.h"

#include "engine/render/MeshRenderer.h"
#include "game/scenery/terrain/Scenery.h"

COMPONENT(EnviromentElement, FIELD(_standartMaterial), FIELD(_radarMaterial), FIELD(_renderList))
COMPONENT(QEL_Terrain, BASE(EnviromentElement))
COMPONENT(SceneryElement, BASE(EnviromentElement))

void EnviromentElement::OnCreated() {
    if (_standartMaterial || _renderList.empty()) return;
    if (_renderList.front())
        _standartMaterial = _renderList.front()->Material();
    else
        Log::Error("mat is null: {}", Owner().Name());
}

void EnviromentElement::SetSensorMode(bool on) {
    _sensorMode = on;
    for (const Ref<engine::Renderer>& renderer : _renderList)
        if (renderer) renderer->SetMaterial(on ? _radarMaterial : _standartMaterial);
}

// Replaces whatever list the level set; an empty entry, if no Scenery is found, is skipped when
// materials are switched.
void SceneryElement::OnCreated() { _renderList = {Find<Scenery>()}; }

void SceneryElement::SetSensorMode(bool on) {
    EnviromentElement::SetSensorMode(on);
    // Inactive objects are included, so one activated during the sensor view stays hidden.
    Owner().Each<engine::MeshRenderer>(engine::Down, engine::AlsoInactive,
                                       [on](engine::MeshRenderer& strewn) { strewn.SetEnabled(!on); });
}
