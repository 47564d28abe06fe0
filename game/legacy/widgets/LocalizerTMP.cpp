/*
 * Looks up the key again at each change of language; without a label, service or key the text
 * stays as it is.
 */
#include "game/legacy/widgets/LocalizerTMP.h"

COMPONENT(LocalizerTMP, FIELD(_key), FIELD(_textField))

void LocalizerTMP::OnCreated() {
    if (!_textField) _textField = Find<engine::Text>();
    if (_localizationData) _localizationData->OnChangeLocale.Subscribe(this, &LocalizerTMP::OnChangeLocale);
    // The subscription reports later changes only, so the first text is written here.
    OnChangeLocale();
}

void LocalizerTMP::OnChangeLocale() {
    if (_textField && _localizationData && !_key.IsNullOrEmpty()) _textField->SetText(_localizationData->Get(_key));
}
