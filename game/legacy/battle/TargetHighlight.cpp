/*
 * Fades a highlight material in and out over a set of renderers. The original materials are
 * remembered at the start, SetTarget switches between the two states, and a routine moves the
 * alpha. Going in, the highlight is put on before the fade; going out, the originals return only
 * after it.
 */
#include "game/legacy/battle/TargetHighlight.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"

void TargetHighlight::OnStarted() {
    for (const Ref<engine::Renderer>& renderer : _targetRenderers)
        _looks.push_back({renderer, renderer->SharedMaterial});
}

void TargetHighlight::SetTarget(bool isTarget) {
    if (isTarget == _isTarget) return;
    // Returns before the state changes, so the same request can succeed once the looks have been
    // gathered.
    if (_looks.empty()) return Log::Error("TargetHighlight hasn't been initialized yet");
    _isTarget = isTarget;
    // Two fades at once would both write the alpha, and an old fade-out could put the originals
    // back too early.
    _showHighlightRoutine.Stop();
    if (isTarget) SetHighlightMats();
    _showHighlightRoutine = StartRoutine(Fade(isTarget ? 1 : 0));
}

void TargetHighlight::SetHighlightMats() {
    for (Look& look : _looks) {
        // Each renderer gets its own copy, made on first use and kept, since each carries a
        // different texture.
        if (!look.highlight) look.highlight = _highlightMaterial->Copy();
        if (look.original) look.highlight->Set("_MainTex", look.original->Get<Ref<engine::Texture>>("_MainTex"));
        look.highlight->Set("_Alpha", 0.f);
        look.renderer->SetMaterial(look.highlight);
    }
}

void TargetHighlight::SetOriginalMats() {
    for (const Look& look : _looks)
        if (look.original)
            look.renderer->SetMaterial(look.original);
        else
            Log::Info("There is no original material for {}", look.renderer->Owner().Name());
}

engine::Routine TargetHighlight::Fade(float goal) {
    constexpr float Duration = 0.5f;
    for (float passed = 0; passed < Duration;) {
        passed += engine::Time::Delta;
        // For a goal of 0 the alpha runs from 1 down to 0: after 0.125 of the 0.5 seconds it is
        // 0.75.
        for (const Look& look : _looks) look.highlight->Set("_Alpha", engine::Lerp(1 - goal, goal, passed / Duration));
        co_await engine::NextFrame();
    }
    if (goal == 0) SetOriginalMats();
}

COMPONENT(TargetHighlight, FIELD(_highlightMaterial), FIELD(_targetRenderers), HANDLER(SetTarget))
