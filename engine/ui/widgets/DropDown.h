// Chooses one of several texts from a list that opens above everything else. `list` is the hidden panel that opens,
// `row` a hidden object in it that is copied for every option: with a Text, and a Toggle that marks the present choice.
#pragma once

#include "base/List.h"
#include "engine/ui/widgets/Control.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

class DropDown : public Control, public IPointerDown, public IPointerUp, public IPointerClick {
public:
    Event<int> OnChange; // from code too

    const List<String>& Options() const { return _options; }
    void SetOptions(List<String> options); // keeps the value if there are enough
    void Clear();
    void Add(const String& option);
    int Value() const { return _value; }
    void SetValue(int value); // clamped
    const Ref<engine::Text>& Caption() const { return _caption; }

    void Open();
    void Close();
    bool IsOpen() const { return !!_cover; }

protected:
    void OnPointerDown(PointerEvent&) override { ShowPressed(Reacts()); }
    void OnPointerUp(PointerEvent&) override { ShowPressed(false); }
    void OnPointerClick(PointerEvent&) override { Open(); }
    void OnCreated() override { Show(); }
    void OnDisabled() override;
    void OnFieldsWritten() override;

private:
    void Show();
    void MakeRows();
    void PlaceList(const UiTransform& screen);
    void Choose(int value);

    List<String> _options;
    int _value = 0;
    Ref<engine::Text> _caption;
    Ref<UiTransform> _list, _row;

    Ref<Object> _cover; // lies over the screen while the list is open: a press beside it closes
    std::vector<Ref<Object>> _rows;
    Vec2 _anchorMin, _anchorMax, _at, _sizeDelta; // of the closed list
};

} // namespace engine
