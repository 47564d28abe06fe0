/*
 * Gives the pop-up queue its own blurred background and empties the queue when the active scene
 * changes. The background is created on first use and then kept, while the blurred picture lasts
 * only for one run of pop-ups.
 */
#include "game/kit/framework/SubmarineNotificationGui.h"

#include "engine/core/Scenes.h"
#include "game/kit/framework/RuzivevedoCanvasGroupFader.h"

COMPONENT(SubmarineNotificationGui, BASE(NotificationGui), FIELD(_popUpBackground))

// The pop-ups' canvas outlives scenes, but they must not follow a party's member into a battle. What still matters
// afterwards is announced again by the next hangar.
void SubmarineNotificationGui::OnCreated() {
    engine::Scenes::OnActiveChanged.Subscribe(this, &SubmarineNotificationGui::CloseAll);
}

void SubmarineNotificationGui::CloseAll() {
    // The queue is emptied before its screens are destroyed, so code that runs meanwhile finds
    // nothing waiting.
    for (const Waiting& queue : std::exchange(_dict, {}))
        for (const Ref<engine::Object>& screen : queue.screens)
            if (screen) screen->Destroy();
    if (!_activeScreen) return;
    std::exchange(_activeScreen, nullptr)->Destroy();
    ShowBackground(false);
}

RuzivevedoCanvasGroupFader& SubmarineNotificationGui::Background() {
    if (!_popUpBackgroundInstance) {
        Ref<engine::Object> object = _popUpBackground ? _popUpBackground->Copy({.parent = &_gui->Canvas().Owner()})
                                                      : &_gui->PopUpBackgroundInstance()->Owner();
        // The search includes inactive objects, since a copied template may be switched off.
        _popUpBackgroundInstance = object->Find<RuzivevedoCanvasGroupFader>(engine::Own, engine::AlsoInactive);
    }
    return *_popUpBackgroundInstance;
}

void SubmarineNotificationGui::ShowBackground(bool shown) {
    RuzivevedoCanvasGroupFader& background = Background();
    background.SetActive(shown);
    background.Place().SetSiblingIndex(shown ? INT_MAX : 0);
    if (!shown) return;
    background.Capture(true);
    // Taken only if there is none yet, so a second pop-up blurs the same picture instead of one
    // showing the first pop-up.
    if (!_behind) _behind = engine::ScreenImage::Snapshot();
    for (engine::Object* part : {&background.Owner(), _activeScreen.Get()})
        for (const auto& blurred : part->All<engine::ScreenImage>(engine::Down, engine::AlsoInactive))
            blurred->SetSource(_behind);
}

void SubmarineNotificationGui::OnFrame() {
    // With no pop-up left the picture is dropped, and the next run takes a fresh one.
    if (!_activeScreen) _behind = nullptr;
}
