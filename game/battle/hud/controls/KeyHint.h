// Marks a label that names a key, such as those of throttle and steering, or several with blanks between them: it
// speaks the player's language, and devices without keys do not show it. Controls with a Shortcut show their key
// through that.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "game/services/texts/ILocalization.h"

class KeyHint : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    void ShowCaption();

    Service<ILocalization> _localization;
    String _keys = "";
};
