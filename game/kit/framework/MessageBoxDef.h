// What a message box says and what its buttons do.
#pragma once

#include "base/String.h"

#include <functional>

namespace Keldrath {

struct MessageBoxDef {
    String Caption = "Caption";
    String Description = "Description"; // empty: no body
    String Icon = "";                   // a sprite that the template knows
    String ButtonALabel = "";           // empty: no button
    String ButtonBLabel = "";
    std::function<void()> ButtonAAction;
    std::function<void()> ButtonBAction;
    std::function<void()> TapAnywhereAction; // also on the back key, which otherwise declines
    String Prefab = "MessageBoxScreen";      // the screen's template
    bool AutoHide = true;                    // an answer closes the box
    bool OnlyByTap = false;                  // no key answers: there is no harmless answer
    bool ShowID = false;                     // the player's id and the version, for the support
};

// The reward for a mission of the bases.
struct MessageBoxBasesDef : MessageBoxDef {
    int Silver = 0;
    int Materials = 0;
    int BonusNum = 0;         // 0: no bonus
    String BonusName = "";    // key of a text
    String BonusImgName = ""; // a sprite
};

} // namespace Keldrath
