/*
 * Shows one window at a time over a shared background. ShowMessageBox picks the window by type,
 * clears the box and hands the window its texts and callbacks. A button press runs its callback
 * through Answer and then closes the whole box. While a window is enabled it keeps the health bars
 * hidden, and it brings them back when disabled.
 */
#include "game/battle/hud/menu/MainMenuUiMessageBox.h"

#include "engine/core/Scenes.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/vessels/bars/HealthbarRoot.h"
#include "game/kit/widgets/UiTypewriteEffect.h"

COMPONENT(MainMenuUiMessageBoxWindow, FIELD(MessageWindowType), FIELD(HeaderText), FIELD(MessageText),
          FIELD(_exitButton), HANDLER(OnCallOkay), HANDLER(OnCallClose), HANDLER(DisableMenu))
COMPONENT(MainMenuUiMessageBox, FIELD(MessageBoxRoot), FIELD(BackgroundImage), FIELD(MessageBoxesList),
          HANDLER(OnMessageBoxClose), HANDLER(CloseCurrentmessageBox))

void MainMenuUiMessageBoxWindow::OnStarted() {
    _messageBox = engine::Scenes::Find<MainMenuUiMessageBox>();
    if (!_messageBox) throw NullError("message box controller is empty");
}

void MainMenuUiMessageBoxWindow::OnEnabled() {
    // The search repeats on each enabling until it succeeds. The result is kept so that OnDisabled
    // can switch the same object back on; with no bars in the scene both steps are skipped.
    if (!_healbarRoot) _healbarRoot = engine::Scenes::Find<HealthbarRoot>();
    if (_healbarRoot) _healbarRoot->Owner().SetActive(false);
}

void MainMenuUiMessageBoxWindow::OnDisabled() {
    if (_healbarRoot) _healbarRoot->Owner().SetActive(true);
}

void MainMenuUiMessageBoxWindow::SetupMessage(const String& header, const String& message, Action onButtonMessage,
                                              Action onButtonCancle, bool showExitButton) {
    HeaderText->SetText(header);
    MessageText->SetText(message);
    if (_exitButton) _exitButton->Owner().SetActive(showExitButton);
    // Callbacks of an earlier message that was never answered are replaced here and will not run.
    OnButtonMessageAction = std::move(onButtonMessage);
    OnButtonMessageCancle = std::move(onButtonCancle);
    // Started after the text is set, so the effect has the new message to work on.
    if (auto typewriter = MessageText->Find<UiTypewriteEffect>()) typewriter->StartEffect();
}

void MainMenuUiMessageBoxWindow::Answer(Action& action) {
    // The member is emptied before the call, so a second click finds nothing to run. The local
    // copy also keeps the function alive if the callback stores a new action in the window. An
    // empty action just closes the box.
    if (Action once = std::exchange(action, nullptr)) once();
    DisableMenu();
}

void MainMenuUiMessageBoxWindow::DisableMenu() { _messageBox->StateMessageBox(false); }

void MainMenuUiMessageBox::ShowMessageBox(const String& header, const String& message, MainMenuUiMessageBoxType type,
                                          Action onMessageClickOkay, Action onMessageClickCancle, bool showExitButton) {
    auto window = std::ranges::find(MessageBoxesList, type, [](const auto& one) { return one->MessageWindowType; });
    // Thrown before anything is switched, so a missing type leaves the box as it was.
    if (window == MessageBoxesList.end()) throw NullError(Format("Window isnt found! : {}", EnumText(type)).Std());
    StateMessageBox(true);
    // Hides the window of a previous message. It also turns the background image off, so the
    // background has to be enabled after this call.
    CloseAllMessageBoxes();
    BackgroundImage->Owner().SetActive(true);
    BackgroundImage->SetEnabled(true);
    (*window)->Owner().SetActive(true);
    (*window)->SetupMessage(header, message, std::move(onMessageClickOkay), std::move(onMessageClickCancle),
                            showExitButton);
}

void MainMenuUiMessageBox::StateMessageBox(bool state) {
    // The windows are switched off one by one as well as the root, so that activating the root
    // later does not bring an old message back.
    if (!state) CloseAllMessageBoxes();
    MessageBoxRoot->SetActive(state);
}

void MainMenuUiMessageBox::CloseAllMessageBoxes() {
    // The root stays active here; StateMessageBox is what hides it.
    BackgroundImage->SetEnabled(false);
    for (const auto& window : MessageBoxesList) window->Owner().SetActive(false);
}

bool MainMenuUiMessageBox::IsAnyBoxesShowed() const {
    return std::ranges::any_of(MessageBoxesList, [](const auto& window) { return window->Owner().IsActive(); });
}
