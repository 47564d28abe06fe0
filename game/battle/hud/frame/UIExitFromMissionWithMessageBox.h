// The way out of a running battle: asks after the back key or the exit button, then goes back to the hangar.
#pragma once

#include "engine/ui/widgets/BackKey.h"
#include "game/battle/hud/HudParts.h"

class KeyHint;

class UIExitFromMissionWithMessageBox : public engine::Behaviour, public engine::IBackKey {
public:
    static inline Event<> OnLeavingTutorial; // the tutorial battle cleans up

    void ExitClick();
    void OnExitAccept() { LeaveBattle(); }
    static void LeaveBattle(); // without a question

protected:
    void OnStarted() override;
    void OnFrame() override;
    bool OnBackKey() override;
    void OnDestroyed() override;

private:
    Ref<KeyHint> _keyLabel; // names the back key
    Service<TavrinLib::UI::Gui> _gui;
    Service<ILocalization> _localization;
    Ref<engine::Component> _question; // while it is open
};
