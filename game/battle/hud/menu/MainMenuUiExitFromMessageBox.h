// Asks "Do you want to exit?" in the message box beside it. The back key opens and closes the question, unless a panel
// of the older main menu wants that key.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class ILocalization;
class MainMenuUiBehaviour;

ENUM_HERE(ExitFromMessageBoxType, APPLICATION_QUIT, CUSTOM)

class MainMenuUiExitFromMessageBox : public engine::Behaviour {
public:
    std::function<void()> OnQuitAcceptCustomAction; // what `CUSTOM` does

    bool IsExit() const { return isExit; }
    void SetExit(bool asked);
    void OnExitAccept();
    void OnExitCancled() { isExit = false; }

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    ExitFromMessageBoxType _behaviour = ExitFromMessageBoxType::APPLICATION_QUIT;
    Ref<MainMenuUiBehaviour> _mainMenuUiBehaviour; // or none
    Service<ILocalization> _localization;
    bool isExit = false;
};
