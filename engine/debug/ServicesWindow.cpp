// Makes the next call of an outside service fail, and shows what the analytics services were told.
#include "engine/debug/DebugWindows.h"
#include "engine/platform/Seam.h"

#include <imgui/imgui.h>

namespace engine::servicesWindow {

static void Draw() {
    static char reason[64] = "UserCancelled";
    ImGui::InputText("Reason", reason, sizeof(reason));
    for (const String& service : Local::Services()) {
        if (ImGui::Button(service.CStr())) Local::Fail(service, reason);
        if (ImGui::GetItemRectMax().x < ImGui::GetWindowPos().x + ImGui::GetWindowWidth() - 130) ImGui::SameLine();
    }
    ImGui::NewLine();
    ImGui::TextDisabled("A press makes the service's next call fail");
    ImGui::Separator();
    for (const SentEvent& event : Local::Sent()) ImGui::TextWrapped("%s: %s", event.Service.CStr(), event.Name.CStr());
}

static const DebugWindows::BuiltIn window("Services", &Draw);

} // namespace engine::servicesWindow
