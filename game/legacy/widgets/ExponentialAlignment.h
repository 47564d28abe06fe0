// Lines up the badges of all leagues so that the later ones grow, stand higher and further apart.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

#include <deque>

class ExponentialAlignment : public engine::Behaviour {
public:
    // `Badge` is LeagueBadge. Empties the queue.
    template <class Badge> void Initialize(std::deque<Ref<Badge>>& badges, const engine::UiTransform& container) {
        std::vector<BadgePlace> places = PlacesOf(static_cast<int>(badges.size()), container.Size());
        for (const BadgePlace& place : places) {
            Badge& badge = *badges.front();
            badge.SetSizes(place.icon, place.column);
            engine::UiTransform::Of(badge).SetAnchoredPosition({place.x, 0});
            badges.pop_front();
        }
    }

    struct BadgePlace {
        float x, icon, column;
    };
    std::vector<BadgePlace> PlacesOf(int count, Vec2 container) const;

private:
    float _badgeRatio = 0.7f;
    float _minScale = 0.5f, _minOffset = 0.8f, _minColumnScale = 0.2f;
};
