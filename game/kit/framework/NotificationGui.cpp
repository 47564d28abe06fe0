/*
 * Lets pop-ups take turns on screen. Show makes a screen at once but leaves it inactive in the
 * queue of its class, and ShowNext takes it out and turns it on when _activeScreen is free.
 * Whoever is finished with a pop-up must call Close, since that frees the place and moves the
 * queues on.
 */
#include "game/kit/framework/NotificationGui.h"

#include "engine/sound/Sound.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/PressGuard.h"
#include "engine/ui/widgets/BackKey.h"

using namespace engine;

namespace TavrinLib::UI {

Ref<Object> NotificationGui::CreateScreen(const Class& screenClass) {
    String name(screenClass.Name());
    Ref<Object> prefab = Templates::Load("Screens/" + name);
    if (!prefab) {
        Log::Error("Cannot find screen {}", name);
        return nullptr;
    }
    Ref<Object> screen =
        prefab->Copy({.parent = &_gui->PopUpCanvas().Owner(), .before = [&](Object& made) { made.SetName(name); }});
    BackKey::EndAt(*screen);
    screen->SetActive(false); // only now, so that it has been created when its caller fills it
    return screen;
}

Ref<Object> NotificationGui::Show(const Class& screenClass) {
    Ref<Object> screen = CreateScreen(screenClass);
    if (!screen) return nullptr;
    // The entry of a class stays in _dict while its last screen is showing, although its deque is
    // empty by then, so later ones of that class join it ahead of the other classes.
    if (auto queue = QueueOf(screenClass); queue != _dict.end()) {
        queue->screens.push_back(screen);
        return screen;
    }
    _dict.push_back({&screenClass, {screen}});
    ShowNext(screenClass);
    return screen;
}

void NotificationGui::ShowNext(const Class& screenClass) {
    if (auto queue = QueueOf(screenClass); queue != _dict.end()) {
        auto& waiting = queue->screens;
        while (!waiting.empty() && !waiting.front()) waiting.pop_front(); // destroyed by somebody else
        if (!waiting.empty()) {
            if (_activeScreen) return;
            _activeScreen = waiting.front();
            waiting.pop_front();
            PressGuard::ScreenCame();
            _activeScreen->SetActive(true);
            Sound::Play("ui_open");
            _activeScreen->Place().SetSiblingIndex(INT_MAX);
            return ShowBackground(true);
        }
        _dict.erase(queue);
        ShowBackground(false);
    }
    // With A showing and B waiting in its own queue, closing A erases the empty entry of A and
    // comes here to show B.
    if (!_dict.empty()) ShowNext(*_dict.front().screenClass);
}

void NotificationGui::ShowBackground(bool shown) {
    if (!shown) return _gui->SortScreens(); // it goes, unless a dialog needs it
    const Ref<CanvasGroupFader>& background = _gui->PopUpBackgroundInstance();
    background->SetActive(true);
    background->Place().SetSiblingIndex(INT_MAX);
}

void NotificationGui::Close(const Ref<Object>& screen, const Class& screenClass) {
    // Must be cleared before ShowNext, which shows nothing while a screen is active.
    if (_activeScreen == screen) {
        _activeScreen = nullptr;
        PressGuard::ScreenLeft();
    }
    screen->Destroy();
    ShowNext(screenClass);
}

std::vector<Ref<Object>> NotificationGui::Queued(const Class& screenClass) const {
    auto queue = std::ranges::find(_dict, &screenClass, &Waiting::screenClass);
    if (queue == _dict.end()) return {};
    std::vector<Ref<Object>> all(queue->screens.begin(), queue->screens.end());
    // May be null or of another class; GetQueued leaves out what has no T.
    all.push_back(_activeScreen);
    return all;
}

COMPONENT(NotificationGui)

} // namespace TavrinLib::UI
