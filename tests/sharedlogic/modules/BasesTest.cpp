/*
 * Plays base commands against a test player and checks money, mission pools, travelling boats and
 * stored bases afterwards. The fixture gives each test a funded player who owns one base; the
 * tests send commands through the player, move time by changing its clock and read the outcome
 * from the modules. Many commands are repeated or carry wrong arguments, and a refusal then shows
 * as an unchanged balance or state. Order matters within a test: a pool is refreshed before a
 * mission is taken from it, and boats leave the hangar before they travel between bases.
 */
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "tests/sharedlogic/TestPlayer.h"

namespace {

class BasesTest : public testing::Test {
protected:
    BasesTest() {
        // The money goes straight into the module and has to be there before the base is bought
        // below.
        for (MoneyType type : {MoneyType::MoneyTypeIngame, MoneyType::MoneyTypeReal, MoneyType::MoneyTypeMaterials})
            money.Add(type, 100'000, "Test", "");
        player.Run(S::BasesModule_Init{});
        player.Run(S::BasesModule_BuyNewBase{"BaseName1", "Base1BuildSoft", "Base1BuildMats"});
    }
    // Returns a copy, so a test must call it again after a command to see the change.
    BaseInfo Base() const { return bases.GetBaseInfoById("BaseName1"); }
    int32_t Hard() const { return money.GetAmount(MoneyType::MoneyTypeReal); }

    // The player must stay declared before the references below, because members are built in this
    // order and both are taken from it.
    TestPlayer player;
    BasesModule& bases = player.Get<BasesModule>();
    MoneyModule& money = player.Get<MoneyModule>();
};

} // namespace

TEST_F(BasesTest, APoolHoldsFiveMissionsOfAllKinds) {
    player.Run(S::BasesModule_RefreshMissionPool{"BaseName1"});
    std::vector<int32_t> levels, hours;
    std::set<std::string> ids;
    for (const MissionInfo& mission : bases.GetMissionPoolById("BaseName1")) {
        levels.push_back(mission.MissionLevel);
        hours.push_back(mission.Duration);
        ids.insert(mission.Id.Std());
        EXPECT_TRUE(mission.BonusReward);
        // Adds up three conditions, so the sum is the number of lockers set: none on level 1,
        // exactly one above it.
        int lockers = !mission.WeightLocker.IsNull() + !mission.FractionLocker.IsNull() + !mission.TierLocker.IsNull();
        EXPECT_EQ(lockers, mission.MissionLevel == 1 ? 0 : 1);
    }
    // Only the hours are sorted. The levels are compared as they come, so the pool has to be
    // ordered by level.
    std::sort(hours.begin(), hours.end());
    EXPECT_EQ(levels, (std::vector<int32_t>{1, 1, 1, 2, 3}));
    EXPECT_EQ(hours, (std::vector<int32_t>{2, 2, 2, 4, 8}));
    EXPECT_EQ(ids.size(), 5u);

    // A second refresh after 23 hours must leave the pool's time stamp alone, since the pool is
    // still valid then.
    int64_t refreshed = Base().PoolRefreshTimestamp;
    player.now = player.now.AddHours(23);
    player.Run(S::BasesModule_RefreshMissionPool{"BaseName1"});
    EXPECT_EQ(Base().PoolRefreshTimestamp, refreshed);
}

TEST_F(BasesTest, AMissionPaysWhatWasOfferedOnceAndNotBeforeItsTime) {
    EXPECT_EQ(bases.CalculateMissionReward({.MissionLevel = 1, .Duration = 2, .Power = 1234}).first, 100 + 246);
    player.Run(S::BasesModule_RefreshMissionPool{"BaseName1"});
    ASSERT_TRUE(player.Run(S::BasesModule_AddMissionToAvailableFromPool{"BaseName1", 3}));
    MissionInfo offer = bases.GetActiveMissionList("BaseName1")[0];
    // Computed from the stored offer, whose duration and power alone decide the expected pay. The
    // command below carries quite different numbers, which must have no effect.
    int32_t pay = bases.CalculateMissionReward({.Duration = offer.Duration, .Power = offer.Power}).first;
    MissionInProgressInfo mission{
        .MissionId = offer.Id, .RuzivevedoOnMission = {}, .Duration = -8, .Power = 1 << 30}; // a client that cheats
    player.Run(S::BasesModule_StartMission{mission, Base()});
    // Starting the same mission twice must neither restart its time nor add a second one; the list
    // is empty after a single payment below.
    player.Run(S::BasesModule_StartMission{mission, Base()});
    int32_t soft = money.GetAmount(MoneyType::MoneyTypeIngame);
    auto finish = [&] { player.Run(S::BasesModule_FinishMission{mission, Base()}); };
    finish();
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft);
    // At exactly the offered number of hours the mission is still running, and one tick later it
    // pays. This fixes the comparison as strictly later than the end.
    player.now = player.now.AddHours(offer.Duration);
    finish();
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft);
    player.now = player.now.AddTicks(1);
    finish();
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft + pay);
    EXPECT_TRUE(bases.GetActiveMissionList("BaseName1").IsEmpty());
    // The mission has left the list, so finishing it again finds nothing to pay.
    finish();
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft + pay);
}

TEST_F(BasesTest, ABonusComesWithItsMissionAndOnlyOnce) {
    player.Run(S::BasesModule_RefreshMissionPool{"BaseName1"});
    player.Run(S::BasesModule_AddMissionToAvailableFromPool{"BaseName1", 3});
    // The offer is edited in a local copy of the base, and UpdateBaseInfo stores it. Without that
    // call the commands would work with the offer as it was drawn.
    BaseInfo base = Base();
    MissionInfo& offer = base.ActiveMissionInfos[0];
    offer.Power = 1; // so that any boat wins the bonus
    offer.BonusReward = bases.GetDefaultReward();
    bases.UpdateBaseInfo(base);
    MissionInProgressInfo mission{.MissionId = offer.Id,
                                  .RuzivevedoOnMission = {player.Get<RuzivevedoModule>().GetActiveSubmarine()}};
    player.Run(S::BasesModule_StartMission{mission, base});
    // One hour more than needed keeps this test clear of the exact end, which the test above
    // covers.
    player.now = player.now.AddHours(offer.Duration + 1);
    int32_t soft = money.GetAmount(MoneyType::MoneyTypeIngame),
            pay = bases.CalculateMissionReward({.Duration = offer.Duration, .Power = offer.Power}).first;
    EXPECT_TRUE(player.Run(S::BasesModule_FinishMission{mission, base}));
    // An assertion that stops the test, because the bonus is dereferenced in the next step.
    ASSERT_TRUE(bases.LatestBonus());
    // A single finish command must pay both the mission and the bonus, so the two are added before
    // the comparison.
    soft += pay + bases.LatestBonus()->Amount;
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft);
    player.Run(S::BasesModule_GiveBonusReward{"soft_com_1"}); // as older versions do next
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft);
}

TEST_F(BasesTest, RerollsReplaceOnlyWhatIsOffered) {
    player.Run(S::BasesModule_RefreshMissionPool{"BaseName1"});
    player.Run(S::BasesModule_AddMissionToAvailableFromPool{"BaseName1", 3});
    String offered = bases.GetActiveMissionList("BaseName1")[0].Id;
    // No offered mission has this id, so nothing may be replaced and the reroll must not be
    // counted.
    player.Run(S::BasesModule_RerollMission{"BaseName1", "99"});
    EXPECT_EQ(bases.GetRerollCount(), 0);
    player.Run(S::BasesModule_RerollMission{"BaseName1", offered});
    EXPECT_EQ(bases.GetRerollCount(), 1);
    MissionInfo rerolled = bases.GetActiveMissionList("BaseName1")[0];
    EXPECT_NE(rerolled.Id, offered);
    // The new mission has to be marked as well, under its own id and not under that of the one it
    // replaced.
    EXPECT_TRUE(bases.GetMissionMarks("BaseName1").Contains(rerolled.Id));
}

TEST_F(BasesTest, ABoatTravelsAndItsWayCanBeShortened) {
    RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    int32_t boat = fleet.GiveSubmarine("west_t1_1");
    player.Run(S::BasesModule_RefreshHQState{});
    player.Run(S::RuzivevedoModule_TransferSubmarineFromHQ{boat});
    // The command takes a copy of the boat. Last() picks the one that has just left the hangar, as
    // it was added at the end of the list.
    player.Run(S::BasesModule_TransferBoat{New<SubmarineItem>(*bases.GetAvailableBoatsIds("HQ").Last()), "HQ",
                                           "BaseName1", false});
    EXPECT_FALSE(fleet.GetSubmarineBySerialId(boat));
    // TransferTime is the moment of arrival in ticks and not a duration; 0 further down means that
    // the boat has arrived.
    EXPECT_EQ(Base().AvailableBoatsList[0]->TransferTime, player.now.AddMinutes(30).Ticks());

    EXPECT_EQ(player.Run(S::BasesModule_GetForceTransferPrice{"BaseName1"}), 30);
    int32_t hard = Hard();
    // The second argument is the price the client agrees to. With 30 asked, an offer of 5 must
    // neither take money nor move the boat.
    player.Run(S::BasesModule_ForceTransfer2{"BaseName1", 5}); // less than it costs
    EXPECT_EQ(Hard(), hard);
    player.Run(S::BasesModule_ForceTransfer2{"BaseName1", 30});
    EXPECT_EQ(Hard(), hard - 30);
    EXPECT_EQ(Base().AvailableBoatsList[0]->TransferTime, 0);
    player.Run(S::BasesModule_ForceTransfer2{"BaseName1", 360}); // nothing is on its way
    EXPECT_EQ(Hard(), hard - 30);
}

TEST_F(BasesTest, ABoatThatComesHomeIsToldWhicheverWayItsTimePassed) {
    RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    // Each row is a name for the failure message and a way to let the travel time pass. The
    // lambdas capture by reference, so they act on the one player that all rounds share.
    struct {
        const char* name;
        std::function<void()> pass;
    } ways[] = {{"waiting", [&] { player.now = player.now.AddMinutes(31); }},
                {"gold",
                 [&] {
                     player.Run(S::BasesModule_ForceTransfer2{"HQ", 30});
                 }},
                {"a clock that was ahead", [&] {
                     // Setting the clock back leaves the arrival more than nine hours ahead. After
                     // the login and one more minute the boat must still count as ready.
                     player.now = player.now.AddHours(-9);
                     player.Run(S::MigrationModule_OnUserLogin{});
                     player.now = player.now.AddMinutes(1);
                 }}};
    for (const auto& [name, pass] : ways) {
        // The rounds share one player, and each brings another boat into the hangar, so each first
        // buys a slot for it.
        player.Run(S::RuzivevedoModule_BuyNextSlot{});
        player.Run(S::BasesModule_RefreshHQState{});
        auto boat = New<SubmarineItem>(*fleet.GetActiveSubmarine());
        boat->SerialId = 1000; // it gets another one in the hangar
        player.Run(S::BasesModule_AttachBoatToBase{boat, "BaseName1"});
        player.Run(S::BasesModule_TransferBoat{boat, "BaseName1", "HQ", false});
        // The boat is handed to the hangar while still on its way; only afterwards does pass() let
        // the time go by.
        fleet.TransferSubmarineToHQ(New<SubmarineItem>(*bases.GetAvailableBoatsIds("HQ").Last()));
        pass();
        player.Run(S::BasesModule_RefreshHQState{});
        player.Run(S::BasesModule_GetCurrentTimestamp{});
        EXPECT_EQ(bases.GetNotClaimedBoats_Ready().Count(), 1) << name;
        // Empties the list for the next round, whose count of exactly one would otherwise include
        // this boat.
        player.Run(S::BasesModule_ClearReadyClaimedBoats{});
        EXPECT_TRUE(bases.GetNotClaimedBoats_All().IsEmpty()) << name;
    }
}

TEST_F(BasesTest, ASoldBoatDoesNotComeBack) {
    RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    // Remembers the boat that was active before, since this is the one that must be active again
    // after the sale.
    int32_t boat = fleet.GiveSubmarine("west_t1_1"), parked = fleet.GetActiveSubmarine()->SerialId;
    player.Run(S::BasesModule_RefreshHQState{});
    player.Run(S::RuzivevedoModule_TransferSubmarineFromHQ{boat});
    player.Run(S::BasesModule_TransferBoat{New<SubmarineItem>(*bases.GetAvailableBoatsIds("HQ").Last()), "HQ",
                                           "BaseName1", false});
    player.Run(S::BasesModule_ChooseSubBaseBoat{"BaseName1", boat});
    // Written directly into the active boat, which is the base's boat since the command above. The
    // sale has to return this one piece to the stock.
    fleet.GetSubmarine(fleet.ActiveSubmarineIndex())->ModulesContexts[0] =
        New<ModuleSlotContext>({.ModuleId = "repair_2", .Amount = 1});
    player.Run(S::BasesModule_SellBoat{"BaseName1", boat});
    EXPECT_EQ(player.Get<ConsumableModule>().GetConsumableAmount("repair_2"), 1) << "what it carried comes back";
    player.Run(S::BasesModule_UpdateVisualSlots{"BaseName1"}); // the base's view redraws first
    player.Run(S::RuzivevedoModule_LoadSavedSubmarine{});
    EXPECT_EQ(fleet.GetActiveSubmarine()->SerialId, parked);
    EXPECT_FALSE(fleet.GetSubmarineBySerialId(boat));
}

TEST_F(BasesTest, AHangarBoatCannotBeSoldAsABases) {
    int32_t soft = money.GetAmount(MoneyType::MoneyTypeIngame);
    // Fills the headquarters first, so the sale is tried against a real list of boats and not an
    // empty one.
    player.Run(S::BasesModule_RefreshHQState{});
    player.Run(S::BasesModule_SellBoat{"HQ", player.Get<RuzivevedoModule>().GetActiveSubmarine()->SerialId});
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft);
}

TEST_F(BasesTest, ABaseIsPaidOnceAndAtItsOwnPrice) {
    int32_t soft = money.GetAmount(MoneyType::MoneyTypeIngame);
    // The base is owned already, so the purchase must cost nothing, even though it names the
    // prices of another base.
    player.Run(S::BasesModule_BuyNewBase{"BaseName1", "Base2BuildSoft", "Base2BuildMats"});
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft);

    // These price ids belong to the first base and must not buy the second. For a base that is not
    // owned the lookup gives an info with a null Id.
    player.Run(S::BasesModule_BuyNewBase{"BaseName2", "Base1BuildSoft", "Base1BuildSoft"});
    EXPECT_TRUE(bases.GetBaseInfoById("BaseName2").Id.IsNull());
    player.Run(S::BasesModule_BuyNewBase{"BaseName2", "Base2BuildSoft", "Base2BuildMats"});
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), soft - 10'000);
    // Price ids of another base are refused here too, so the level stays at 1 until the right ones
    // arrive.
    player.Run(S::BasesModule_UpgradeBase{"BaseName2", "Base1UpgradeSoftLvl2", "Base1UpgradeMaterialLvl2"});
    EXPECT_EQ(bases.GetBaseInfoById("BaseName2").Level, 1);
    player.Run(S::BasesModule_UpgradeBase{"BaseName2", "Base2UpgradeSoftLvl2", "Base2UpgradeMaterialLvl2"});
    EXPECT_EQ(bases.GetBaseInfoById("BaseName2").Level, 2);

    for (int level : {3, 4, 5, 5}) // there is nothing after the last, and who asks twice pays once
        player.Run(S::BasesModule_UpgradeBase{"BaseName2", Format("Base2UpgradeSoftLvl{}", level),
                                              Format("Base2UpgradeMaterialLvl{}", level)});
    EXPECT_EQ(bases.GetBaseInfoById("BaseName2").Level, 5);
}
