// Windows for developers, drawn with Dear ImGui above everything else. F1 shows and hides them, in debug builds and
// with
// `--dev`. A window's `draw` runs once a frame while it is open:
//
//     DebugWindows::Add("Quests", [this] { ImGui::Text("%d open", OpenCount()); });
#pragma once

#include "base/String.h"
#include "base/Vec.h"

namespace engine {

class DebugWindows {
public:
    static void Add(const String& name, std::function<void()> draw);
    static void Remove(const String& name);
    static void Line(Vec3 a, Vec3 b, Colour colour = {}); // in the world, in this frame; nothing while they are hidden

    static bool Available();
    static bool Shown();
    static void Show(bool shown);
    static void Open(const String& name, bool open = true);
    static std::vector<String> Names();
    static String FailureOf(const String& name); // why its last drawing ended early; null when it did not

    // For a window that is always there: static const DebugWindows::BuiltIn clocks("Clocks", &DrawClocks);
    struct BuiltIn {
        BuiltIn(const char* name, void (*draw)()) { Add(name, draw); }
    };
};

} // namespace engine
