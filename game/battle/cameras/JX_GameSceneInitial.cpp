/*
 * Collects the tagged cameras once, at creation, and after that lights them one at a time. The
 * public calls choose an index and hand it to `SetObserverCamera`, which does the switching, and
 * `StopObserve` gives the picture back to the game camera. `_currentCamera` points into
 * `ObserverCams`, so that list must not change while a camera is chosen.
 */
#include "game/battle/cameras/JX_GameSceneInitial.h"

#include "engine/core/Tags.h"
#include "engine/maths/Random.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/render/Camera.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"

void JX_SceneObserverCamera::StartObserve() const { Cam->Owner().SetActive(true); }
void JX_SceneObserverCamera::StopObserve() const {
    // A tagged object without a camera still gets an entry, so the reference may be empty here.
    if (Cam) Cam->Owner().SetActive(false);
}

void JX_GameSceneInitial::OnCreated() {
    Instance = this;
    for (const Ref<engine::Object>& observer : engine::Tags::All("ObserverCamera"))
        ObserverCams.push_back({observer->Find<engine::Camera>()});
    SwitchObserversOff();
}

void JX_GameSceneInitial::StartRandomObserve(bool startUI) {
    if (startUI) UIPanelsBehaviour::Instance->OpenPanel("UIObserver");
    SetObserverCamera(engine::Random::Shared().Range(0, static_cast<int>(ObserverCams.size()) - 1));
}

void JX_GameSceneInitial::NextObserve() {
    // With three cameras the index goes 0, 1, 2 and then 0 again.
    SetObserverCamera(CurrentObserveIndex + 1 < std::ssize(ObserverCams) ? CurrentObserveIndex + 1 : 0);
}

void JX_GameSceneInitial::StopObserve() {
    SwitchObserversOff();
    // `CurrentObserveIndex` is kept, so a later `NextObserve` goes on from there.
    _currentCamera = nullptr;
    GameCamera->SetActive(true);
}

void JX_GameSceneInitial::SetObserverCamera(int index) {
    GameCamera->SetActive(false);
    if (ObserverCams.empty()) return Log::Error("No observer cameras!");
    const JX_SceneObserverCamera& chosen = ObserverCams.at(index);
    if (!chosen.Cam) return Log::Info("No observer Camera");
    SwitchObserversOff();
    chosen.StartObserve();
    _currentCamera = &chosen;
    if (Ref<engine::ClipPlayer> motion = chosen.Cam->Find<engine::ClipPlayer>()) motion->Play();
    CurrentObserveIndex = index;
}

void JX_GameSceneInitial::SwitchObserversOff() {
    for (const JX_SceneObserverCamera& observer : ObserverCams) observer.StopObserve();
}

COMPONENT(JX_GameSceneInitial, FIELD(GameCamera), HANDLER(NextObserve), HANDLER(StopObserve))
