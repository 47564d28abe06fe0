// Puts the text of a key on a label in the present language. Subclasses override `OnChangeLocale` to write more than
// that.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

class LocalizerTMP : public engine::Behaviour {
protected:
    void OnCreated() override;
    virtual void OnChangeLocale();

    String _key = "";
    Service<ILocalization> _localizationData;
    Ref<engine::Text> _textField; // else the one on the same object
};
