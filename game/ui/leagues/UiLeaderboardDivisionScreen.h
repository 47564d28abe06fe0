// The player's division: its rows in the zones of those who go up, stay and go down, the rewards beside the places
// that they are for, and the time until the season ends.
#pragma once

#include "game/services/texts/LocalizeText.h"
#include "game/ui/leagues/UiLeaderboardRewardItem.h"
#include "game/ui/leagues/UiLeaderboardScreen.h"
#include "sharedlogic/tables/BattleDefs.h"

class SharedTime;

class UiLeaderboardDivisionScreen : public UiLeaderboardScreen {
public:
    struct Zones {
        int top, down; // rows
    };
    static Zones ZonesOf(int players, float upCoeff, float downCoeff);

    void SetTopInfo(int32_t leagueLvl, int64_t score, int32_t topAmount) override;
    TimeSpan GetTimeForEnd(DateTime now) const { return SeasonEnd - now; }

protected:
    void OnEnabled() override;
    void FillLeaderboard(const UiLeaderboardScreenData& data, const Profiles& profiles) override;
    void Clean() override;
    engine::Transform& ContainerOf(int index, int count) override;

private:
    void SetReward(const List<Ref<S::LeagueRewardDef>>& rewards, int players);
    float RowHeight() const { return engine::UiTransform::Of(*_itemPrefab).Height(); }
    void RestartCountdown();
    engine::Routine Countdown();

    Ref<engine::Transform> _TopItemContainer, _DownItemContainer, _rewardContainer;
    Ref<engine::UiTransform> _TopItemTransform, _AllItemTransform, _DownItemTransform;
    Ref<UiLeaderboardRewardItem> _rewardPrefab;
    Ref<engine::Text> _time;
    Ref<LocalizeText> _hint;                             // optional
    Ref<engine::Image> _topImage, _allImage, _downImage; // this league; each optional
    Ref<engine::Image> _nextImage, _previousImage;
    Colour _colorTimeWarning{1, 0.92f, 0.016f}, _colorTimeEnd{1, 0, 0};

    Service<SharedTime> _sharedTime;
    Service<LeaguesModule> _leaguesModule;
    Zones _zones{};
    engine::Running _countdown;
};
