// A league's badge on a column, with the trophies that it takes. ExponentialAlignment lines them up.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Image;
class Sprite;
class Text;
class UiTransform;
} // namespace engine

class LeagueBadge : public engine::Behaviour {
public:
    void Initialize(const Ref<engine::Sprite>& badgeSprite, int32_t leaguePoints, Colour leagueColor);
    void SetSizes(float iconSize, float columnHeight);
    void SetHighlight(bool value);
    int32_t LeaguePoints() const { return _leaguePoints; }

private:
    // Set in the template.
    Ref<engine::Object> _badgeContainer;
    Ref<engine::Image> _badgeIcon, _highlightIcon;
    Ref<engine::UiTransform> _columnTransform;
    Ref<engine::Text> _leagueValue;
    float _highlightRatio = 1.3f;

    int32_t _leaguePoints = 0;
};
