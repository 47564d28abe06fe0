// Switches objects off, once, when the battle turns out to be of one of the listed round types.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/TableEnums.h"

class ByGameModeObjectDisabler : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(DisableWhenKnown()); }

private:
    engine::Routine DisableWhenKnown();

    List<S::RoundType> _gameModes;
    List<Ref<engine::Object>> _disablingObjects;
};
