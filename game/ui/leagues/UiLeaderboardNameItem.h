// A league's title: its icon, and its name in its colour, with rank and score where the template has room for them.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/texts/ILocalization.h"

class LeaguesModule;

class UiLeaderboardNameItem : public engine::Behaviour {
public:
    void SetDataLeagueTitle(int32_t leagueLvl);
    void SetDataLeagueTitle(int32_t leagueLvl, int64_t score);

    static constexpr int32_t RanksInLeague = 5;
    static String RankKey(int32_t leagueLvl) { return Format("leagueLevel_{}", leagueLvl % RanksInLeague + 1); }
    static Ref<engine::Sprite> IconOf(int32_t leagueLvl); // none for a level that no league has

private:
    // Bronze to champion.
    List<Colour> _colorLeague = {{0.87f, 0.62f, 0.42f}, {0.79f, 0.84f, 0.85f}, {0.95f, 0.76f, 0.31f},
                                 {0.50f, 0.87f, 0.82f}, {0.50f, 0.71f, 0.94f}, {0.77f, 0.55f, 0.94f}};
    Ref<engine::Text> _name, _rank, _point; // each optional
    Ref<engine::Image> _icon;               // optional
    Service<ILocalization> _localization;
    Service<LeaguesModule> _api;
    Colour color;
    std::optional<int32_t> _shownLevel;
};
