// Ends the game on the Escape or Android back key, in scenes that have nowhere to go back to.
#pragma once

#include "engine/core/Behaviour.h"

class QuitOnEscapeOrBack : public engine::Behaviour {
protected:
    void OnFrame() override;
};
