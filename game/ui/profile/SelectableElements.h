// The cells of the profile's three pickers: a title, an avatar and a medal.
#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/ui/profile/LockerUtils.h"
#include "game/ui/profile/UISelectableElementsGrid.h"

// Shared base of the picker cells. It owns the button and the selected flag, while each kind of
// cell supplies its own drawing and its own answer to a tap. Field values arrive through the
// component declaration, so the cells are set up in OnCreated and SetupElement.
class UIElementSelectable : public engine::Behaviour, public ISelectableElement {
public:
    bool IsSelected() const override { return _isSelected; }

protected:
    // The subscription leads to the virtual OnClick, so each cell's own version runs. A cell that
    // overrides OnCreated must call this one.
    void OnCreated() override { _button->OnClick.Subscribe(this, &UIElementSelectable::OnClick); }
    virtual void OnClick() = 0;

    Ref<engine::Button> _button;
    Ref<engine::Object> _imageSelected;
    Service<ILocalization> _localization;
    Service<SpritesDatabase> _spritesDatabase;
    // Called with the cell itself and the state wanted for it. It is set by SetupElement and
    // called without a check, so that must run before the first tap.
    ClickAction _clickAction;
    bool _isSelected = false;
};

// A second tap takes it off; a locked one says what opens it.
class UIElementSelectableTitle : public UIElementSelectable {
public:
    // Valid only after SetupElement, as the definition is null until then. The same id is also the
    // key of the title's text.
    String DefId() const override { return _playerTitileDef->Id; }
    void SetupElement(ClickAction clickAction, const UISelectableDef& def) override;
    void Select(bool selected) override;

private:
    void OnClick() override;

    Ref<engine::Image> _imageUnSelected, _bgWide;
    Ref<engine::Object> _lock;
    Ref<engine::Text> _textTitleName;
    Service<LockerUtils> _lockerUtils;
    Ref<S::PlayerTitleDef> _playerTitileDef;
    // Decides in OnClick between choosing the title and explaining its lock.
    bool _isLocked = false;
};

// Can be chosen but not taken off: the player changes his avatar only by tapping another one.
class UIElementSelectableAvatar : public UIElementSelectable {
public:
    String DefId() const override { return _avatarDef->Id; }
    void SetupElement(ClickAction clickAction, const UISelectableDef& def) override;
    void Select(bool selected) override;

private:
    void OnClick() override;

    Ref<engine::Image> _imageIcon;
    Ref<engine::Text> _elementName;
    Ref<S::PlayerAvatarDef> _avatarDef;
};

// Also the entry "no medal". It tells a medal in this slot from one that is worn in another.
class UIElementSelectableMedal : public UIElementSelectable {
public:
    bool IsEmpty() const { return !_achievementDef; }
    // The empty string stands for "no medal", and the medal picker reads it as a request to clear
    // the slot.
    String DefId() const override { return IsEmpty() ? String("") : _achievementDef->Id; }
    void SetupElement(ClickAction clickAction, const UISelectableDef& def) override;
    void Select(bool selected) override;
    void SwitchOff() override;

private:
    void OnCreated() override;
    // Reports each tap as a selection, even on the medal already chosen; the picker's handler has
    // to cope with the repeat.
    void OnClick() override { _clickAction(*this, true); }
    void Redraw();

    Ref<engine::Image> _imageIcon;
    Ref<engine::Object> _imageIconEmpty, _imageSelectedOther_Back, _imageSelectedOther_Front;
    Ref<engine::Text> _medalName;
    Vec2 _unselectedTopBottomOffset{25, 40}, _selectedTopBottomOffset; // the icon's insets
    Ref<S::AchievementDef> _achievementDef;
    // True when the medal sits in the slot being edited. With _isSelected true and this false, it
    // is worn in another slot.
    bool _isCurrentElement = false;
};
