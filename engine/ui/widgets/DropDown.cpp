/*
 * Lets one option be chosen from a panel that moves to the root canvas while it is open. Open lays
 * a clear cover over that canvas, whose button and back key both lead to Close, then copies the
 * row for each option and places the panel on the cover. Choosing a row or disabling the control
 * also ends in Close, which removes the copies and puts the panel back.
 */
#include "engine/ui/widgets/DropDown.h"

#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/widgets/BackKey.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Toggle.h"

namespace engine {

void DropDown::SetOptions(List<String> options) {
    // Works on a copy, so that Add does not change the caller's list.
    _options = options.IsNull() ? List<String>() : options.Copy();
    SetValue(_value);
    // SetValue returns early when the index stays the same, though the text behind it may be new.
    Show();
}

void DropDown::Clear() { SetOptions({}); }

void DropDown::Add(const String& option) {
    _options.Add(option);
    Show();
}

void DropDown::SetValue(int value) {
    // Without options the upper bound is 0, so the value becomes 0 and never -1.
    value = std::clamp(value, 0, std::max(0, _options.Count() - 1));
    if (_value == value) return;
    _value = value;
    Show();
    OnChange(value);
}

void DropDown::Show() {
    if (_caption) _caption->SetText(_value >= 0 && _value < _options.Count() ? _options[_value] : String(""));
}

void DropDown::OnFieldsWritten() {
    Control::OnFieldsWritten();
    Show();
}

void DropDown::OnDisabled() {
    Control::OnDisabled();
    Close();
}

void DropDown::Open() {
    Ref<Canvas> canvas = Canvas::RootOf(Owner());
    if (IsOpen() || !Reacts() || !_list || !_row || !canvas || _options.IsEmpty()) return;
    _cover = Object::Create("DropDownCover", &canvas->Owner());
    UiTransform& cover = UiTransform::Of(*_cover);
    cover.Stretch();
    _cover->Add<Image>()->SetColour({0, 0, 0, 0});
    _cover->Add<Button>()->OnClick.Subscribe(this, &DropDown::Close);
    _cover->Add<BackKey>();

    _list->Owner().SetActive(true);
    MakeRows();
    PlaceList(cover);
}

void DropDown::MakeRows() {
    // The copies are made from a hidden row and shown once they are filled in.
    _row->Owner().SetActive(false);
    for (int i = 0; i < _options.Count(); i++) {
        Ref<Object> row = _row->Owner().Copy({.parent = _row->Owner().Parent()});
        if (Ref<engine::Text> text = row->Find<engine::Text>(Down, AlsoInactive)) text->SetText(_options[i]);
        if (Ref<Toggle> toggle = row->Find<Toggle>(Down, AlsoInactive)) {
            // Set before subscribing, or marking the present choice would already choose it and
            // close the list.
            toggle->SetOn(i == _value);
            toggle->OnChange.Subscribe(this, [this, i](bool) { Choose(i); });
        }
        row->SetActive(true);
        _rows.push_back(row);
    }
}

// As long as its rows, but no longer than made; below the control or, without room there, above it.
void DropDown::PlaceList(const UiTransform& screen) {
    _anchorMin = _list->AnchorMin();
    _anchorMax = _list->AnchorMax();
    _at = _list->AnchoredPosition();
    _sizeDelta = _list->SizeDelta();

    UiTransform& rows = UiTransform::Of(*_row->Owner().Parent());
    Layout::Rebuild(rows);
    Vec2 size = _list->Size();
    // What the panel adds around the rows' parent: a panel of 300 with 280 inside has a frame of
    // 20, so rows of 120 need 140.
    float frame = size.y - (rows.ParentRect() ? rows.ParentRect()->Height() : size.y);
    size.y = std::min(size.y, rows.Height() + frame);
    Rect control = UiTransform::Of(*this).BoundsIn(screen), room = screen.Rect();
    constexpr float gap = 8;
    bool below = control.y - gap - size.y >= room.y;
    Vec2 corner{control.x, below ? control.y - gap - size.y : control.y + control.height + gap};

    _list->SetParent(&const_cast<UiTransform&>(screen), KeepLocal);
    _list->SetAnchors({0, 0});
    _list->SetSize(size);
    // Anchored to the screen's lower left, the position is that of the pivot, hence the share of
    // the size added to the corner.
    _list->SetAnchoredPosition(corner - room.Min() + size * _list->Pivot());
}

void DropDown::Choose(int value) {
    // Closed first, so that those who hear OnChange find the list shut.
    Close();
    SetValue(value);
}

void DropDown::Close() {
    // The cover tells that the list is open; without it there is no saved placement to put back.
    if (!_cover) return;
    for (const Ref<Object>& row : _rows)
        if (row) row->Destroy();
    _rows.clear();
    if (_list) {
        _list->Owner().SetActive(false);
        _list->SetParent(&Place(), KeepLocal);
        _list->SetAnchors(_anchorMin, _anchorMax);
        _list->SetSizeDelta(_sizeDelta);
        _list->SetAnchoredPosition(_at);
    }
    // Comes last, since the list lay inside the cover until it was moved out above.
    _cover->Destroy();
    _cover = nullptr;
}

COMPONENT(DropDown, BASE(Control), FIELD(_options), FIELD(_value), FIELD(_caption), FIELD(_list), FIELD(_row),
          EVENT(OnChange, "change"), HANDLER(SetValue), HANDLER(Open), HANDLER(Close))

} // namespace engine
