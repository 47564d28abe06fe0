// Enlarges what the present debug window draws between `Begin` and `End` on screens of high density.
#pragma once

namespace DebugMenu {

class GUIScaler {
public:
    static constexpr float BASE_SCALE = 160; // dots per inch that need no scaling

    static float Scale();
    static void Initialize(float scale); // only the first call counts; below 1.1 nothing is scaled
    static void Initialize();            // by the screen
    static void Begin();
    static void End();
};

} // namespace DebugMenu
