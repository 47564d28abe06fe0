// What a screen is for the screen manager: its kind, what it hears, and the manager's record of it.
#pragma once

#include "engine/core/Object.h"

namespace TavrinLib::UI {

// The kinds of screens, in the order in which they lie on top of one another.
class GuiScreenType {
public:
    static constexpr int Step = 100;
    static const GuiScreenType Background, Screen, InBattleScreen, Permanent, Overlay, Loading, Dialog, Achievement,
        ConnectionStatusOverlay, ServerMessageOverlay, Tooltip;

    constexpr GuiScreenType(int order, const char* name, bool allowDuplicates, bool stackable)
        : Order(order), Name(name), AllowDuplicates(allowDuplicates), Stackable(stackable) {}
    constexpr bool operator==(const GuiScreenType& other) const { return Order == other.Order; }
    constexpr auto operator<=>(const GuiScreenType& other) const { return Order <=> other.Order; }

    int Order;
    const char* Name;
    bool AllowDuplicates; // several visible instances of one screen
    bool Stackable;       // showing one is a step that the player can go back

    // Full screens replace one another.
    constexpr bool IsFullScreen() const;
};

inline constexpr GuiScreenType GuiScreenType::Background{100, "Background", true, false};
inline constexpr GuiScreenType GuiScreenType::Screen{200, "Screen", false, true};
inline constexpr GuiScreenType GuiScreenType::InBattleScreen{300, "InBattleScreen", true, false};
inline constexpr GuiScreenType GuiScreenType::Permanent{400, "Permanent", true, false};
inline constexpr GuiScreenType GuiScreenType::Overlay{500, "Overlay", false, false};
inline constexpr GuiScreenType GuiScreenType::Loading{600, "Loading", false, false};
inline constexpr GuiScreenType GuiScreenType::Dialog{700, "Dialog", true, false};
inline constexpr GuiScreenType GuiScreenType::Achievement{800, "Achievement", true, false};
inline constexpr GuiScreenType GuiScreenType::ConnectionStatusOverlay{900, "ConnectionStatusOverlay", true, false};
inline constexpr GuiScreenType GuiScreenType::ServerMessageOverlay{1000, "ServerMessageOverlay", true, false};
inline constexpr GuiScreenType GuiScreenType::Tooltip{1100, "Tooltip", false, false};

constexpr bool GuiScreenType::IsFullScreen() const { return *this == Screen || *this == InBattleScreen; }

enum class ScreenEvent : uint8_t { Show = 1, Hide, ShowPreload, HidePreload, Close };

// A screen that hears what happens to it.
class IScreen {
public:
    virtual void OnScreenEvent(ScreenEvent evt) = 0;

protected:
    ~IScreen() = default;
};

struct GuiScreenData : Referable {
    String Name; // of the template, and of the object
    GuiScreenType Type = GuiScreenType::Screen;
    const engine::Class* ScreenClass = nullptr;
    Ref<engine::Object> ScreenObject;
    Ref<engine::Component> Screen;
    int SerialNumber = 0; // counts up with every showing
};

} // namespace TavrinLib::UI

namespace UI::Sources {

// Takes over the back action while its screen is the newest one of the back stack.
class IBackButtonOverride {
public:
    virtual void OnBackButtonPressed() = 0;

protected:
    ~IBackButtonOverride() = default;
};

} // namespace UI::Sources

using namespace TavrinLib::UI; // everyone writes `Gui` and `ScreenEvent`
