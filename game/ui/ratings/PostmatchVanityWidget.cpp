#include "game/ui/ratings/PostmatchVanityWidget.h"

#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/ui/results/DedovododiRavizuDazudoveRozazuz.h"

COMPONENT(PostmatchVanityWidget, FIELD(_place), FIELD(_seasonTime), FIELD(_playerRankImage), FIELD(_badgeContainer),
          FIELD(_blocker), FIELD(_dontAcceptDefaultRating))

void PostmatchVanityWidget::OnCreated() {
    DedovododiRavizuDazudoveRozazuz::OnBadgeLoaded.Subscribe(this, &PostmatchVanityWidget::UpdateMessage);
    _vanityState->OnVanityLoaded.Subscribe(this, &PostmatchVanityWidget::VanityStateOnOnVanityLoaded);
}

void PostmatchVanityWidget::OnEnabled() {
    _positionRequested = false;
    _rating.end = {};
    _badgeContainer->SetActive(false);
    _vanityState->GetRatingGroup();
    StartRoutine(UpdateEverySecond());
}

void PostmatchVanityWidget::VanityStateOnOnVanityLoaded(Ref<RatingGroup> group, DateTime end) {
    _rating = {group, end};
    if (_dontAcceptDefaultRating && group->Default && IsOn()) StartRoutine(RequestRatingGroupFromServer());
}

engine::Routine PostmatchVanityWidget::RequestRatingGroupFromServer() {
    co_await engine::Seconds(3);
    _vanityState->GetRatingGroup();
}

engine::Routine PostmatchVanityWidget::UpdateEverySecond() {
    while (true) {
        co_await engine::Seconds(1);
        UpdateMessage();
    }
}

void PostmatchVanityWidget::UpdateMessage() {
    if (_rating.Remaining().Ticks < 0 && !std::exchange(_positionRequested, true))
        Service<DedovododiRavizuDazudoveRozazuz>()->CheckMessagesNow();
    if (_blocker) _blocker->SetActive(!_rating.IsRated());
    _badgeContainer->SetActive(_rating.IsRated());
    if (!_rating.IsRated()) return;
    _playerRankImage->SetSprite(_rating.group->Icon);
    _place->SetText(_rating.Report());
    _seasonTime->SetText(_rating.Timer());
}
