// All groups of the season's rating as badges, with the player's own marked. Only the developers' window "Screens"
// opens it.
#pragma once

#include "base/Container.h"
#include "game/ui/ratings/VanityState.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class RatingBadge : public engine::Behaviour {
public:
    void Initialize(const RatingGroup& group);
    void Highlight();

private:
    // Set in the template.
    Ref<engine::Image> _raitingIcon, _coloredBG;
    Ref<engine::Text> _ratingText;
    Ref<engine::Object> _highlight;
    float _highlightScale = 1.2f;
};

class RatingsScreen : public engine::Behaviour {
public:
    void Close();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void CreateRatingBadges();
    void UpdateHighlight(Ref<RatingGroup> group, DateTime end);

    // Set in the template.
    Ref<engine::Text> _topPosition;
    Ref<engine::Object> _ratingBadgesContainer, _ratingBadgePrefab;

    std::vector<Ref<RatingBadge>> _ratingBadges; // in the order of the groups
    Service<VanityState> _vanityState;
};
