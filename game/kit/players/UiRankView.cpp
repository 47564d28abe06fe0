/*
 * Fills a rank badge for a level. One call to `SetRank` writes the number, picks the icon by name
 * and, unless the simple form is asked for, also chooses the background and shifts the icon to
 * suit it. Each widget is checked first, so a template may leave it out.
 */
#include "game/kit/players/UiRankView.h"

namespace Keldrath {

COMPONENT(UiRankView, FIELD(_levelText), FIELD(_background), FIELD(_rankIcon), FIELD(_expBar), FIELD(_defaultSprite),
          FIELD(_triangleSprite))

// Levels whose sign has three corners; it needs more room above.
static bool IsTriangle(int level) {
    for (int triangle : {1, 2, 3, 7, 8, 9, 13, 14, 15, 31, 32, 33, 40, 41, 42})
        if (triangle == level) return true;
    return false;
}

void UiRankView::SetRank(int level, bool isPlayer, bool simple) {
    if (_levelText) _levelText->SetText(Format("{}", level));
    if (_rankIcon) _rankIcon->SetSprite(_spritesDatabase->GetSprite(Format("Rank{}", level)));
    if (_expBar) _expBar->SetActive(isPlayer);
    // A simple badge keeps the background and icon offset it had, so one that is reused still has
    // the shape of its earlier level.
    if (simple) return;
    if (_background) _background->SetSprite(IsTriangle(level) ? _triangleSprite : _defaultSprite);
    if (_rankIcon) _rankIcon->Place().SetUpperRightOffset({0, IsTriangle(level) ? -25.f : -35.f});
}

} // namespace Keldrath
