// A field to type into. `label` shows the text, `placeholder` is visible while there is none. Put both into an object
// with a `Clip`: a text longer than the field moves along with its caret.
#pragma once

#include "engine/ui/widgets/Control.h"
#include "engine/ui/widgets/Text.h"
#include "engine/ui/widgets/TextEditing.h"

namespace engine {

class CaretMarks;

ENUM_HERE(InputKind, text,
          lines,    // Enter begins a new line
          number,   // digits with a sign
          decimal,  // and a point
          email,    // no blanks
          password) // shows dots and cannot be copied

class InputField : public Control,
                   public IPointerDown,
                   public IDragBegin,
                   public IDrag,
                   public ISelect,
                   public IDeselect {
public:
    Event<String> OnChange; // at every change, from code too
    Event<String> OnSubmit; // Enter

    const String& Text() const { return _text; }
    void SetText(const String& text);
    int Limit() const { return _limit; } // UTF-16 units; 0: none. Never cuts a character
    void SetLimit(int limit);
    InputKind Kind() const { return _kind; }
    void SetKind(InputKind kind);
    const Ref<engine::Text>& Label() const { return _label; }

    void Focus(); // keeps the text, with the caret at its end
    void Leave();
    bool HasFocus() const { return _focused; }
    const TextEditing& Editing() const { return _editing; }

protected:
    void OnCreated() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnFieldsWritten() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent&) override {}
    void OnDrag(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;

private:
    void Prepare(); // rules by kind and limit
    void Compose(const String& text, int cursor);
    bool Submits(Key key);
    void MoveLine(int by, bool selects);
    void Changed(); // takes over what was edited
    void Show();    // label, placeholder, caret
    void KeepCaretInView();
    String Shown() const; // dots for a password, with what is being composed
    size_t ToShown(size_t place) const;
    size_t FromShown(size_t place) const;
    size_t PlaceAt(Vec2 screenPoint) const;
    Rect CaretOnScreen() const;

    String _text = "";
    int _limit = 0;
    InputKind _kind = InputKind::text;
    Ref<engine::Text> _label;
    Ref<Object> _placeholder;

    TextEditing _editing;
    String _composing = "";
    size_t _composingCaret = 0; // in its bytes
    Ref<CaretMarks> _marks;     // made by itself
    bool _focused = false, _toShow = false;
    float _lastPress = -1, _lastEdit = 0;
};

} // namespace engine
