// Sets the language two frames after a scene starts: the device's, or one that the template names. The game itself
// leaves that to `GameLocalizationData`, which also remembers the player's choice.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "game/services/texts/ILocalization.h"

class i2SetLangugage : public engine::Behaviour {
protected:
    void OnStarted() override { StartRoutine(SetLanguage()); }

private:
    engine::Routine SetLanguage();
    String LocaleOf(EngineSystemLanguage language); // null when there are no texts in it

    bool _autoSelectLanguage = true;
    EngineSystemLanguage StartLanguage = EngineSystemLanguage::English;
    Service<ILocalization> _localization;
};
