// Ends the game on the Escape or Android back key, in scenes that have nowhere to go back to.
#pragma once

#include "engine/ui/widgets/BackKey.h"

class QuitOnEscapeOrBack : public engine::Behaviour, public engine::IBackKey {
public:
    bool OnBackKey() override;
};
