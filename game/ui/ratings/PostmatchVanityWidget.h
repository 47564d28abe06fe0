// A badge with the player's rating group and the time left in the season. When that is up, it looks into the inbox
// once.
#pragma once

#include "base/Container.h"
#include "game/ui/ratings/VanityState.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class PostmatchVanityWidget : public engine::Behaviour {
public:
    void UpdateMessage();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(); }

private:
    void VanityStateOnOnVanityLoaded(Ref<RatingGroup> group, DateTime end);
    engine::Routine RequestRatingGroupFromServer();
    engine::Routine UpdateEverySecond();

    // Set in the template.
    Ref<engine::Text> _place, _seasonTime;
    Ref<engine::Image> _playerRankImage;
    Ref<engine::Object> _badgeContainer;
    Ref<engine::Object> _blocker; // stands in while there is no rating; optional
    bool _dontAcceptDefaultRating = false;

    SeasonRating _rating;
    bool _positionRequested = false;
    Service<VanityState> _vanityState;
};
