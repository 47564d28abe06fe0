// The log, newest lines last, from the moment on when the application started with debug windows.
#include "engine/core/Frame.h"
#include "engine/debug/DebugWindows.h"
#include "engine/platform/LogMessages.h"

#include <deque>
#include <imgui/imgui.h>

namespace engine::logWindow {

struct Line {
    LogKind kind;
    String text, stack;
};
constexpr size_t MostLines = 2000;
static std::deque<Line> lines;

static void Keep(const String& text, const String& stack, LogKind kind) {
    // Dropping the oldest line before adding one keeps the log at 2000 lines or fewer.
    if (lines.size() == MostLines) lines.pop_front();
    lines.push_back({kind, text, stack});
}

static void Draw() {
    static ImGuiTextFilter filter;
    static bool onlyProblems = false;
    filter.Draw("Filter", 200);
    ImGui::SameLine();
    ImGui::Checkbox("Problems", &onlyProblems);
    ImGui::SameLine();
    if (ImGui::Button("Clear")) lines.clear();
    ImGui::BeginChild("Lines");
    for (const Line& line : lines) {
        // The checkbox hides plain information only; warnings and the other kinds stay. The text
        // filter applies in both cases.
        if ((onlyProblems && line.kind == LogKind::Info) || !filter.PassFilter(line.text.CStr())) continue;
        ImVec4 colour = line.kind == LogKind::Info      ? ImVec4(0.8f, 0.85f, 0.9f, 1)
                        : line.kind == LogKind::Warning ? ImVec4(1, 0.8f, 0.3f, 1)
                                                        : ImVec4(1, 0.45f, 0.4f, 1);
        ImGui::PushStyleColor(ImGuiCol_Text, colour);
        ImGui::TextWrapped("%s", line.text.CStr());
        ImGui::PopStyleColor();
        // IsItemHovered asks about the item drawn last, so this has to stay right behind the text.
        if (!line.stack.IsNullOrEmpty() && ImGui::IsItemHovered()) ImGui::SetTooltip("%s", line.stack.CStr());
    }
    // Follows new lines only when the view is already at the bottom, so a reader who has scrolled
    // up is not pulled away.
    if (ImGui::GetScrollY() >= ImGui::GetScrollMaxY()) ImGui::SetScrollHereY(1);
    ImGui::EndChild();
}

static const DebugWindows::BuiltIn window("Log", &Draw);
static const AppPart part(
    "Log window",
    [] {
        // Where debug windows are not available nothing subscribes, so no lines are gathered.
        if (DebugWindows::Available()) Log::OnMessage.Subscribe(&Keep);
    },
    [] { lines.clear(); }, -25);

} // namespace engine::logWindow
