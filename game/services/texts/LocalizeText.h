// Shows the text of one key on the text widget beside it, and follows the player's choice of language. With
// enabled="false" it leaves that text to somebody else.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

class LocalizeText : public engine::Behaviour {
public:
    const String& Key() const { return _key; }
    void SetKey(const String& key);

protected:
    void OnCreated() override;
    void OnFieldsWritten() override { Refresh(); }
    virtual void Refresh();

    Service<ILocalization> _localizationData;
    Ref<engine::Text> _text; // set in the template, else the one on the same object
    String _key = "";
};
