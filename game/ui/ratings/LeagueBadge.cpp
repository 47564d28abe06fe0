#include "game/ui/ratings/LeagueBadge.h"

#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/services/texts/Grouped.h"

COMPONENT(LeagueBadge, FIELD(_badgeContainer), FIELD(_badgeIcon), FIELD(_highlightIcon), FIELD(_columnTransform),
          FIELD(_leagueValue), FIELD(_highlightRatio))

void LeagueBadge::Initialize(const Ref<engine::Sprite>& badgeSprite, int32_t leaguePoints, Colour leagueColor) {
    _leaguePoints = leaguePoints;
    _leagueValue->SetText(Grouped(leaguePoints));
    _leagueValue->SetColour(leagueColor);
    _badgeIcon->SetSprite(badgeSprite);
}

void LeagueBadge::SetSizes(float iconSize, float columnHeight) {
    engine::UiTransform::Of(*_highlightIcon).SetSize({columnHeight, columnHeight / _highlightRatio});
    engine::UiTransform::Of(*_badgeIcon).SetSize({iconSize, iconSize});
    _columnTransform->SetHeight(columnHeight);
    Vec3 place = _badgeContainer->Place().LocalPosition();
    _badgeContainer->Place().SetLocalPosition({place.x, columnHeight, place.z});
}

void LeagueBadge::SetHighlight(bool value) { _highlightIcon->SetEnabled(value); }
