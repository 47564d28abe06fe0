// Protects quick fingers: for a moment after a screen has come or gone, no press reaches what has only just appeared
// under it. The second tap on "Buy" then does not start the battle whose button lay behind. Whoever shows and closes
// screens tells it; keys are not held back.
#pragma once

namespace engine {

class Graphic;

class PressGuard {
public:
    static constexpr float Seconds = 0.5f; // so long desktops wait for the second click

    static void ScreenCame(); // its elements wait for their first press
    static void ScreenLeft(); // so does all that it has covered
    static void Appeared(const Graphic& element);
    static bool Lets(const Graphic& hit);
    static bool HasScreenJustCome(); // for screens that any press closes, wherever it lands
};

} // namespace engine
