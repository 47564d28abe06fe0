// What the pickers of title, avatar and medal share: a container of elements, of which one is the current choice. The
// pop-up that holds the grid hears of each change and issues the command.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/Definitions.h"

#include <variant>

struct UISelectableDef {
    std::variant<std::monostate, Ref<S::PlayerTitleDef>, Ref<S::PlayerAvatarDef>, Ref<S::AchievementDef>>
        DefObject;           // none stands for "no medal"
    bool isSelected = false; // worn, in whichever slot
    bool isUnlocked = true, isInteractable = true;
    bool isCurrentElement = false; // worn in the place that is being edited
};

class ISelectableElement {
public:
    using ClickAction = std::function<void(ISelectableElement& element, bool desiredState)>;

    virtual String DefId() const = 0;
    virtual bool IsSelected() const = 0;
    virtual void SetupElement(ClickAction clickAction, const UISelectableDef& def) = 0;
    virtual void Select(bool selected) = 0;
    virtual void SwitchOff() {} // it was the current one, and has changed places with one that is worn elsewhere

protected:
    ~ISelectableElement() = default;
};

class UISelectableElementsGrid {
public:
    using OnDefSelected = std::function<void(const String& defId, bool selected, const String& previousDefId)>;

    // The selected elements gather behind the first `siblingsShift`.
    void SetupElements(const std::vector<UISelectableDef>& defs, OnDefSelected onDefSelected, int siblingsShift);

private:
    void OnElementClicked(ISelectableElement& clicked, bool desiredState);

    Ref<engine::Object> _contentTransform, _elementPrefab;
    ISelectableElement* _currentlySelectedElement = nullptr; // the elements end with the grid's pop-up
    OnDefSelected _onDefSelected;
};
