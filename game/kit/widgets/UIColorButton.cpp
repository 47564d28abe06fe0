/*
 * Moves a button through its states and redraws its label and background from a stored key, icon
 * and colour. State changes pass through SetState, which stores the state and then calls the
 * UpdateState hook. Label changes end in UpdateName, which builds the text anew from the key, so a
 * change of locale needs only that call. Whether the button is disabled is read from the engine
 * button's interactable flag, not from the stored state.
 */
#include "game/kit/widgets/UIColorButton.h"

#include "game/kit/widgets/StringCache.h"

namespace Keldrath {

using ButtonColorType = UIColorButton::ButtonColorType;

DATA(ButtonColorType, FIELD(colorName), FIELD(color1), FIELD(color2), FIELD(color3), FIELD(color4), FIELD(bg))
COMPONENT(UIColorButton, BASE(UiButton), FIELD(buttonColorType), FIELD(_color), FIELD(_button), FIELD(_content),
          FIELD(_iconIndex), FIELD(_name), FIELD(_keyLocalize), FIELD(_gradient), FIELD(_bg),
          EVENT(OnClickEvent, "clickEvent"), HANDLER(Enable), HANDLER(Disable))

void UIColorButton::OnCreated() {
    UiButton::OnCreated();
    if (_localizationData) _localizationData->OnChangeLocale.Subscribe(this, &UIColorButton::UpdateName);
    if (_keyLocalize) {
        _iconIndex = _keyLocalize->Icon();
        if (!_keyLocalize->Key().IsNullOrEmpty()) SetName(_keyLocalize->Key());
        // The component has handed over its key and icon, and from here on UpdateName writes the
        // label, so it is switched off.
        _keyLocalize->SetEnabled(false);
    }
    SetWidthText();
}

void UIColorButton::OnEnabled() {
    UpdateState();
    UpdateColor();
}

void UIColorButton::OnDisabled() {
    // A disabled button keeps its state while hidden, so it does not come back as Normal.
    if (!IsDisabled()) SetState(ButtonState::Normal);
}

void UIColorButton::SetState(ButtonState state) {
    _state = state;
    UpdateState();
}

void UIColorButton::SetColorButton(ButtonColor color) {
    _color = color;
    UpdateColor();
}

void UIColorButton::SetView(ButtonColor color, const String& name) {
    SetView(color);
    SetName(name);
}

bool UIColorButton::IsDisabled() const { return _button && !_button->Interactable(); }

void UIColorButton::Enable() {
    // The flag changes before SetState, so an UpdateState override that asks IsDisabled gets the
    // new answer.
    if (_button) _button->SetInteractable(true);
    SetState(ButtonState::Normal);
}

void UIColorButton::Disable() {
    if (_button) _button->SetInteractable(false);
    SetState(ButtonState::Disabled);
}

void UIColorButton::OnPointerEnter(engine::PointerEvent& event) {
    UiButton::OnPointerEnter(event);
    _isPointerInside = true;
}

void UIColorButton::OnPointerExit(engine::PointerEvent& event) {
    UiButton::OnPointerExit(event);
    _isPointerInside = false;
}

void UIColorButton::OnPointerDown(engine::PointerEvent& event) {
    UiButton::OnPointerDown(event);
    if (!IsDisabled() && !IsActive()) SetState(ButtonState::Pressed);
}

// Coloured buttons have no click sound: what they start has one.
void UIColorButton::OnPointerClick(engine::PointerEvent& event) {
    UiButton::OnPointerUp(event);
    if (IsDisabled() || IsActive()) return;
    // Active is set before the event goes out, so a handler that calls Enable leaves the button
    // Normal. Set afterwards, it would undo what the handler did. A pointer that has left the
    // button only ends the press.
    SetState(_isPointerInside ? ButtonState::Active : ButtonState::Normal);
    if (_isPointerInside) OnClickEvent();
}

void UIColorButton::SetName(const String& key) {
    _nameNotLocalized = key;
    UpdateName();
}

void UIColorButton::SetIcon(const String& index) {
    _iconIndex = index;
    UpdateName();
}

void UIColorButton::UpdateName() {
    // An icon given before there is a key is kept and appears with the first name.
    if (!_name || _nameNotLocalized.IsNull()) return;
    // The builder is shared through StringCache, so text from an earlier use has to go first.
    StringCache::builder.clear();
    StringCache::ConcatLabel(StringCache::builder, _iconIndex,
                             _localizationData ? _localizationData->Get(_nameNotLocalized) : _nameNotLocalized);
    _name->SetText(StringCache::builder);
}

void UIColorButton::SetWidthText() {
    if (!_name || !_content) return;
    // Only the offsets are copied, so the label covers the same rectangle as the content only if
    // both are anchored alike.
    _name->Place().SetUpperRightOffset(_content->UpperRightOffset());
    _name->Place().SetLowerLeftOffset(_content->LowerLeftOffset());
}

void UIColorButton::UpdateColor() {
    int look = buttonColorType.FindIndex([this](const ButtonColorType& type) { return type.colorName == _color; });
    // A colour without an entry leaves the present look in place. Without a background the
    // gradient is not touched either.
    if (look < 0 || !_bg) return;
    const ButtonColorType& type = buttonColorType[look];
    _bg->SetSprite(type.bg);
    if (_gradient) _gradient->SetColours(type.color1, type.color2, type.color3, type.color4);
}

} // namespace Keldrath
