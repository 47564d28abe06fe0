#include "game/kit/widgets/LocalizeTextmeshProUGUI.h"

#include "game/kit/widgets/StringCache.h"

namespace Keldrath {

COMPONENT(LocalizeTextmeshProUGUI, FIELD(_text), FIELD(_key), FIELD(_prependSprite))

void LocalizeTextmeshProUGUI::OnCreated() {
    if (!_text) _text = Find<engine::Text>();
    if (_localizationData) _localizationData->OnChangeLocale.Subscribe(this, &LocalizeTextmeshProUGUI::Refresh);
    Refresh();
}

void LocalizeTextmeshProUGUI::SetKey(const String& key) {
    _key = key;
    Refresh();
}

void LocalizeTextmeshProUGUI::SetIcon(const String& index) {
    _prependSprite = index;
    Refresh();
}

void LocalizeTextmeshProUGUI::Refresh() {
    if (!_text || _key.IsNullOrEmpty() || !_localizationData) return;
    _stringBuilder.clear();
    StringCache::ConcatLabel(_stringBuilder, _prependSprite, _localizationData->Get(_key));
    _text->SetText(_stringBuilder);
}

} // namespace Keldrath
