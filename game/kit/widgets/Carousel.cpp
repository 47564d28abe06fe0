/*
 * Drives the vertical list: it finds the scroll view and grid among its own objects, then moves at
 * most one cell per scroll event, to the end or the front by the direction of movement.
 */
#include "game/kit/widgets/Carousel.h"

COMPONENT(Carousel)

void Carousel::Init(int elementsCount, const Ref<engine::Object>& prefab, Fill callback) {
    // Comes before the look-up, because it unsubscribes from the scroll view held so far, which
    // the next line may replace.
    Clear();
    scrollRect = Find<engine::ScrollView>();
    grid = scrollRect->Content()->Find<engine::GridLayout>();
    Begin(elementsCount, prefab, std::move(callback));
}

void Carousel::OnScrolled() {
    if (!CanScroll()) return;
    float down = _lastPosition.y - scrollRect->Position().y;
    if (down > 0 && _positionIndex < numElements - 1) {
        if (BoundsOf(0).Max().y > Pitch()) Recycle(true);
    } else if (down < 0 && _positionIndex >= _minElements) {
        // The last cell's lower edge must be a full pitch below the view: with a view of 500 and a
        // pitch of 100, under -600.
        if (BoundsOf(_listItems.size() - 1).y < -ViewLength() - Pitch()) Recycle(false);
    }
    ShowBar();
    _lastPosition = scrollRect->Position();
}
