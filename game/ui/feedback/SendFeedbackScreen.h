// The form for a player who gave fewer than five stars: what is wrong, and an address for the answer.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Button;
class InputField;
} // namespace engine

class SendFeedbackScreen : public engine::Behaviour {
public:
    void Send();
    void NeverRate();
    void Close();

protected:
    void OnCreated() override;

private:
    void OnFeedbackChanged(const String& text);

    Ref<engine::InputField> _email, _feedback; // set in the template
    Ref<engine::Button> _sendButton;
};
