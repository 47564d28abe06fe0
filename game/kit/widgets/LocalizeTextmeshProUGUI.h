// A `LocalizeText` with a small picture before the text, if wanted. Without a key it leaves the text to somebody else.
#pragma once

#include "game/services/texts/LocalizeText.h"

namespace Keldrath {

class LocalizeTextmeshProUGUI : public LocalizeText {
public:
    const String& Icon() const { return _prependSprite; } // index of an inline sprite; empty for none
    void SetIcon(const String& index);

protected:
    void Refresh() override;

private:
    String _prependSprite = "";
};

} // namespace Keldrath
