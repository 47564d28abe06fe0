/*
 * Copies the text's object at the start, hides the source and then carries its position and
 * wording over late in each frame. The copy is switched and destroyed along with this component.
 */
#include "game/legacy/widgets/TextClone.h"

#include "game/core/Tag.h"

namespace TavrinLib::UI {

COMPONENT(TextClone, FIELD(_text), FIELD(_textCanvas), FIELD(_textCanvasCustomTag))

void TextClone::OnStarted() {
    _clone = _text->Owner().Copy({.parent = _text->Owner().Parent()});
    // If this component sits on the text's own object, the copy has one too, which would go on to
    // make a copy of its own.
    if (Ref<TextClone> again = _clone->Find<TextClone>()) again->DestroyNow();
    if (!_textCanvas) _textCanvas = TagRegistry::GetObjectByTag<engine::UiTransform>(_textCanvasCustomTag);
    _textClone = _clone->Find<engine::Text>();
    _textClone->SetMaterial(nullptr);
    if (_textCanvas) _clone->Place().SetParent(_textCanvas);
    // Comes after the copying, or the clone's text would be disabled as well.
    _text->SetEnabled(false);
}

void TextClone::OnLateFrame() {
    if (!_textClone || !_text) return;
    _clone->Place().SetPosition(_text->Place().Position());
    _textClone->SetText(_text->GetText());
}

void TextClone::OnEnabled() {
    if (_clone) _clone->SetActive(true);
}

void TextClone::OnDisabled() {
    if (_clone) _clone->SetActive(false);
}

void TextClone::OnDestroyed() {
    if (_clone) _clone->Destroy();
}

} // namespace TavrinLib::UI
