/*
 * Fills a container with one reused element per definition and keeps at most one of them as the
 * current choice. Clicks come back through OnElementClicked, which moves that choice and reports
 * it to the owner's callback.
 */
#include "game/ui/profile/UISelectableElementsGrid.h"

#include "game/kit/widgets/ReusedChildren.h"

DATA(UISelectableElementsGrid, FIELD(_contentTransform), FIELD(_elementPrefab))

void UISelectableElementsGrid::SetupElements(const std::vector<UISelectableDef>& defs, OnDefSelected onDefSelected,
                                             int siblingsShift) {
    _onDefSelected = std::move(onDefSelected);
    _currentlySelectedElement = nullptr;
    auto objects = ReusedChildren(*_contentTransform, *_elementPrefab, defs.size());
    for (size_t i = 0; i < defs.size(); i++) {
        ISelectableElement& element = *objects[i]->Find<ISelectableElement>();
        element.SetupElement([this](ISelectableElement& clicked, bool state) { OnElementClicked(clicked, state); },
                             defs[i]);
        if (defs[i].isCurrentElement) _currentlySelectedElement = &element;
        // With a shift of 1, a selected element at index 3 moves to sibling 1, while indexes 0 and
        // 1 are left alone.
        if (static_cast<int>(i) > siblingsShift && element.IsSelected())
            objects[i]->Place().SetSiblingIndex(siblingsShift);
    }
}

void UISelectableElementsGrid::OnElementClicked(ISelectableElement& clicked, bool desiredState) {
    ISelectableElement* current = _currentlySelectedElement;
    // Read before Select overwrites it: a clicked element that was already selected is worn
    // elsewhere, so the former current one gets SwitchOff.
    bool wasSelected = clicked.IsSelected();
    clicked.Select(desiredState);
    if (desiredState && &clicked != current) {
        if (current) current->Select(false);
        if (current && wasSelected) current->SwitchOff();
        _currentlySelectedElement = &clicked;
        _onDefSelected(clicked.DefId(), true, current ? current->DefId() : String(""));
    } else if (!desiredState && &clicked == current) {
        _currentlySelectedElement = nullptr;
        _onDefSelected(clicked.DefId(), false, "");
    }
}
