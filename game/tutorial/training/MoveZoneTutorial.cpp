/*
 * Shows or hides one training gate and notes when it has been passed. SetVisible drives the
 * trigger at once and the look either at once or through Fade, so a gate that is still fading in
 * can already be passed.
 */
#include "game/tutorial/training/MoveZoneTutorial.h"

#include "engine/core/Time.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"

COMPONENT(MoveZoneTutorial, FIELD(_visual), FIELD(_timeToTween))

void MoveZoneTutorial::OnCreated() {
    _collider = Find<engine::Collider>();
    auto renderers = _visual->All<engine::MeshRenderer>(engine::Down, engine::AlsoInactive);
    // Copied so that fading this gate leaves others with the same shared material alone.
    _material = renderers.at(0)->SharedMaterial->Copy();
    for (const auto& renderer : renderers) renderer->SetMaterial(_material);
}

void MoveZoneTutorial::Init(const Ref<engine::Object>& player) {
    _visual->SetLocalEuler({-90, 0, 0});
    _player = player;
}

void MoveZoneTutorial::SetVisible(bool visible, bool fade) {
    _collider->SetEnabled(visible);
    // Ends a fade still under way, which would otherwise go on writing the opacity against the new
    // one.
    StopRoutines();
    if (fade)
        StartRoutine(Fade(visible));
    else
        _visual->Owner().SetActive(visible);
}

engine::Routine MoveZoneTutorial::Fade(bool in) {
    static const engine::ShaderName _shaderOpacityProp("_Opacity");
    if (in) _visual->Owner().SetActive(true);
    for (float done = 0; done < 1; done += engine::Time::Delta / _timeToTween) {
        _material->Set(_shaderOpacityProp, in ? done : 1 - done);
        co_await engine::NextFrame();
    }
    // Full opacity also after fading out: the visual is switched off in the same step.
    _material->Set(_shaderOpacityProp, 1.f);
    if (!in) _visual->Owner().SetActive(false);
}

void MoveZoneTutorial::OnTriggerEnter(engine::Collider& other) {
    // Until Init has given a player, nothing counts.
    if (!_player || !other.Place().IsBelow(_player->Place())) return;
    _passed = true;
    _collider->SetEnabled(false);
}
