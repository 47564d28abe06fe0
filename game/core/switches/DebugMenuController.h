// Named tabs that parts of the game register for developers. They are drawn with Dear ImGui in the debug window "Debug
// menu" (F1).
//
//     DebugMenuController::Instance().AddMenuTab("Network", {this, &Matchmaking::DrawTab});
#pragma once

#include "engine/core/Behaviour.h"

namespace DebugMenu {

class DebugMenuController : public engine::Behaviour {
public:
    // A function, or a method with its component. Equal ones draw the same thing.
    class Callback {
    public:
        Callback(void (*function)()) : _function(function) {}
        template <std::derived_from<engine::Component> T> Callback(T* target, void (T::*method)())
            : _target(target), _method(static_cast<void (engine::Component::*)()>(method)) {}
        bool operator==(const Callback&) const = default;
        bool IsGone() const { return !_function && !_target; }
        void operator()() const { _function ? _function() : ((*_target).*_method)(); }

    private:
        void (*_function)() = nullptr;
        Ref<engine::Component> _target;
        void (engine::Component::*_method)() = nullptr;
    };
    struct Tab {
        String Name;
        Callback OnGuiCallback;
    };

    static constexpr const char* WindowName = "Debug menu";

    static DebugMenuController& Instance(); // made on first use, kept across scenes

    bool DebugMenuEnabled() const;
    const std::vector<Tab>& Tabs();                                // a tab ends with its component
    void AddMenuTab(const String& name, const Callback& callback); // the first of a name stays
    void RemoveMenuTab(const Callback& callback);
    const String& Failure() const { return _failure; } // what a tab threw when they were last drawn, or null

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void Draw();

    static inline Ref<DebugMenuController> _instance;
    std::vector<Tab> _tabs;
    String _failure;
};

} // namespace DebugMenu

using DebugMenu::DebugMenuController;
