/*
 * Drives the endless strip: when it scrolls on, cells are moved from the left end to the right;
 * scrolling back moves none.
 */
#include "game/kit/widgets/CarouselHorizontal.h"

COMPONENT(CarouselHorizontal, FIELD(scrollRect), FIELD(grid))

void CarouselHorizontal::Init(int elementsCount, const Ref<engine::Object>& prefab, Fill callback) {
    Begin(elementsCount, prefab, std::move(callback));
}

void CarouselHorizontal::OnScrolled() {
    if (!CanScroll()) return;
    if (_lastPosition.x - scrollRect->Position().x < 0) {
        float free = ViewLength() - BoundsOf(_listItems.size() - 1).x;
        // One event may uncover room for several cells: with a view of 500, a pitch of 100 and the
        // last cell starting at 250, 250 is free and two cells move.
        for (int i = free > Pitch() ? static_cast<int>(free / Pitch()) : 0; i > 0; i--) Recycle(true);
    }
    ShowBar();
    _lastPosition = scrollRect->Position();
}
