// Clocks with the time scale, the frame rate, and what each pass drew.
#include "engine/core/Time.h"
#include "engine/debug/DebugWindows.h"
#include "engine/render/Draw.h"

#include <imgui/imgui.h>

namespace engine::frameWindow {

static void DrawClocks() {
    ImGui::Text("Game %.2f s   real %.2f s   scene %.2f s", static_cast<double>(Time::Game),
                static_cast<double>(Time::Real), static_cast<double>(Time::SinceSceneLoad));
    ImGui::Text("Frame %d   physics step %d", Time::FrameNumber, Time::StepCount);
    ImGui::SliderFloat("Time scale", &Time::Scale, 0, 4);
    if (ImGui::Button("Stop")) Time::Scale = 0;
    ImGui::SameLine();
    if (ImGui::Button("Slow")) Time::Scale = 0.1f;
    ImGui::SameLine();
    if (ImGui::Button("Normal")) Time::Scale = 1;
    ImGui::SliderInt("Target rate", &Time::TargetRate, -1, 120);
}

static void DrawFrameRate() {
    static float milliseconds[120];
    static int at = 0, known = 0;
    // A ring of the last 120 frames in which this function ran: `at` is the newest entry and the
    // one after it is the next to be overwritten.
    milliseconds[at = (at + 1) % 120] = Time::RealDelta * 1000;
    known = std::min(known + 1, 120);
    float sum = 0, longest = 0;
    for (float one : milliseconds) {
        sum += one;
        longest = std::max(longest, one);
    }
    // Entries not yet filled are zero and add nothing to the sum, and `known` leaves them out of
    // the count. 120 frames of 16 ms make 1920 ms, and 1000 * 120 / 1920 = 62.5. The lower bound
    // of 1 keeps the divisor from being zero.
    ImGui::Text("%.1f frames a second, longest %.1f ms", 1000.0 * known / std::max(static_cast<double>(sum), 1.0),
                static_cast<double>(longest));
    // Starting one past the newest entry makes the plot run from old to new.
    ImGui::PlotLines("##frames", milliseconds, 120, (at + 1) % 120, nullptr, 0, 50,
                     {ImGui::GetContentRegionAvail().x, 60});
    // EndTable may be called only if BeginTable returned true, hence the early return.
    if (!ImGui::BeginTable("Passes", 3, ImGuiTableFlags_RowBg)) return;
    ImGui::TableSetupColumn("Pass");
    ImGui::TableSetupColumn("Draws");
    ImGui::TableSetupColumn("Triangles");
    ImGui::TableHeadersRow();
    int draws = 0, triangles = 0;
    // TableNextColumn begins a new row after the third column, so each call fills one row.
    auto row = [](const char* name, int rowDraws, int rowTriangles) {
        ImGui::TableNextColumn();
        ImGui::TextUnformatted(name);
        ImGui::TableNextColumn();
        ImGui::Text("%d", rowDraws);
        ImGui::TableNextColumn();
        ImGui::Text("%d", rowTriangles);
    };
    for (const Draw::Figures& pass : Draw::LastFrame()) {
        row(pass.name.CStr(), pass.draws, pass.triangles);
        draws += pass.draws;
        triangles += pass.triangles;
    }
    row("All", draws, triangles);
    ImGui::EndTable();
}

static const DebugWindows::BuiltIn clocks("Clocks", &DrawClocks), frameRate("Frames", &DrawFrameRate);

} // namespace engine::frameWindow
