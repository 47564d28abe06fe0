// The leagues' own answer to what UiLeagueScreen asks of a game: plain league names, claims and scores by command. The
// game registers it too, but shows that screen nowhere.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/layouts/RewardRecords.h"

class ILeaguesConcreteGameInterface {
public:
    virtual ~ILeaguesConcreteGameInterface() = default;
    virtual String GetLeagueName(int32_t level) const = 0;
    virtual List<Ref<ChestsRewardDef>> ClaimRewards(const Ref<SeasonEndInfo>& season) = 0; // null when it pays nothing
};

class LeaguesExampleGameInterface : public engine::Behaviour, public ILeaguesConcreteGameInterface {
public:
    static void RegisterServices(Container& container);

    String GetLeagueName(int32_t level) const override;
    List<Ref<ChestsRewardDef>> ClaimRewards(const Ref<SeasonEndInfo>& season) override;

    void Score(int64_t score);
    void EndSeason() {} // only the server's clock ends one
};
