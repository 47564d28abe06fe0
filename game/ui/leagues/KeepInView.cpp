/*
 * Each late frame moves the label down by however much of its parent the list has scrolled past
 * its top edge.
 */
#include "game/ui/leagues/KeepInView.h"

COMPONENT(KeepInView)

void KeepInView::OnLateFrame() {
    engine::UiTransform& label = engine::UiTransform::Of(*this);
    Rect parent = label.ParentRect()->BoundsIn(_list->Viewport());
    float hidden = parent.Max().y - _list->ViewRect().Max().y;
    // Parent 300 high, label 40: 100 hidden moves it 100, 280 hidden stops at 260.
    float down = std::max(0.f, std::min(hidden, parent.height - label.Height()));
    label.SetAnchoredPosition({label.AnchoredPosition().x, -down});
}
