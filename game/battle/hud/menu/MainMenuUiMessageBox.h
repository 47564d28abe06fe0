// A message box that belongs to its scene, with one window for each kind of message. The template is
// "menu/MessageBox". Screens of the screen manager use MessageBoxScreen instead.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Button;
class Image;
class Text;
} // namespace engine
class HealthbarRoot;
class MainMenuUiMessageBox;

ENUM_HERE(MainMenuUiMessageBoxType, Message, MessageChoose)

class MainMenuUiMessageBoxWindow : public engine::Behaviour {
public:
    using Action = std::function<void()>;

    MainMenuUiMessageBoxType MessageWindowType = MainMenuUiMessageBoxType::Message;
    Ref<engine::Text> HeaderText, MessageText;
    Action OnButtonMessageAction, OnButtonMessageCancle; // each runs once

    void SetupMessage(const String& header, const String& message, Action onButtonMessage, Action onButtonCancle,
                      bool showExitButton);
    void OnCallOkay() { Answer(OnButtonMessageAction); }
    void OnCallClose() { Answer(OnButtonMessageCancle); }
    void DisableMenu();

protected:
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Answer(Action& action);

    Ref<engine::Button> _exitButton; // optional
    Ref<MainMenuUiMessageBox> _messageBox;
    Ref<HealthbarRoot> _healbarRoot; // a battle's bars would shine through the window
};

class MainMenuUiMessageBox : public engine::Behaviour {
public:
    using Action = MainMenuUiMessageBoxWindow::Action;

    Ref<engine::Object> MessageBoxRoot;
    Ref<engine::Image> BackgroundImage;
    std::vector<Ref<MainMenuUiMessageBoxWindow>> MessageBoxesList;

    void ShowMessageBox(const String& header, const String& message, MainMenuUiMessageBoxType type,
                        Action onMessageClickOkay, Action onMessageClickCancle, bool showExitButton);
    void StateMessageBox(bool state);
    void CloseAllMessageBoxes();
    void CloseCurrentmessageBox() { CloseAllMessageBoxes(); }
    void OnMessageBoxClose() { StateMessageBox(false); }
    bool IsAnyBoxesShowed() const;
};
