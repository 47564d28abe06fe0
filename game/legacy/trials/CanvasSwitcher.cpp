/*
 * Hides canvases and remembers which, so that a second Switch shows the same ones again. Its root
 * object outlives scene changes, so remembered canvases may be gone by then.
 */
#include "game/legacy/trials/CanvasSwitcher.h"

#include "engine/core/Scenes.h"

COMPONENT(CanvasSwitcher, HANDLER(Switch), HANDLER(Off))

void CanvasSwitcher::OnCreated() { Place().Root().Owner().KeepAcrossScenes(); }

void CanvasSwitcher::Switch() {
    // The flag flips in either case; its old value decides between hiding and showing.
    if (std::exchange(_isOn, !_isOn)) return SwitchOff(engine::Scenes::All<engine::Canvas>());
    for (const Ref<engine::Canvas>& canvas : _switched)
        if (canvas) canvas->Owner().SetActive(true);
    _switched.clear();
}

void CanvasSwitcher::Off(Ref<engine::Object> object) { SwitchOff(object->All<engine::Canvas>(engine::Down)); }

void CanvasSwitcher::SwitchOff(const std::vector<Ref<engine::Canvas>>& canvases) {
    _switched.clear();
    // The count includes the "Dbg" canvases that are skipped below.
    Log::Error("canvases: {}", canvases.size());
    for (const Ref<engine::Canvas>& canvas : canvases) {
        if (canvas->Owner().Name().Contains("Dbg")) continue;
        canvas->Owner().SetActive(false);
        _switched.push_back(canvas);
    }
}
