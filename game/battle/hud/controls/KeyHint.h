// Marks a label that names a key, such as those of throttle and steering, or several with blanks between them: it
// speaks the player's language, and is empty while fingers play. Controls with a Shortcut show their key through that.
#pragma once

#include "game/battle/hud/HudParts.h"
#include "game/services/texts/ILocalization.h"

class KeyHint : public engine::Behaviour {
public:
    void SetKeys(const String& keys);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowCaption();

    bool _always = false; // in a list of keys; set in the template
    Service<ILocalization> _localization;
    String _keys = "";
    bool _byFinger = false; // as the label was written
};
