/*
 * Edits a UTF-8 string through two byte offsets, caret and anchor, with the selection between them
 * in either order. Press works out the neighbouring character or word places first, then moves or
 * deletes; Ctrl with a letter goes on to PressCtrl. Typed and pasted text alike runs through
 * Insert, which filters it, replaces the selection and cuts it to the room left. Each edit brings
 * both offsets together, so neither is left pointing into removed text.
 */
#include "engine/ui/widgets/TextEditing.h"

#include "base/Utf8.h"
#include "engine/input/Clipboard.h"
#include "engine/text/Characters.h"

namespace engine {

std::string TextEditing::Allowed(std::string_view text) const {
    std::string out;
    while (!text.empty()) {
        char32_t character = utf8::Next(text);
        // Dropping it turns "\r\n" into a single line end, and so into a single blank in a field
        // without lines.
        if (character == '\r') continue;
        if (character == '\n' && !hasLines) character = ' ';
        bool control = (character < 0x20 && character != '\n') || character == 0x7F;
        if (!control && (!takes || takes(character))) utf8::Append(out, character);
    }
    return out;
}

void TextEditing::SetText(std::string_view text) {
    _text = limit > 0 ? Characters::Cut(text, static_cast<size_t>(limit)) : text;
    _caret = _anchor = _text.size();
}

void TextEditing::MoveTo(size_t place, bool selects) {
    // Never into the middle of a character.
    place = std::min(place, _text.size());
    // Stepping back from one byte further finds the start of the character that holds this place:
    // inside one that spans bytes 3 to 4, place 4 gives 3.
    _caret = place == _text.size() ? place : Characters::Previous(_text, place + 1);
    if (!selects) _anchor = _caret;
}

void TextEditing::SelectAll() {
    _anchor = 0;
    _caret = _text.size();
}

void TextEditing::SelectWord(size_t place) {
    _anchor = Characters::PreviousWord(_text, std::min(place + 1, _text.size()));
    _caret = Characters::NextWord(_text, _anchor);
    while (_caret > _anchor && _text[_caret - 1] == ' ') _caret--;
}

void TextEditing::Delete(size_t from, size_t to) {
    _text.erase(from, to - from);
    _caret = _anchor = from;
}

void TextEditing::Insert(std::string_view typed) {
    std::string text = Allowed(typed);
    if (text.empty()) return;
    // The selection goes first, so that the room it took counts as free below.
    Delete(SelectionBegin(), SelectionEnd());
    if (limit > 0) {
        // With a limit of 10 and 8 units used, 2 are free. The inner minimum keeps the unsigned
        // subtraction from wrapping when the text is already over the limit.
        size_t used = utf8::Utf16Units(_text),
               free = static_cast<size_t>(limit) - std::min(used, static_cast<size_t>(limit));
        text = Characters::Cut(text, free);
    }
    _text.insert(_caret, text);
    _caret = _anchor = _caret + text.size();
}

bool TextEditing::PressCtrl(Key key) {
    switch (key) {
    case Key::A: SelectAll(); return true;
    case Key::V: Insert(Clipboard::Text()); return true;
    case Key::C:
    case Key::X:
        // Still counts as handled, and leaves the clipboard as it was.
        if (!HasSelection()) return true;
        Clipboard::SetText(Selected());
        if (key == Key::X) Delete(SelectionBegin(), SelectionEnd());
        return true;
    default: return false;
    }
}

bool TextEditing::Press(Key key, bool shift, bool ctrl) {
    size_t before = ctrl ? Characters::PreviousWord(_text, _caret) : Characters::Previous(_text, _caret);
    size_t after = ctrl ? Characters::NextWord(_text, _caret) : Characters::Next(_text, _caret);
    switch (key) {
    case Key::Left: MoveTo(HasSelection() && !shift ? SelectionBegin() : before, shift); return true;
    case Key::Right: MoveTo(HasSelection() && !shift ? SelectionEnd() : after, shift); return true;
    case Key::Home: {
        // The search starts before the caret, so a line end right at it is not taken: in "ab\ncd",
        // caret 5 finds 2 and goes to 3, while caret 2 finds none and goes to 0. At caret 0 the
        // subtraction would wrap, hence the check.
        size_t line = ctrl || _caret == 0 ? std::string::npos : _text.rfind('\n', _caret - 1);
        MoveTo(line == std::string::npos ? 0 : line + 1, shift);
        return true;
    }
    // Without a further line end, find returns npos, which the minimum turns into the end of the
    // text.
    case Key::End: MoveTo(ctrl ? _text.size() : std::min(_text.find('\n', _caret), _text.size()), shift); return true;
    case Key::Backspace:
        if (HasSelection())
            Delete(SelectionBegin(), SelectionEnd());
        else
            Delete(before, _caret);
        return true;
    case Key::Delete:
        if (HasSelection())
            Delete(SelectionBegin(), SelectionEnd());
        else
            Delete(_caret, after);
        return true;
    default: return ctrl && PressCtrl(key);
    }
}

} // namespace engine
