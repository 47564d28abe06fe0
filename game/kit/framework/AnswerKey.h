// On the main button of a message box, before its Shortcut: Enter presses it, but not the Enter that sends a line of the
// chat or ends another text, and not before the box could be read.
#pragma once

#include "engine/core/Behaviour.h"

class AnswerKey : public engine::Behaviour {
public:
    void SetAllowed(bool allowed); // not where each answer costs something

protected:
    void OnEnabled() override { OnFrame(); }
    void OnFrame() override;

private:
    bool _isAllowed = true, _wasTyping = false;
};
