#include "game/kit/framework/GenericMessageBoxView.h"

namespace TavrinLib::UI {

void GenericMessageBoxView::SetDescription(const String& text) {
    _description->SetText(text);
    if (_tallestDescription > 0)
        _description->Place().SetHeight(std::min(_description->PreferredHeight(), _tallestDescription));
}

void GenericMessageBoxView::UpdateView() {
    Ref<engine::Sprite> shown;
    for (const Ref<engine::Sprite>& sprite : _sprites)
        if (sprite && sprite->Name() == _sprite) shown = sprite;
    if (_icon) {
        _icon->Owner().SetActive(!!shown);
        _icon->SetOverrideSprite(shown);
    }
    _buttonA->SetActive(!_buttonLabelA->GetText().IsNullOrEmpty());
    _buttonB->SetActive(!_buttonLabelB->GetText().IsNullOrEmpty());
    engine::Object& row = _buttonA->Place().Parent()->Owner();
    if (row.Name() == "Buttons")
        row.SetActive(_buttonA->IsActive() || _buttonB->IsActive()); // else a gap below the text
}

COMPONENT(GenericMessageBoxView, FIELD(_caption), FIELD(_description), FIELD(_buttonLabelA), FIELD(_buttonLabelB),
          FIELD(_icon), FIELD(_sprites), FIELD(_buttonA), FIELD(_buttonB), FIELD(_tallestDescription))

} // namespace TavrinLib::UI
