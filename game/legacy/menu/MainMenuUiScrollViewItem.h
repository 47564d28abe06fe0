// A row of the older menu's lists (MainMenuUiScrollViewBehaviour). It can be selected, blocked, and marked as in use.
#pragma once

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

class MainMenuUiScrollViewItem : public engine::Behaviour {
public:
    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool selected);
    bool IsBlocked() const { return isBlocked; }
    void SetIsBlocked(bool blocked);
    bool IsUsed() const { return isUsed; }
    void SetIsUsed(bool used);

    void UpdateUsedStatus() { _used->Owner().SetActive(isUsed); }
    virtual void UpdateImages();
    virtual void OnClick() {}
    virtual void OnSelected(); // throws: it is for the kinds of row that need it

protected:
    void OnCreated() override { _defaultColor = _background->Colour(); }

    Ref<engine::Image> _background, _used;
    Ref<engine::Image> _icon, _lock; // optional
    Ref<engine::Text> _text;

private:
    Colour _selectedColor{1, 1, 1, 1}, _defaultColor;
    bool isBlocked = false, isUsed = false, _isSelected = false;
};

class MainMenuUiCamouflageItem : public MainMenuUiScrollViewItem {};
