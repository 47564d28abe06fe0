#include "game/ui/ratings/RatingsScreen.h"

#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/framework/Gui.h"

COMPONENT(RatingBadge, FIELD(_raitingIcon), FIELD(_coloredBG), FIELD(_ratingText), FIELD(_highlight),
          FIELD(_highlightScale))
COMPONENT(RatingsScreen, FIELD(_topPosition), FIELD(_ratingBadgesContainer), FIELD(_ratingBadgePrefab), HANDLER(Close))

void RatingBadge::Initialize(const RatingGroup& group) {
    _raitingIcon->SetSprite(group.Icon);
    _ratingText->SetText(Format("{}%", group.PercentToDisplay));
    _ratingText->SetColour(group.Color);
    _coloredBG->SetColour(group.Color);
}

void RatingBadge::Highlight() {
    _highlight->SetActive(true);
    Place().SetLocalScale({_highlightScale, _highlightScale, 1});
    auto& label = engine::UiTransform::Of(*_ratingText);
    label.SetHeight(label.Height() * 2);
    _ratingText->SetColour({1, 1, 1, 1});
}

void RatingsScreen::OnEnabled() {
    CreateRatingBadges();
    _vanityState->OnVanityLoaded.Subscribe(this, &RatingsScreen::UpdateHighlight);
    _vanityState->GetRatingGroup();
}

void RatingsScreen::OnDisabled() {
    if (!Owner().IsActive()) _vanityState->OnVanityLoaded.Unsubscribe(this); // hidden, not destroyed
}

void RatingsScreen::Close() { Service<Gui>()->Close(*this); }

void RatingsScreen::CreateRatingBadges() {
    for (const auto& badge : std::exchange(_ratingBadges, {})) badge->Owner().Destroy();
    for (const Ref<RatingGroup>& group : _vanityState->RatingGroups()) {
        _ratingBadges.push_back(_ratingBadgePrefab->Copy({.parent = _ratingBadgesContainer})->Find<RatingBadge>());
        _ratingBadges.back()->Initialize(*group);
    }
}

void RatingsScreen::UpdateHighlight(Ref<RatingGroup> group, DateTime) {
    CreateRatingBadges(); // an earlier answer may have marked another
    _ratingBadges.at(_vanityState->RatingGroups().IndexOf(group))->Highlight();
    _topPosition->SetText(Format("{}%", group->PercentToDisplay));
}
