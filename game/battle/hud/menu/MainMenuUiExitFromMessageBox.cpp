/*
 * Turns the Escape key into a toggle of the exit question. SetExit keeps the flag and the message
 * box together, and the box answers through OnExitAccept or OnExitCancled. Cancelling clears the
 * flag, so the next press asks again.
 */
#include "game/battle/hud/menu/MainMenuUiExitFromMessageBox.h"

#include "base/Log.h"
#include "engine/core/Scenes.h"
#include "engine/input/Input.h"
#include "game/battle/hud/menu/MainMenuUiBehaviour.h"
#include "game/battle/hud/menu/MainMenuUiMessageBox.h"
#include "game/core/ApplicationQuit.h"
#include "game/services/texts/ILocalization.h"

COMPONENT(MainMenuUiExitFromMessageBox, FIELD(_behaviour), HANDLER(SetExit))

void MainMenuUiExitFromMessageBox::OnStarted() { _mainMenuUiBehaviour = engine::Scenes::Find<MainMenuUiBehaviour>(); }

void MainMenuUiExitFromMessageBox::OnFrame() {
    if (!engine::Input::KeyDown(engine::Key::Escape)) return;
    // With no menu in the scene, or no panel opened yet, the key belongs to this question. A
    // current panel that is not the main one keeps the key for itself.
    Ref<MainMenuUiPanel> panel = _mainMenuUiBehaviour ? _mainMenuUiBehaviour->GetCurrentPanel() : nullptr;
    if (!panel || panel->IsMainPanel()) SetExit(!isExit);
}

void MainMenuUiExitFromMessageBox::SetExit(bool asked) {
    isExit = asked;
    Log::Info("Call exit");
    Ref<MainMenuUiMessageBox> box = Find<MainMenuUiMessageBox>();
    if (!asked) return box->CloseAllMessageBoxes();
    box->ShowMessageBox(_localization->Get("EXIT"), _localization->Get("Do you want to exit?"),
                        MainMenuUiMessageBoxType::MessageChoose, Bound(this, [this] { OnExitAccept(); }),
                        Bound(this, [this] { OnExitCancled(); }), true);
}

void MainMenuUiExitFromMessageBox::OnExitAccept() {
    if (_behaviour == ExitFromMessageBoxType::APPLICATION_QUIT) return ApplicationQuit::Quit();
    // Calling an empty std::function would throw, so a missing action is logged and the question
    // has no further effect.
    if (!OnQuitAcceptCustomAction) return Log::Error("Cusrtom event is broke!");
    OnQuitAcceptCustomAction();
}
