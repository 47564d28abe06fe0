/*
 * Adds four sample tabs to the debug menu, each drawn by a method of this component.
 */
#include "game/legacy/trials/DebugMenuTest.h"

#include "game/core/switches/DebugMenuController.h"

#include <imgui/imgui.h>

void DebugMenuTest::OnStarted() {
    DebugMenuController& menu = DebugMenuController::Instance();
    menu.AddMenuTab("Menu Tab 1", {this, &DebugMenuTest::DrawTextField});
    menu.AddMenuTab("Menu Tab 2", {this, &DebugMenuTest::DrawError});
    menu.AddMenuTab("Menu Tab 3", {this, &DebugMenuTest::DrawPicture});
    menu.AddMenuTab("Menu Tab 4", {this, &DebugMenuTest::DrawList});
}

// ImGui doesn't show what follows "##", so the field has an id but no label.
void DebugMenuTest::DrawTextField() { ImGui::InputText("##text", _text1, sizeof(_text1)); }

void DebugMenuTest::DrawPicture() {
    if (!_texture) return;
    // The corners run from {0, 1} to {1, 0}, which flips the picture vertically against ImGui's
    // default.
    ImGui::Image(reinterpret_cast<ImTextureID>(uintptr_t{_texture->DeviceName()}), {100, 100}, {0, 1}, {1, 0});
}

void DebugMenuTest::DrawList() {
    for (int i = 0; i < 100; i++) ImGui::Text("%d", i);
}

COMPONENT(DebugMenuTest, FIELD(_texture))
