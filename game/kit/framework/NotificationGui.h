// Shows pop-ups that must not pile up, such as rewards, announcements and requests for a rating: one at a time, on the
// screen manager's pop-up canvas. The rest of a class follows first, then other classes.
#pragma once

#include "game/kit/framework/Gui.h"

#include <deque>

namespace TavrinLib::UI {

class NotificationGui : public engine::Behaviour {
public:
    // Queues a new one, and shows it when there is no other. None when there is no such template.
    template <class T> Ref<T> Show() {
        Ref<engine::Object> screen = Show(engine::Class::Of<T>());
        return screen ? screen->Find<T>() : Ref<T>();
    }
    template <class T> void Close(const Ref<T>& screen) { Close(&screen->Owner(), engine::Class::Of<T>()); }
    bool IsShowing() const { return !!_activeScreen; }
    // Those that wait, then the one on screen.
    template <class T> std::vector<Ref<T>> GetQueued() const {
        std::vector<Ref<T>> found;
        for (const Ref<engine::Object>& screen : Queued(engine::Class::Of<T>()))
            if (Ref<T> one = screen ? screen->Find<T>() : Ref<T>()) found.push_back(one);
        return found;
    }
    // What dims the screens behind a pop-up. One that needs to show the scene hides it; the next brings it back.
    virtual void ShowBackground(bool shown);

protected:
    virtual void ShowNext(const engine::Class& screenClass);

    struct Waiting {
        const engine::Class* screenClass;
        std::deque<Ref<engine::Object>> screens;
    };
    std::vector<Waiting> _dict; // in order of arrival
    Service<Gui> _gui;
    Ref<engine::Object> _activeScreen;

private:
    Ref<engine::Object> Show(const engine::Class& screenClass);
    Ref<engine::Object> CreateScreen(const engine::Class& screenClass);
    void Close(const Ref<engine::Object>& screen, const engine::Class& screenClass);
    std::vector<Ref<engine::Object>> Queued(const engine::Class& screenClass) const;
    auto QueueOf(const engine::Class& screenClass) {
        return std::ranges::find(_dict, &screenClass, &Waiting::screenClass);
    }
};

} // namespace TavrinLib::UI
