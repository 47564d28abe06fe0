/*
 * Capture sorts the active root objects into two lists, canvases and meshes, and the other
 * handlers then switch only what is in those lists. OffGo leaves a range of the mesh roots on,
 * ResetGo shows them all again, and SwitchCanvas flips all captured canvases together.
 */
#include "game/legacy/trials/GoSwitcher.h"

#include "engine/core/Scenes.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/canvas/Canvas.h"

COMPONENT(GoSwitcher, FIELD(_goSliderFrom), FIELD(_goSliderTo), HANDLER(Capture), HANDLER(OffGo), HANDLER(ResetGo),
          HANDLER(SwitchCanvas))

static void SwitchRoots(const std::vector<Ref<engine::Object>>& roots, bool active) {
    // A captured root may have been destroyed since, so each one is checked.
    for (const Ref<engine::Object>& root : roots)
        if (root) root->SetActive(active);
}

void GoSwitcher::Capture() {
    // What was switched off has to come back on before the lists are cleared: the loop below skips
    // inactive roots, so they would be lost to the switcher.
    SwitchRoots(_capturedGo, true);
    SwitchRoots(_switchedCanvas, true);
    _isOnGo = _isOnCanvas = true;
    _capturedGo.clear();
    _switchedCanvas.clear();
    Log::Error("comps: {}", engine::Scenes::All<engine::Transform>().size());
    for (const Ref<engine::Object>& root : engine::Scenes::Roots()) {
        if (!root->IsActive() || root->Name().Contains("Dbg") || root->Find<engine::Camera>(engine::Down)) continue;
        // A root with both a canvas and a mesh counts as a canvas.
        if (root->Find<engine::Canvas>(engine::Down))
            _switchedCanvas.push_back(root);
        else if (root->Find<engine::MeshHolder>(engine::Down))
            _capturedGo.push_back(root);
    }
}

void GoSwitcher::OffGo() {
    // The sliders pick a share of the index range. With 11 roots `last` is 10, so 0.2 and 0.5 keep
    // the roots 2 to 5. With no roots `last` is -1, but then the loop doesn't run.
    float last = static_cast<float>(_capturedGo.size()) - 1;
    float from = engine::Lerp(0, last, _goSliderFrom->Value()), to = engine::Lerp(0, last, _goSliderTo->Value());
    for (size_t i = 0; i < _capturedGo.size(); i++)
        if (_capturedGo[i]) _capturedGo[i]->SetActive(from <= static_cast<float>(i) && static_cast<float>(i) <= to);
}

void GoSwitcher::ResetGo() {
    Log::Error("SwitchGo | _switchedGo: {} | _isOnGo: {}", _capturedGo.size(), _isOnGo);
    SwitchRoots(_capturedGo, true);
}

void GoSwitcher::SwitchCanvas() {
    Log::Error("SwitchCanvas | _switchedCanvas: {}", _switchedCanvas.size());
    _isOnCanvas = !_isOnCanvas;
    SwitchRoots(_switchedCanvas, _isOnCanvas);
}
