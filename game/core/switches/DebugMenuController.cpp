/*
 * Keeps the list of developers' tabs and draws them in one debug window. OnCreated registers the
 * drawing function, which holds `this`, so OnDestroyed has to remove it. Tabs whose component is
 * gone are dropped whenever the list is fetched through Tabs, as both adding and drawing do.
 */
#include "game/core/switches/DebugMenuController.h"

#include "engine/debug/DebugWindows.h"
#include "game/core/switches/GUIScaler.h"

#include <imgui/imgui.h>

namespace DebugMenu {

DebugMenuController& DebugMenuController::Instance() {
    if (!_instance) {
        _instance = engine::Object::Create("DebugMenuController")->Add<DebugMenuController>();
        _instance->Owner().KeepAcrossScenes();
    }
    return *_instance;
}

void DebugMenuController::OnCreated() {
    engine::DebugWindows::Add(WindowName, [this] { Draw(); });
}

void DebugMenuController::OnDestroyed() { engine::DebugWindows::Remove(WindowName); }

bool DebugMenuController::DebugMenuEnabled() const { return engine::DebugWindows::Shown(); }

const std::vector<DebugMenuController::Tab>& DebugMenuController::Tabs() {
    std::erase_if(_tabs, [](const Tab& tab) { return tab.OnGuiCallback.IsGone(); });
    return _tabs;
}

void DebugMenuController::AddMenuTab(const String& name, const Callback& callback) {
    // Tabs clears out dead entries first, so the name of a component that is gone can be taken
    // again.
    if (std::ranges::none_of(Tabs(), [&](const Tab& tab) { return tab.Name == name; }))
        _tabs.push_back({name, callback});
}

void DebugMenuController::RemoveMenuTab(const Callback& callback) {
    // Compares the callback, not the name, so each tab that draws the same thing goes.
    std::erase_if(_tabs, [&](const Tab& tab) { return tab.OnGuiCallback == callback; });
}

void DebugMenuController::Draw() {
    _failure = nullptr;
    GUIScaler::Begin();
    for (const Tab& tab : std::vector(Tabs())) { // a tab may add or remove others
        // ImGui does not show what follows "##" but counts it into the header's identity.
        if (!ImGui::CollapsingHeader(Format("{}##tab", tab.Name).Std().c_str(), ImGuiTreeNodeFlags_DefaultOpen))
            continue;
        try {
            tab.OnGuiCallback();
        } catch (const std::exception& error) {
            // The remaining tabs are still drawn; if several throw, the last one's text stays.
            _failure = Format("{}: {}", tab.Name, error.what());
            ImGui::TextColored({1, 0.4f, 0.4f, 1}, "%s", error.what());
        }
    }
    GUIScaler::End();
}

COMPONENT(DebugMenuController)

} // namespace DebugMenu
