// The groups of the season's rating, such as "the best 5 %". Screens subscribe, then ask for the player's group. No
// server tells it yet, so the answer never comes and they show their empty form.
#pragma once

#include "base/DateTime.h"
#include "engine/core/Behaviour.h"
#include "engine/render/Sprite.h"

struct RatingGroup : Referable {
    float Rating = 0;
    int32_t PercentToDisplay = 0;
    Ref<engine::Sprite> Icon;
    Colour Color;
    int32_t Rarity = 0;
    bool Default = false; // of players without a rating
};

class VanityState : public engine::Behaviour {
public:
    Event<Ref<RatingGroup>, DateTime> OnVanityLoaded; // one of `RatingGroups`, and the season's end

    const List<Ref<RatingGroup>>& RatingGroups() const { return _ratingGroups; }
    void GetRatingGroup() {}
    static Ref<RatingGroup> GetRatingGroup(float /*normalizedPosition*/) { return New<RatingGroup>(); }
    Ref<RatingGroup> GetDefaultGroup() const; // throws when there is none

private:
    List<Ref<RatingGroup>> _ratingGroups; // set in "Singleton/VanityState"
};

// The player's standing as a screen last heard it, and its texts.
struct SeasonRating {
    Ref<RatingGroup> group;
    DateTime end;

    bool IsRated() const { return group && !group->Default; }
    TimeSpan Remaining() const; // with five seconds for the server to close the season
    String Report() const;
    String Timer() const;
};
