// An entry of the developers' window "Screens" (F1), which opens what no control opens. The driver's step `open NAME`
// does the same. Add one in any source file:
//
//     static const DevScreen ratings("RatingsScreen", [] { Service<Gui>()->Show<RatingsScreen>(); });
#pragma once

#include <string_view>

class DevScreen {
public:
    DevScreen(const char* name, void (*open)());
    static void Open(std::string_view name); // throws for an unknown one
};
