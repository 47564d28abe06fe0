// Fills the drop-down beside it with the game's languages, each under its own name, and switches to the chosen one.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class ILocalization;

class LanguageChoice : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    Service<ILocalization> _localization;
};
