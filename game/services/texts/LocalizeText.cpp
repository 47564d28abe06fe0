/*
 * Puts the text of its key on the widget at creation, after a key change and when the locale
 * changes; while disabled it writes nothing.
 */
#include "game/services/texts/LocalizeText.h"

COMPONENT(LocalizeText, FIELD(_text), FIELD(_key))

void LocalizeText::OnCreated() {
    if (!_text) _text = Find<engine::Text>();
    if (_localizationData) _localizationData->OnChangeLocale.Subscribe(this, &LocalizeText::Refresh);
    Refresh();
}

void LocalizeText::SetKey(const String& key) {
    _key = key;
    Refresh();
}

void LocalizeText::Refresh() {
    if (_text && _localizationData && Enabled()) _text->SetText(_localizationData->Get(_key));
}
