// Puts the text of a key on a label, with a small picture before it if wanted, and follows the player's choice of
// language.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/ILocalization.h"

namespace Keldrath {

class LocalizeTextmeshProUGUI : public engine::Behaviour {
public:
    const String& Key() const { return _key; }
    void SetKey(const String& key);
    const String& Icon() const { return _prependSprite; } // index of an inline sprite; empty for none
    void SetIcon(const String& index);

protected:
    void OnCreated() override;
    void OnFieldsWritten() override { Refresh(); }

private:
    void Refresh();

    Service<ILocalization> _localizationData;
    Ref<engine::Text> _text; // else the one on the same object
    String _key = "";
    String _prependSprite = "";
    std::string _stringBuilder;
};

} // namespace Keldrath
