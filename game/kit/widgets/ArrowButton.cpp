/*
 * Steps through a list of entries and reports each choice. Arrows, jumps to either end and direct
 * selection all end in `SetCurrentContent`, which stores the entry and writes the label before it
 * raises the event, so a listener that asks for the selected content gets the new one.
 */
#include "game/kit/widgets/ArrowButton.h"

DATA(ArrowButtonContent, FIELD(Name), FIELD(DisplayName))
COMPONENT(ArrowButton, FIELD(_selectOnStart), FIELD(Content), FIELD(_leftButton), FIELD(_rightButton),
          FIELD(_contentNameText), EVENT(OnContenChanged, "change"), HANDLER(OnClickPrev), HANDLER(OnClickNext),
          HANDLER(SelectFirst), HANDLER(SelectLast))

void ArrowButton::OnStarted() {
    if (_selectOnStart) SelectFirst();
}

void ArrowButton::SetCurrentContent(const Ref<ArrowButtonContent>& content) {
    _currentContent = content;
    if (_contentNameText)
        _contentNameText->SetText(content->DisplayName.IsNullOrEmpty() ? content->Name : content->DisplayName);
    OnContenChanged(content);
}

void ArrowButton::Step(int by) {
    int count = Content.Count();
    if (count == 0) return;
    // Adding `count` keeps the sum from going below zero, as % keeps the sign: with 3 entries, a
    // step back from 0 gives (0 - 1 + 3) % 3 = 2, the last one.
    _currentContentIndex = (_currentContentIndex + by + count) % count;
    SetCurrentContent(Content[_currentContentIndex]);
}

void ArrowButton::SelectContent(const Ref<ArrowButtonContent>& content) {
    SetCurrentContent(content);
    // An entry from outside the list is shown all the same, but the index stays, so the next step
    // goes on from the old place.
    if (int index = Content.IndexOf(content); index >= 0) _currentContentIndex = index;
}

void ArrowButton::SelectFirst() {
    if (!Content.IsNullOrEmpty()) SelectContent(Content.First());
}

void ArrowButton::SelectLast() {
    if (!Content.IsNullOrEmpty()) SelectContent(Content.Last());
}
