// Asks a new player to accept the rules of the game. The start-up waits for the answer.
#pragma once

#include "engine/core/Behaviour.h"

class AgreementPopup : public engine::Behaviour {
public:
    Event<> OnAccepted;
    void Accept() { OnAccepted(); } // bound to the button in the template
};
