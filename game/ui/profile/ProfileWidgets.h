// The small parts of a profile that only show something: a league, the favourite boat and the favourite side.
#pragma once

#include "game/kit/widgets/SubmarineSprites.h"
#include "game/ui/leagues/UiLeaderboardNameItem.h"

class UIElementLeague : public engine::Behaviour {
public:
    void SetLeague(int32_t leagueLevel, const String& leagueType, int32_t leagueScore); // the type is its heading

private:
    Ref<engine::Text> _leagueTypeText, _leagueScoreText;
    Ref<UiLeaderboardNameItem> _leagueNameText; // which also draws the league's icon
};

class UIElementFavBoat : public engine::Behaviour {
public:
    void Initialize(const Ref<S::SubmarineDef>& def); // none: an empty card

private:
    Ref<engine::Image> _flagIcon, _submarineIcon, _frameImage, _overlayImage;
    Ref<engine::Text> _titleText;
    Service<SpritesDatabase> _spritesDatabase;
    Service<ILocalization> _localization;
};

class UIElementFactionFlag : public engine::Behaviour {
public:
    void SetupFaction(const String& factionName);
    void SetupFaction(SubmarineFaction faction);

private:
    Ref<engine::Image> _fractionImage, _flagImage, _overlayImage; // each optional
    List<SubmarineFactionSprites> _fractionIconSprites, _fractionFlagSprites;
};
