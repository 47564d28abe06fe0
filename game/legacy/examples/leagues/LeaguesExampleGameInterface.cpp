/*
 * Answers the league screen's questions with fixed names and with shared logic commands. One
 * object is registered as a singleton and also answers for ILeaguesConcreteGameInterface, so the
 * screen needs to know the interface alone.
 */
#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"

#include "game/core/ContainerExtensions.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/PirateBoxResult.h"

COMPONENT(LeaguesExampleGameInterface)

void LeaguesExampleGameInterface::RegisterServices(Container& container) {
    RegisterEngineSingleton<LeaguesExampleGameInterface>(container, "", true);
    AnswerWith<ILeaguesConcreteGameInterface, LeaguesExampleGameInterface>(container);
}

String LeaguesExampleGameInterface::GetLeagueName(int32_t level) const {
    static constexpr const char* Names[] = {"Bronze league",   "Silver league",  "Gold league",
                                            "Platinum league", "Diamond league", "Champion league"};
    constexpr int LevelsPerLeague = 5;
    // Five levels share a name: level 7 gives 7 / 5 = 1, the silver league. Level 30 would give 6
    // and is held at 5, the champion league; a negative level ends at bronze.
    return Names[std::clamp<int>(level / LevelsPerLeague, 0, std::size(Names) - 1)];
}

List<Ref<ChestsRewardDef>> LeaguesExampleGameInterface::ClaimRewards(const Ref<SeasonEndInfo>& season) {
    Ref<PirateBoxResult> result = SharedLogicCommand::LeaguesModule::ClaimRewards(season);
    if (!result) return nullptr;
    List<Ref<ChestsRewardDef>> rewards;
    std::string ids;
    for (int index : result->RewardIndices) {
        // The indices point into PossibleRewards, so {2, 0} pays its third entry and then its
        // first.
        rewards.Add(result->PossibleRewards[index]);
        ids += rewards.Last()->Id.Std() + " ";
    }
    Log::Info("Season {} rewards {}", season->Season, ids);
    return rewards;
}

void LeaguesExampleGameInterface::Score(int64_t score) { SharedLogicCommand::LeaguesModule::ScoreSL(score); }
