// Shows the local player's name on the label beside it.
#pragma once

#include "engine/ui/widgets/Text.h"

class UiPlayerNameField : public engine::Behaviour {
protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<engine::Text> _playerNameField;
};
