// The older feedback form. Whatever the player does with it ends the older offer to rate the game; closing it is left
// to its template. Only the developers' window "Screens" opens it.
#pragma once

#include "engine/core/Behaviour.h"

class MainMenuUiMessageBox;
namespace engine {
class Button;
class InputField;
} // namespace engine

class UIFeedback : public engine::Behaviour {
public:
    void Send();
    void Dismis();
    void OnExitAccept();
    MainMenuUiMessageBox& MessageBox();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnValueChanged(const String& text);

    Ref<engine::InputField> _emailField, _messageField; // set in the template
    Ref<engine::Button> _dismisButton, _sendButton;
    Ref<MainMenuUiMessageBox> _messageBox; // else the scene's
};
