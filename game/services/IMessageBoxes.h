// How the services speak to the player before and beside all screens. The interface framework shows it.
#pragma once

#include "base/Ref.h"
#include "base/String.h"

struct ServiceMessage {
    String Caption = "";
    String Description = "";
    String ButtonALabel = ""; // none: no button, the box stays
    std::function<void()> ButtonAAction;
    bool AutoHide = true; // a press closes the box
};

class IMessageBoxes {
public:
    virtual ~IMessageBoxes() = default;
    // What it gives can be closed again.
    virtual Ref<Referable> Show(const ServiceMessage& message) = 0;
    virtual void Close(const Ref<Referable>& box) = 0;

    // One line above everything, until it is hidden.
    virtual void ShowStatus(const String& text) = 0;
    virtual void HideStatus() = 0;
};
