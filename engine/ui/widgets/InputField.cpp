/*
 * Turns typed keys, composed text and presses into edits of `_editing`, then shows the result on
 * the label. An edit reaches `_editing` first; `Changed` copies it to `_text` and raises
 * `OnChange` if the text differs. While the field has focus, drawing waits for `OnLateFrame`, told
 * by `_toShow`; without focus `Changed` draws at once. Places are byte offsets, and those in a
 * password differ from those in its dots, so whatever passes between `_editing` and the label's
 * layout goes through `ToShown` or `FromShown`.
 */
#include "engine/ui/widgets/InputField.h"

#include "base/Utf8.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/text/Characters.h"
#include "engine/ui/widgets/CaretMarks.h"

namespace engine {
namespace {

constexpr std::string_view PasswordDot = "•";
constexpr float BlinkTime = 0.55f;
constexpr float DoublePress = 0.35f;

bool IsTypedDigit(char32_t c) { return c >= '0' && c <= '9'; }

} // namespace

// ---- the text

void InputField::SetText(const String& text) {
    if (_text == text) return;
    _editing.SetText(text);
    Changed();
}

void InputField::SetLimit(int limit) {
    _limit = limit;
    Prepare();
}

void InputField::SetKind(InputKind kind) {
    _kind = kind;
    Prepare();
}

// Only sets the rules; text already in `_editing` is not gone through again here.
void InputField::Prepare() {
    _editing.limit = std::max(0, _limit);
    _editing.hasLines = _kind == InputKind::lines;
    // Kinds without a filter need this, or a change from number to text would keep the digits'
    // filter.
    _editing.takes = nullptr;
    // The filter judges one character at a time and knows nothing of its place in the text.
    if (_kind == InputKind::number) _editing.takes = [](char32_t c) { return IsTypedDigit(c) || c == '-'; };
    if (_kind == InputKind::decimal)
        _editing.takes = [](char32_t c) { return IsTypedDigit(c) || c == '-' || c == '.'; };
    if (_kind == InputKind::email) _editing.takes = [](char32_t c) { return c > ' '; };
}

void InputField::Changed() {
    // The blink counts from here, so the caret stays visible while someone types or moves it.
    _lastEdit = Time::Real;
    _toShow = true;
    // Moves of the caret and the selection end here: they need a redraw but are no change of the
    // text.
    if (_text.View() == _editing.Text()) return;
    _text = _editing.Text();
    if (!_focused) Show();
    // Comes last, as a listener may set the text again or take the focus away.
    OnChange(_text);
}

void InputField::OnCreated() {
    OnFieldsWritten();
    if (!_label || _marks) return; // a copy of a live field has them
    // Shares the label's parent, so that the anchors and position `Show` copies from the label
    // mean the same place.
    _marks = Object::Create("Caret", _label->Owner().Parent())->Add<CaretMarks>();
    _marks->Place().SetSiblingIndex(_label->Place().SiblingIndex()); // behind the text
}

// The rules must stand before the text goes in. `_text` is then read back from `_editing`, and
// `OnChange` is not raised.
void InputField::OnFieldsWritten() {
    Control::OnFieldsWritten();
    Prepare();
    _editing.SetText(_text);
    _text = _editing.Text();
    Show();
}

// ---- focus

void InputField::Focus() {
    // Only asks for the selection; `_focused` is set in `OnSelect`.
    if (_focused || !Reacts()) return;
    Input::Select(&Owner());
}

void InputField::Leave() {
    // A field that has focus but is no longer the selected object cleans up directly. Without
    // focus `OnDeselect` returns at once, so calling this twice does no harm.
    if (_focused && Input::Selected() == Ref<Object>(&Owner()))
        Input::Select({});
    else
        OnDeselect();
}

void InputField::OnSelect() {
    if (_focused || !Reacts()) return;
    _focused = _toShow = true;
    _lastEdit = Time::Real;
    _editing.MoveTo(_editing.Text().size(), false);
    Input::StartTyping(*this, CaretOnScreen());
}

void InputField::OnDeselect() {
    if (!_focused) return;
    _focused = false;
    // Unfinished composition was never part of `_editing` and is dropped.
    Compose("", 0);
    // Moving the caret to where it is, without selecting, clears the selection.
    _editing.MoveTo(_editing.Caret(), false);
    Input::StopTyping(*this);
    Show();
}

void InputField::OnDisabled() {
    Control::OnDisabled();
    Leave();
}

// ---- keys

void InputField::OnFrame() {
    if (!_focused) return;
    if (!Reacts()) return Leave();
    for (const Typed& typed : Input::Typing()) {
        // Composed text is only displayed at the caret; it enters the text when it arrives as
        // `Typed::Text`.
        if (typed.kind == Typed::Composing) {
            Compose(typed.text, typed.cursor);
            continue;
        }
        if (typed.kind == Typed::Text) {
            Compose("", 0);
            _editing.Insert(typed.text);
        } else if (typed.key == Key::Escape || Submits(typed.key)) {
            // Escape leaves without a submit but keeps what was typed. Either way the rest of this
            // frame's typing is not handled.
            if (typed.key != Key::Escape) OnSubmit(_text);
            return Leave();
        } else if (typed.key == Key::Enter || typed.key == Key::NumpadEnter) {
            // Reached only by the kind with lines, since `Submits` catches Enter for the others.
            _editing.Insert("\n");
        } else if (typed.key == Key::Up || typed.key == Key::Down) {
            MoveLine(typed.key == Key::Up ? 1 : -1, typed.shift);
        } else if (typed.ctrl && _kind == InputKind::password && (typed.key == Key::C || typed.key == Key::X)) {
            continue;
        } else if (!_editing.Press(typed.key, typed.shift, typed.ctrl)) {
            continue;
        }
        Changed();
        if (!_focused) return; // a listener took the focus away
    }
}

// `cursor` counts characters, `_composingCaret` bytes: in "né" a cursor of 2 becomes 3, as é takes
// two bytes.
void InputField::Compose(const String& text, int cursor) {
    _composing = text;
    _composingCaret = 0;
    for (int i = 0; i < cursor; i++) _composingCaret = Characters::Next(text, _composingCaret);
    _toShow = true;
}

bool InputField::Submits(Key key) {
    return (key == Key::Enter || key == Key::NumpadEnter) && _kind != InputKind::lines;
}

void InputField::MoveLine(int by, bool selects) {
    if (!_label || _kind != InputKind::lines) return;
    const TextLayout& layout = _label->Placed();
    size_t line = 0;
    Vec2 at = layout.PointOf(ToShown(_editing.Caret()), &line);
    // Up on the first line goes to the start of the text, Down on the last to its end.
    if ((by > 0 && line == 0) || (by < 0 && line + 1 >= layout.Lines().size()))
        return _editing.MoveTo(by > 0 ? 0 : _editing.Text().size(), selects);
    float y = layout.Lines()[line - static_cast<size_t>(by)].y;
    _editing.MoveTo(FromShown(layout.ByteAt({at.x, y})), selects);
}

// ---- fingers

void InputField::OnPointerDown(PointerEvent& event) {
    if (!Reacts()) return;
    // `_lastPress` starts at -1, so a press right at the start is not taken for the second of two.
    bool twice = Time::Real - _lastPress < DoublePress;
    _lastPress = Time::Real;
    // Must come before the caret is placed, because gaining focus moves it to the end.
    Focus();
    if (twice && _kind != InputKind::password)
        _editing.SelectWord(PlaceAt(event.Position));
    else
        _editing.MoveTo(PlaceAt(event.Position), false);
    Changed();
}

void InputField::OnDrag(PointerEvent& event) {
    if (!_focused) return;
    _editing.MoveTo(PlaceAt(event.Position), true);
    Changed();
}

size_t InputField::PlaceAt(Vec2 screenPoint) const {
    if (!_label) return 0;
    UiTransform& place = _label->Place();
    // The layout measures from the corner of the label's rectangle, the local point does not,
    // hence the subtraction.
    return FromShown(_label->Placed().ByteAt(place.ToLocal(screenPoint) - place.Rect().Min()));
}

// ---- what is shown

String InputField::Shown() const {
    std::string text = _editing.Text();
    if (_kind == InputKind::password) {
        std::string dots;
        for (size_t at = 0; at < text.size(); at = Characters::Next(text, at)) dots += PasswordDot;
        text = dots;
    }
    return text.insert(ToShown(_editing.Caret()), _composing.View());
}

// A dot takes three bytes in UTF-8: the place after "né", byte 3, is two characters in and becomes
// 6.
size_t InputField::ToShown(size_t place) const {
    if (_kind != InputKind::password) return place;
    size_t count = 0;
    for (size_t at = 0; at < place; at = Characters::Next(_editing.Text(), at)) count++;
    return count * PasswordDot.size();
}

// The way back: 6 is two dots, so two characters, byte 3. A place inside a dot counts as after it.
size_t InputField::FromShown(size_t place) const {
    if (_kind != InputKind::password) return place;
    size_t at = 0;
    for (size_t shown = 0; shown < place; shown += PasswordDot.size()) at = Characters::Next(_editing.Text(), at);
    return at;
}

void InputField::Show() {
    _toShow = false;
    if (_placeholder) _placeholder->SetActive(_editing.Text().empty() && _composing.IsNullOrEmpty());
    if (!_label) return;
    // Otherwise typed tags could be read as markup instead of being shown.
    _label->SetMarkup(false);
    _label->SetText(Shown());
    if (!_marks) return;
    if (!_focused) return _marks->Show({});
    // Has to run before the label's position is copied to the marks, since it may move the label.
    KeepCaretInView();
    UiTransform &marked = _marks->Place(), &place = _label->Place();
    marked.SetPivot(place.Pivot());
    marked.SetAnchors(place.AnchorMin(), place.AnchorMax());
    marked.SetSizeDelta(place.SizeDelta());
    marked.SetAnchoredPosition(place.AnchoredPosition());

    const TextLayout& layout = _label->Placed();
    size_t caret = ToShown(_editing.Caret());
    CaretMarks::Marks marks;
    marks.selection = layout.RectsOf(ToShown(_editing.SelectionBegin()), ToShown(_editing.SelectionEnd()));
    if (!_composing.IsNullOrEmpty()) marks.composing = layout.RectsOf(caret, caret + _composing.Size());
    // Turns the boxes around the composed text into underlines.
    for (Rect& rect : marks.composing) rect.height = 2;
    size_t lineIndex = 0;
    Vec2 at = layout.PointOf(caret + _composingCaret, &lineIndex);
    float height = layout.Lines()[lineIndex].height, bottom = at.y - layout.Lines()[lineIndex].baseline;
    marks.caret = {at.x - 1, bottom + height * 0.08f, 2.5f, height * 0.84f};
    // Visible for the first 0.55 of every 1.1 seconds since the last edit.
    marks.caretVisible = std::fmod(Time::Real - _lastEdit, 2 * BlinkTime) < BlinkTime;
    _marks->Show(std::move(marks));
}

// Moves the label inside its parent, which clips it.
void InputField::KeepCaretInView() {
    UiTransform& place = _label->Place();
    const UiTransform* window = place.ParentRect();
    if (!window || _kind == InputKind::lines) return;
    float caret = _label->Placed().PointOf(ToShown(_editing.Caret()) + _composing.Size()).x;
    float room = window->Width() - 4, shift = place.AnchoredPosition().x, text = _label->PreferredWidth();
    if (text <= room)
        shift = 0;
    else
        shift = std::clamp(shift, std::max(-caret, room - text), std::min(room - caret, 0.f));
    place.SetAnchoredPosition({shift, place.AnchoredPosition().y});
}

// Gives the bounds of the whole field, from two of its corners.
Rect InputField::CaretOnScreen() const {
    std::array<Vec3, 4> corners = UiTransform::Of(*this).WorldCorners();
    return Rect::Between(corners[0].XY(), corners[2].XY());
}

void InputField::OnLateFrame() {
    if (!_focused) return;
    float since = Time::Real - _lastEdit;
    // True in the frame that enters another blink interval: at 0.56 seconds after a step of 0.02
    // the count goes from 0 to 1. Other frames need no redraw.
    bool blinks = std::floor(since / BlinkTime) != std::floor((since - Time::RealDelta) / BlinkTime);
    if (_toShow || blinks) Show();
}

COMPONENT(InputField, BASE(Control), FIELD(_text), FIELD(_limit), FIELD(_kind), FIELD(_label), FIELD(_placeholder),
          FIELD(_marks), EVENT(OnChange, "change"), EVENT(OnSubmit, "submit"), HANDLER(SetText), HANDLER(Focus),
          HANDLER(Leave))

} // namespace engine
