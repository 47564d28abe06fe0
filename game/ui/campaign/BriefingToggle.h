// Lies on the check box "Skip briefings" of the campaign and of the convoy, and keeps its choice with the player.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Toggle.h"

class BriefingToggle : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnToggle(bool skip);
};
