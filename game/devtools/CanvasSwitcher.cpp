/*
 * Hides the canvases on one call of Switch and shows the same ones again on the next.
 */
#include "game/devtools/CanvasSwitcher.h"

#include "engine/core/Scenes.h"

COMPONENT(CanvasSwitcher, HANDLER(Switch))

void CanvasSwitcher::OnCreated() { Place().Root().Owner().KeepAcrossScenes(); }

void CanvasSwitcher::Switch() {
    if (std::exchange(_isOn, !_isOn)) {
        std::vector<Ref<engine::Canvas>> canvases = engine::Scenes::All<engine::Canvas>();
        Log::Error("canvases: {}", canvases.size());
        for (const Ref<engine::Canvas>& canvas : canvases) {
            // Canvases with "Dbg" in their name stay visible and are not remembered.
            if (canvas->Owner().Name().Contains("Dbg")) continue;
            canvas->Owner().SetActive(false);
            _switched.push_back(canvas);
        }
        return;
    }
    // A canvas may have been destroyed since it was hidden, so each reference is tested.
    for (const Ref<engine::Canvas>& canvas : _switched)
        if (canvas) canvas->Owner().SetActive(true);
    _switched.clear();
}
