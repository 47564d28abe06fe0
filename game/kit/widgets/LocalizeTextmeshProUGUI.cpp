/*
 * Joins the optional picture's markup and the localized text in the shared builder, then hands the
 * result to the text widget. A new icon takes the same path through `Refresh`.
 */
#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"

#include "game/kit/widgets/StringCache.h"

namespace Keldrath {

COMPONENT(LocalizeTextmeshProUGUI, BASE(LocalizeText), FIELD(_prependSprite))

void LocalizeTextmeshProUGUI::SetIcon(const String& index) {
    _prependSprite = index;
    Refresh();
}

void LocalizeTextmeshProUGUI::Refresh() {
    // `SetIcon` has stored its index by now, so an icon set while the label is disabled is kept
    // for a later refresh.
    if (!_text || !_localizationData || !Enabled() || _key.IsNullOrEmpty()) return;
    // The builder is shared and `ConcatLabel` only appends, so what the last user left must go
    // first.
    StringCache::builder.clear();
    StringCache::ConcatLabel(StringCache::builder, _prependSprite, _localizationData->Get(_key));
    _text->SetText(StringCache::builder);
}

} // namespace Keldrath
