// Hands the chat window's opening and closing, as clips or controls announce them, on to another object.
#pragma once

#include "engine/core/Behaviour.h"

class UIChatEventReciver : public engine::Behaviour {
public:
    Ref<engine::Object> Reciver; // has handlers of the same two names

    void OnChatHide() { Forward("OnChatHide"); }
    void OnChatShow() { Forward("OnChatShow"); }

private:
    void Forward(const char* handler) const;
};

// Marks an object as the chat's.
class QEL_UIChat : public engine::Behaviour {};
