// Holds the design data that ships with the game, read once from assets/tables and assets/texts. The tables of the
// player's state may be replaced by newer ones from the game server; those of battles never are.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/Definitions.h"
#include "sharedlogic/tables/LocalizationDef.h"
#include "sharedlogic/tables/PseudoDefinitions.h"

class DefinitionsContainer : public engine::Behaviour {
public:
    const Ref<PseudoDefinitions>& Defs() const { return _pseudoDefinitions; } // of battles

    Ref<Definitions> SharedLogicDefs = New<Definitions>(); // of the player's state
    List<Ref<S::LocalizationDef>> _localizationDefContainer;

protected:
    void OnCreated() override;

private:
    Ref<PseudoDefinitions> _pseudoDefinitions = New<PseudoDefinitions>();
};
