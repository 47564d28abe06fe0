// The text of a field while someone edits it: caret, selection, and what each key does. Works in whole characters, as
// people see them, and keeps to a limit in UTF-16 units. Knows nothing of the screen.
#pragma once

#include "base/String.h"
#include "engine/input/Keys.h"

#include <functional>

namespace engine {

class TextEditing {
public:
    int limit = 0;                       // UTF-16 units; 0: none
    bool hasLines = false;               // otherwise line ends become blanks
    std::function<bool(char32_t)> takes; // none: every character

    const std::string& Text() const { return _text; }
    void SetText(std::string_view text);    // the caret goes to its end
    size_t Caret() const { return _caret; } // bytes, as all places here
    size_t SelectionBegin() const { return std::min(_caret, _anchor); }
    size_t SelectionEnd() const { return std::max(_caret, _anchor); }
    bool HasSelection() const { return _caret != _anchor; }
    std::string Selected() const { return _text.substr(SelectionBegin(), SelectionEnd() - SelectionBegin()); }

    void MoveTo(size_t place, bool selects);
    void SelectAll();
    void SelectWord(size_t place);
    void Insert(std::string_view text); // over the selection, as much as fits
    // Moves, deletes, copies, cuts, pastes. False for keys that edit nothing.
    bool Press(Key key, bool shift, bool ctrl);

private:
    std::string Allowed(std::string_view text) const;
    void Delete(size_t from, size_t to);
    bool PressCtrl(Key key);

    std::string _text;
    size_t _caret = 0, _anchor = 0;
};

} // namespace engine
