#include "game/legacy/conflict/DeployedPointsOfInterest.h"
#include "game/legacy/conflict/GlobalConflictApi.h"
#include "game/legacy/conflict/GlobalConflictExtensions.h"
#include "game/legacy/conflict/GlobalConflictValidators.h"

#include <gmock/gmock.h>

namespace conflictTest {

using namespace ServerShared::GlobalConflict;
using namespace ServerShared::Sources::GlobalConflict::GlobalConflictExtensions;

const TimeSpan Hour = TimeSpan::FromHours(1);

// Two bases, 1 and 4, with the nodes 2 and 3 between them. Red has taken 2.
Ref<GlobalConflictState> Sound() {
    auto state = New<GlobalConflictState>();
    state->Id = "strait";
    state->Teams = List<String>{"red", "blue"};
    state->MaxPointsOfInterestAtNode = state->MaxSameTypePointsOfInterestAtNode = state->GeneralsCount = 1;
    state->Map = New<MapState>({.TextureId = "sea"});
    state->Map->Nodes.Add(New<NodeState>(
        {.Id = 1, .BaseForTeam = "red", .PositionX = -1, .LinkedNodes = {2, 3}, .NodeStatus = NodeStatus::Base}));
    state->Map->Nodes.Add(New<NodeState>(
        {.Id = 2, .WinPoints = 5, .LinkedNodes = {1, 3, 4}, .NodeStatus = NodeStatus::Captured, .Owner = "red"}));
    state->Map->Nodes.Add(New<NodeState>({.Id = 3, .WinPoints = 5, .LinkedNodes = {1, 2, 4}}));
    state->Map->Nodes.Add(
        New<NodeState>({.Id = 4, .BaseForTeam = "blue", .LinkedNodes = {2, 3}, .NodeStatus = NodeStatus::Base}));
    state->Stages = {};
    for (StageType type : {StageType::Donation, StageType::Battle, StageType::Final})
        state->Stages.Add(New<StageDef>({.Id = type, .Period = Hour}));
    state->DonationBonusLevels.Add(New<DonationBonusLevels>({.Level = 1, .Team = true}));
    state->DonationBonuses.Add(New<DonationBonus>({.Team = true, .Level = 1}));
    state->PointsOfInterest.Add(New<PointOfInterest>({.Id = "mine",
                                                      .OwnerTeam = "red",
                                                      .BonusTime = Hour,
                                                      .DeployCooldown = Hour,
                                                      .GeneralLevel = 1,
                                                      .Bonuses = {New<PointOfInterestBonus>()}}));
    state->Quests.Add(
        New<NodeQuest>({.Id = "hunt", .ClientType = "kill", .ActiveTime = Hour, .DeployCooldown = Hour, .Weight = 1}));
    return state;
}

TEST(GlobalConflict, ATeamReachesTheNeighboursOfWhatItHolds) {
    auto state = Sound();
    auto reached = [&](const char* team, bool owned) {
        std::vector<int> ids;
        for (const auto& node : GetReachableNodes(*state, team, owned)) ids.push_back(node->Id);
        return ids;
    };
    EXPECT_THAT(reached("red", false), testing::ElementsAre(3, 3));
    EXPECT_THAT(reached("red", true), testing::ElementsAre(2, 3, 3));
    EXPECT_THAT(reached("blue", false), testing::ElementsAre(2, 3));
    EXPECT_THAT(reached("green", true), testing::IsEmpty());
    EXPECT_THROW(GetNode(*state, 9), Error);
    EXPECT_FALSE(GlobalConflictApi().BattleApi);
}

TEST(GlobalConflict, APointIsDeployableAgainWhenItStopsBeingDeployed) {
    Ref<PointOfInterest> mine = Sound()->PointsOfInterest[0];
    auto general = New<PlayerState>({.TeamId = "red", .GeneralLevel = 1});
    DeployedPointsOfInterest deployed;
    deployed.AddDeployed(mine, true);
    EXPECT_EQ(deployed.Count(), 0);
    EXPECT_TRUE(IsDeployable(*mine, general));
    EXPECT_FALSE(IsDeployable(*mine));
    EXPECT_FALSE(IsDeployable(*mine, New<PlayerState>({.TeamId = "blue", .GeneralLevel = 1})));

    mine->NodeId = 2;
    mine->NextDeploy = DateTime::UtcNow() + Hour;
    EXPECT_TRUE(IsDeployed(*mine));
    EXPECT_FALSE(IsDeployed(*mine, DateTime::UtcNow(), 3));
    EXPECT_FALSE(IsDeployable(*mine, general));
    EXPECT_FALSE(IsDeployed(*mine, mine->NextDeploy));
    EXPECT_TRUE(IsDeployable(*mine, general, mine->NextDeploy));
    deployed.AddDeployed(mine, true);
    EXPECT_TRUE(deployed.HasTeamPoi("mine", "red"));
    EXPECT_TRUE(deployed.GetTeamPois("blue").IsEmpty());
}

TEST(GlobalConflict, EachFaultOfADefinitionIsTold) {
    using State = GlobalConflictState;
    const std::pair<void (*)(State&), const char*> cases[] = {
        {[](State&) {}, ""},
        {[](State& s) { s.Id = ""; }, "Conflict ID not set"},
        {[](State& s) { s.Map->Nodes[2]->PositionX = 1.5f; }, "3 position (1.5,0) is out of the map."},
        {[](State& s) { s.Map->Nodes[3]->BaseForTeam = "Blue"; },
         "blue dont have base node (Node Status).|Node#4.BaseForTeam has invalid value 'Blue'."},
        {[](State& s) { s.Teams.Add("red"); },
         "ValidateBaseNodeForTeam validator failed with error The team red is listed twice\n"},
        {[](State& s) { s.DonationBonuses[0]->Team = false; },
         "Team donation level 1 dont has bonuses.|Personal donation bonus for level 1 defined by has no level "
         "definition."},
        {[](State& s) { s.Stages.RemoveAt(2); },
         "ValidateStages validator failed with error There is no stage Final\n"},
        {[](State& s) { s.GeneralsCount = 2; }, "PointOfInterest for general lvl 2 not defined. Remove generals or add "
                                                "PointOfInterest for each general level"},
        {[](State& s) { s.Stages[1]->Period = {}; }, "Battle stage period is invalid."},
        {[](State& s) { s.PointsOfInterest[0]->BonusTime = {}; }, "mine deploy time can't be 0"},
        {[](State& s) {
             s.Quests.Add(New<NodeQuest>(*s.Quests[0])), s.Quests[1]->QuestLevel = 2, s.Quests[1]->Weight = 0;
         },
         "Total weight of all quests t lvl 2 is 0.|Quest level 1 is missed in the sequence."},
    };
    for (const auto& [spoil, told] : cases) {
        auto state = Sound();
        spoil(*state);
        ValidatorMessageCollection messages;
        EXPECT_EQ(GlobalConflictValidatorDummy().IsValid(*state, messages), !*told);
        std::string all;
        for (const ValidatorMesage& message : messages) all += (all.empty() ? "" : "|") + message.Message.Std();
        EXPECT_EQ(all, told);
    }
}

} // namespace conflictTest
