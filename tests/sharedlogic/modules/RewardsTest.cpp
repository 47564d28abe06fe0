#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/FriendsModule.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineQuestEvents.h"
#include "sharedlogic/modules/SubmarineQuests.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "tests/sharedlogic/TestPlayer.h"

namespace {

BattleResult WonBattle() {
    BattleResult result;
    result.Win = true;
    result.Kills = 3;
    result.Assists = 2;
    result.CpCapturedCount = 1;
    result.UsedModules = 2;
    result.submarineId = "east_t1_1";
    result.GameMode = static_cast<int32_t>(RoundType::TQ_TEAMDEATHMATCH);
    result.XpMultiplier = result.MoneyMultiplier = result.TrophyMultiplier = 1;
    result.FatigueMultiplier = Decimal(1);
    return result;
}

const BattleRewardDef Row{.BaseExpWin = 100, .BaseMoneyWin = 200, .PerfKoef = 0.1f, .ModuleKoef = 0.05f};

} // namespace

TEST(BattleRewards, FollowTheFormulasToTheDigit) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.SurviveModeRewardsDefsList = tables.SurviveModeRewardsDefs = {
            New<SurviveModeRewardsDef>({.MinScore = 0, .Silver = 100, .LeaguePoints = 1, .Experience = 50}),
            New<SurviveModeRewardsDef>({.MinScore = 10, .Silver = 200, .LeaguePoints = 2, .Experience = 80})};
    }));
    const BattleResultsModule& battles = player.Get<BattleResultsModule>();
    BattleResult result = WonBattle();
    EXPECT_EQ(battles.CalculateExperience(Row, result), 157);
    for (auto [mine, theirs, money] : {std::tuple(0, 0, 200), {10, 4, 212}, {4, 10, 188}}) {
        result.MyTeamScore = mine;
        result.EnemyTeamScore = theirs;
        EXPECT_EQ(battles.CalculateMoney(Row, result), money);
    }

    player.Run(S::FriendsModule_Update{}); // sets the time
    player.Get<PremiumModule>().BuyPremiumPackage("premium_days_3");
    result.FatigueMultiplier = Decimal::Parse("0.9");
    result.XpMultiplier = 1.1f;
    result.FriendsInMatchCount = 2;
    EXPECT_EQ(battles.CalculateExperience(Row, result), 341); // 157 × 0.9 × 1.1 × 2 × 1.1
    EXPECT_EQ(battles.GetFullRewards(Row, result).At("ExpPremium"), 170.5f);

    TestPlayer plain(ChangedDefinitions([](Definitions& tables) {
        tables.SurviveModeRewardsDefsList = tables.SurviveModeRewardsDefs = {
            New<SurviveModeRewardsDef>({.MinScore = 0, .Silver = 100, .LeaguePoints = 1, .Experience = 50}),
            New<SurviveModeRewardsDef>({.MinScore = 10, .Silver = 200, .LeaguePoints = 2, .Experience = 80})};
    }));
    const BattleResultsModule& survival = plain.Get<BattleResultsModule>();
    result = WonBattle();
    result.GameMode = static_cast<int32_t>(RoundType::TQ_SURVIVAL);
    struct Case {
        int score, experience, money, trophies;
    };
    for (const Case& test : {Case{10, 80, 100, 2},
                             {15, 80, 200, 2},
                             {0, 50, 0, 1},
                             {-1, 0, 0, 0}}) { // money alone needs a score above the row's
        result.MyTeamScore = test.score;
        EXPECT_EQ(survival.CalculateExperience(Row, result), test.experience) << test.score;
        EXPECT_EQ(survival.CalculateMoney(Row, result), test.money) << test.score;
        EXPECT_EQ(survival.CalculateTrophies(result), test.trophies) << test.score;
    }
}

// It may wait while the player takes another boat, or sends it to a base.
TEST(BattleRewards, BelongToTheBoatThatFought) {
    TestPlayer player;
    auto& fleet = player.Get<RuzivevedoModule>();
    const BattleResultsModule& battles = player.Get<BattleResultsModule>();
    fleet.GiveSubmarine("west_t2_prem"); // brings a quarter more silver
    BattleResult result = WonBattle();
    EXPECT_EQ(battles.CalculateMoney(Row, result), 200);
    result.submarineId = "west_t2_prem";
    EXPECT_EQ(battles.CalculateMoney(Row, result), 250);
    for (const Ref<SubmarineItem>& boat : fleet.GetAllRuzivevedo(false)) {
        player.Run(S::RuzivevedoModule_SetActiveSubmarine{boat->SerialId});
        EXPECT_EQ(battles.CalculateMoney(Row, result), 250) << boat->ItemId.CStr();
    }
}

TEST(BattleResults, GoFromTheMatchToThePurseOnce) {
    TestPlayer player;
    const BattleResultsModule& battles = player.Get<BattleResultsModule>();
    auto result = New<BattleResult>(WonBattle());
    result->MatchId = "m";
    result->EndTimestamp = player.now.Ticks();
    result->PlayerStats = {New<PlayerScores>({.isLocalPlayer = true, .id = 1017})};
    player.Run(S::BattleResultsModule_RegisterResult{result});
    player.Run(S::BattleResultsModule_RegisterResult{result});
    EXPECT_EQ(battles.BattlesCount(), 1);
    EXPECT_FALSE(battles.Result()); // the server has not spoken yet
    Map<String, String> extra{{"1017FRAG_SCORE", "4"},
                              {"1017TOTAL_MISSLES_COUNT", "3"},
                              {"1017MISSLES_DAMAGE_COUNT", "2"},
                              {"1017ASSIST_SCORE", "many"}};
    player.Run(
        S::BattleResultsModule_MatchEnd{New<MatchEnd>({.MatchId = "m", .Result = MatchResult::Draw, .Extra = extra})});
    ASSERT_TRUE(battles.Result());
    EXPECT_FALSE(battles.Result()->Win);
    EXPECT_EQ(battles.Result()->Kills, 4);
    EXPECT_EQ(battles.Result()->PlayerStats[0]->accuracy, 66);
    int32_t soft = player.Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame), reward = battles.Result()->Money;
    player.Run(S::BattleResultsModule_ClaimReward{"m"});
    player.Run(S::BattleResultsModule_ClaimReward{"m"});
    EXPECT_GT(reward, 0);
    EXPECT_GE(player.Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame), soft + reward);
    EXPECT_FALSE(battles.Result());
}

// Who has no lives left may go home, and still win with the team.
TEST(BattleResults, AWinThatCameAfterLeavingCounts) {
    TestPlayer player;
    const BattleResultsModule& battles = player.Get<BattleResultsModule>();
    auto wins = [&] {
        auto quest = player.Get<SubmarineQuests>().QuestStates().Find(
            [](const Ref<QuestState>& one) { return one->Id == "achievement_win_battle_1"; });
        return std::pair(battles.BattleWinCount(), quest ? quest->Completed : 0);
    };
    auto result = New<BattleResult>(WonBattle());
    result->MatchId = "m";
    result->Win = false;
    result->EndTimestamp = player.now.Ticks();
    result->PlayerStats = {New<PlayerScores>({.team = 1, .isLocalPlayer = true, .id = 1017})};
    player.Run(S::BattleResultsModule_RegisterResult{result});
    EXPECT_EQ(wins(), std::pair(0, 0));
    auto end = New<MatchEnd>(
        {.MatchId = "m", .Result = MatchResult::Win, .Extra = {{"Team0Score", "12"}, {"Team1Score", "30"}}});
    for (int time = 0; time < 2; time++) player.Run(S::BattleResultsModule_MatchEnd{end});
    EXPECT_EQ(wins(), std::pair(1, 1));
    EXPECT_EQ(battles.BattlesCount(), 1);
    EXPECT_TRUE(battles.Result()->DailyReward);
    EXPECT_EQ(battles.Result()->MyTeamScore, 30);
    EXPECT_EQ(battles.Result()->EnemyTeamScore, 12);
}

TEST(Roulette, ARefusedBoxCostsNothing) {
    TestPlayer player;
    const SubmarineRouletteModule& roulette = player.Get<SubmarineRouletteModule>();
    player.Run(S::RouletteModule_AddKeys{4, "", ""});
    EXPECT_FALSE(player.Run(S::RouletteModule_OpenBox{"piratebox_common", false}));
    EXPECT_EQ(roulette.Keys(), 4);
    EXPECT_FLOAT_EQ(roulette.MegaChestProgress(), 10);
    player.Run(S::RouletteModule_AddKeys{1, "", ""});
    Ref<PirateBoxResult> result = player.Run(S::RouletteModule_OpenBox{"piratebox_common", false});
    ASSERT_TRUE(result);
    EXPECT_EQ(roulette.Keys(), 0);
    EXPECT_FLOAT_EQ(roulette.MegaChestProgress(), 20);
    for (int32_t index : result->RewardIndices) EXPECT_FALSE(result->PossibleRewards[index]->ItemId.IsNullOrEmpty());

    EXPECT_TRUE(player.Run(S::RouletteModule_OpenBox{"piratebox_common", true}));
    EXPECT_FALSE(player.Run(S::RouletteModule_OpenBox{"piratebox_common", true})); // one advert in four hours
    player.now = player.now.AddHours(4);
    EXPECT_TRUE(player.Run(S::RouletteModule_OpenBox{"piratebox_common", true}));
}

TEST(Quests, WhatIsTooMuchCountsForTheNextLevel) {
    TestPlayer player;
    const SubmarineQuests& quests = player.Get<SubmarineQuests>();
    auto find = [&](const char* id) {
        return quests.QuestStates().Find([&](const Ref<QuestState>& quest) { return quest->Id == id; });
    };
    player.Run(S::QuestModule_GiveQuestRevenue{"achievement_win_battle_1", false}); // not complete yet
    player.Run(S::QuestModule_IncrementQuestByTypeSL{"win_battle", 12});            // of 10
    ASSERT_TRUE(find("achievement_win_battle_1")->CompleteRegistred);
    player.Run(S::QuestModule_GiveQuestRevenue{"achievement_win_battle_1", false});
    ASSERT_TRUE(find("achievement_win_battle_2"));
    EXPECT_EQ(find("achievement_win_battle_2")->Completed, 2);
}

TEST(Quests, RerollsAreLimitedByTheDay) {
    TestPlayer player;
    const SubmarineQuests& quests = player.Get<SubmarineQuests>();
    auto reroll = [&] {
        for (const Ref<QuestState>& quest : quests.QuestStates())
            if (ShippedDefinitions()->QuestDefDict.At(quest->Id)->QuestClass == QuestClass::Regular)
                return player.Run(S::QuestModule_RerollQuest{quest->Id});
    };
    for (int i = 0; i < 4; ++i) reroll();
    EXPECT_EQ(quests.RerollCounter(), 2);
    player.now = player.now.AddDays(1);
    reroll();
    EXPECT_EQ(quests.RerollCounter(), 1);
}

TEST(Quests, ProfilesFromBeforeKeepWhatWasDone) {
    TestPlayer player;
    SubmarineQuests& quests = player.Get<SubmarineQuests>();
    player.Run(S::QuestModule_RemoveQuest{"everyday_win_battle_1"});
    for (const char* id : {"everyday_win_battle_1", "weekly_kill_enemies_any_4"})
        quests.AddQuest(New<QuestState>({.Id = id, .Timestamp = player.now.Ticks(), .CompleteRegistred = true}));
    player.Run(S::MigrationModule_OnUserLogin{});
    EXPECT_FALSE(quests.IsQuestInCooldown(player.now, "everyday_win_battle_1"));
    EXPECT_TRUE(quests.CompletedQuestsForClass(QuestClass::Weekly));
    for (const Ref<QuestState>& quest : quests.QuestStates())
        if (quest->CompleteRegistred) {
            EXPECT_GE(quest->Completed, ShippedDefinitions()->QuestDefDict.At(quest->Id)->Amount) << quest->Id.View();
        }
}

TEST(QuestEvents, WeeksOfTheYear) {
    struct Case {
        DateTime day;
        int week;
        DateTime monday;
    };
    for (const Case& test : {Case{{2021, 1, 1}, 53, {2020, 12, 28}},
                             {{2021, 1, 4}, 1, {2021, 1, 4}},
                             {{2024, 12, 31}, 53, {2024, 12, 30}},
                             {{2026, 12, 26}, 52, {2026, 12, 21}}}) {
        EXPECT_EQ(QuestEventsModule::GetWeekIndex(test.day), test.week) << test.day.ToString().View();
        EXPECT_EQ(QuestEventsModule::BeginOfEventTimestamp(test.day), test.monday) << test.day.ToString().View();
    }
}

TEST(QuestEvents, AWeekThatEndsPaysWhatWasEarnedAndNotClaimed) {
    for (int claimed : {0, 2, 3}) {
        TestPlayer player;
        SubmarineQuestEvents& week = player.Get<SubmarineQuestEvents>();
        const SubmarineRouletteModule& roulette = player.Get<SubmarineRouletteModule>();
        List<Ref<ChestsRewardDef>> paid;
        week.OnEndedEventPaid.Subscribe([&](const List<Ref<ChestsRewardDef>>& rewards) { paid.AddRange(rewards); });
        player.Run(S::QuestEventsModule_UpdateEvent{});
        for (const char* type : {"win_battle", "win_battle_heavy", "win_battle_west", "capture_points_any",
                                 "kill_enemies_any", "earn_exp"})
            player.Run(S::QuestModule_IncrementQuestByTypeSL{type, 10'000});
        int claims = claimed;
        for (const Ref<QuestState>& quest : player.Get<SubmarineQuests>().QuestStates())
            if (quest->Id.StartsWith("weekly") && claims-- > 0)
                player.Run(S::QuestModule_GiveQuestRevenue{quest->Id, false});
        int32_t keys = roulette.Keys(), silver = player.Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame);
        player.now = player.now.AddDays(7);
        player.Run(S::QuestEventsModule_UpdateEvent{});
        EXPECT_GE(roulette.Keys(), keys + 2 * (3 - claimed));
        EXPECT_GT(player.Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame), silver) << "the box holds some";
        EXPECT_GT(paid.Count(), 3 - claimed);
        EXPECT_EQ(week.GetEventQuestCountComplited(), 0);
        EXPECT_FALSE(week.IsCliamReward());
    }
}

TEST(QuestEvents, ANewYearBeginsNoNewWeek) {
    TestPlayer player;
    player.now = DateTime(2029, 12, 31, 12);
    player.Run(S::QuestEventsModule_UpdateEvent{});
    player.Run(S::QuestModule_IncrementQuestByTypeSL{"earn_exp", 9});
    auto progress = [&] {
        int32_t sum = 0;
        for (const Ref<QuestState>& quest : player.Get<SubmarineQuests>().QuestStates())
            if (quest->Id.StartsWith("weekly")) sum += quest->Completed;
        return sum;
    };
    for (int day = 0; day < 8; ++day, player.now = player.now.AddDays(1)) {
        player.Run(S::QuestEventsModule_UpdateEvent{});
        EXPECT_EQ(progress(), day < 7 ? 9 : 0) << player.now.ToString().View();
    }
}

TEST(Calendar, WhatAClockThatWasAheadHasNotedIsLongAgo) {
    TestPlayer player;
    const DateTime right = player.now;
    player.Run(S::MigrationModule_OnUserLogin{});
    player.Run(S::RouletteModule_AddKeys{100, "", ""});
    auto act = [&] { // each of these has to rest after it
        player.Run(S::MigrationModule_OnUserLogin{});
        player.Run(S::CampaignGameModeModule_UpdateMissons{});
        EXPECT_TRUE(player.Run(S::RouletteModule_OpenBox{"piratebox_common", true}));
        EXPECT_FALSE(player.Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{}).IsEmpty());
        player.Run(S::QuestModule_IncrementQuestByTypeSL{"win_battle", 1});
        const QuestState* daily = nullptr;
        List<Ref<QuestState>> quests = player.Get<SubmarineQuests>().QuestStates();
        for (const Ref<QuestState>& quest : quests)
            if (quest->Id == "everyday_win_battle_1") daily = quest.Get();
        ASSERT_TRUE(daily);
        EXPECT_TRUE(daily->CompleteRegistred);
        player.Run(S::QuestModule_GiveQuestRevenue{"everyday_win_battle_1", false});
    };
    act();
    player.now = right.AddDays(3000);
    act();
    player.now = right.AddMonths(1); // the same day of the month
    act();
    EXPECT_EQ(player.Get<CampaignGameModeModule>().RemainTime(player.now), TimeSpan(24, 0, 0));
    player.now = player.now.AddSeconds(-2); // set right by a little: nothing comes twice
    EXPECT_FALSE(player.Run(S::RouletteModule_OpenBox{"piratebox_common", true}));
    EXPECT_TRUE(player.Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{}).IsEmpty());
}

TEST(DailyRewards, PremiumThatIsBoughtAgainPaysAllOfItsWeek) {
    for (int last = 28; last < 42; ++last) // the last day with premium
        for (int again = last + 3; again < last + 17; ++again) {
            TestPlayer player;
            List<Ref<ChestsRewardDef>> paid;
            for (int day = 0; day <= again; ++day, player.now = player.now.AddDays(1)) {
                if (day == last - 2 || day == again) player.Run(S::PremiumModule_BuyPremiumPackage{"premium_days_3"});
                paid = player.Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{});
            }
            int row = player.Get<RuzivevedoDailyRewardsModule>().claimedRegularStreakIndex();
            int monday = again - row % 7, paidBefore = std::max(0, last - monday + 1);
            EXPECT_EQ(paid.Count() - 1, row % 7 + 1 - paidBefore) << last << " " << again;
        }
}

TEST(DailyRewards, GoOnAfterMissedDaysAndRepeatTheLastWeeks) {
    TestPlayer player;
    const RuzivevedoDailyRewardsModule& daily = player.Get<RuzivevedoDailyRewardsModule>();
    for (int day = 0; day < 30; ++day) {
        EXPECT_EQ(player.Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{}).Count(), 1);
        EXPECT_EQ(daily.claimedRegularStreakIndex(), day < 28 ? day : day - 14);
        player.now = player.now.AddHours(23.9);
        EXPECT_TRUE(player.Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{}).IsEmpty());
        player.now = player.now.AddHours(day == 3 ? 300 : 0.1);
    }
    // Premium pays what this week had so far, once.
    player.Get<PremiumModule>().BuyPremiumPackage("premium_days_3");
    int claimed = player.Run(S::RuzivevedoDailyRewardsModule_ClaimAllAvailableRewards{}).Count();
    EXPECT_EQ(claimed, 1 + daily.claimedRegularStreakIndex() % 7 + 1);
}

TEST(PeriodicEvents, AWindowMayReachIntoTheNewYear) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.PeriodicEventScheduleDefs = {
            New<PeriodicEventScheduleDef>(
                {.Id = "w", .EventId = "e", .DateStartDay = 28, .DateStartMonth = 12, .DayLength = 10}),
            New<PeriodicEventScheduleDef>(
                {.Id = "f", .EventId = "f", .DateStartDay = 29, .DateStartMonth = 2, .DayLength = 1})};
    }));
    const PeriodicEventsModule& events = player.Get<PeriodicEventsModule>();
    for (DateTime day : {DateTime(2025, 12, 28), DateTime(2026, 1, 3), DateTime(2026, 1, 7)}) {
        ASSERT_TRUE(events.GetActiveEvent(day)) << day.ToString().View();
        EXPECT_EQ(events.GetEndDate(day, "w"), DateTime(2026, 1, 7));
    }
    EXPECT_FALSE(events.GetActiveEvent(DateTime(2026, 1, 7, 0, 0, 1)));
    DateTime start;
    EXPECT_EQ(events.GetNextEvent(DateTime(2026, 1, 8), start)->Id, "f");
    EXPECT_EQ(start, DateTime(2026, 2, 28)); // no leap year
}

TEST(GameModeEvents, SurplusGoesToTheNextStep) {
    TestPlayer player;
    const GameModeEventModule& events = player.Get<GameModeEventModule>();
    const String& event = ShippedDefinitions()->GameModeEventDefs[0]->Id;
    player.Run(S::GameModeEventModule_AddScore{event, 60, "Ads", ""});
    ASSERT_TRUE(player.Run(S::GameModeEventModule_ClaimEventReward{event, "event"}));
    EXPECT_EQ(events.GetProgressInfoTowardsNextReward(event).CurrentScoreTowardsReward, 10);
    EXPECT_FALSE(player.Run(S::GameModeEventModule_ClaimEventReward{event, "event"}));
}

TEST(PremiumShop, APaidPurchaseIsGrantedWhateverItCarries) {
    TestPlayer player;
    const MoneyModule& money = player.Get<MoneyModule>();
    player.Run(S::PremiumShopModule_SetDeveloperPayload{"left over"});
    for (const char* payload : {"", "gift"}) {
        int32_t before = money.GetAmount(MoneyType::MoneyTypeReal);
        player.Run(
            S::PremiumShopModule_ClaimItem{"hard_100", New<EnginePurchaseReceipt>({.DeveloperPayload = payload})});
        EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeReal), before + 100);
    }
}

TEST(SpecialOffers, AStarterThatRunsOutOpensTheNextKinds) {
    TestPlayer player;
    const RuzivevedOpecialOffersModule& offers = player.Get<RuzivevedOpecialOffersModule>();
    player.Run(S::RuzivevedOpecialOffersModule_UpdateOffers{});
    EXPECT_TRUE(offers.HasOffer(OfferType::Starter) && offers.HasOffer(OfferType::Regular));
    EXPECT_FALSE(offers.HasOffer(OfferType::Fresh));
    player.now = player.now.AddDays(2);
    player.Run(S::RuzivevedOpecialOffersModule_UpdateOffers{});
    EXPECT_FALSE(offers.HasOffer(OfferType::Starter));
    EXPECT_TRUE(offers.HasOffer(OfferType::West) && offers.HasOffer(OfferType::Fresh));
    for (const SpecialOfferState& offer : offers.GetAvailableOffers())
        EXPECT_FALSE(offer.IsRegular); // hidden while a Fresh one runs
}

TEST(SpecialOffers, BoatsThatThePlayerLacksTakeTurns) {
    TestPlayer player;
    const DateTime start = player.now;
    auto offerAfter = [&](int days) {
        player.now = start.AddDays(days);
        player.Run(S::RuzivevedOpecialOffersModule_UpdateOffers{});
        return player.Get<RuzivevedOpecialOffersModule>().GetCurrentOffer(OfferType::Boat).OfferId;
    };
    EXPECT_EQ(offerAfter(0), "offer_boat_1");
    EXPECT_EQ(offerAfter(1), "offer_boat_1");
    EXPECT_EQ(offerAfter(2), "offer_boat_2");
    EXPECT_EQ(offerAfter(4), String()); // both rest for three lifetimes
    EXPECT_EQ(offerAfter(7), "offer_boat_1");
    EXPECT_EQ(offerAfter(9), "offer_boat_2");
    auto& fleet = player.Get<RuzivevedoModule>();
    int32_t boat = fleet.GiveSubmarine("west_t2_prem"); // what the first one sells
    EXPECT_EQ(offerAfter(20), "offer_boat_2");
    player.Run(S::BasesModule_Init{});
    player.Run(S::BasesModule_BuyNewBase{"BaseName1", "Base1BuildSoft", "Base1BuildSoft"});
    player.Run(S::BasesModule_AttachBoatToBase{New<SubmarineItem>(*fleet.GetSubmarineBySerialId(boat)), "BaseName1"});
    player.Run(S::RuzivevedoModule_TransferSubmarineFromHQ{boat});
    EXPECT_FALSE(fleet.HasSubmarine("west_t2_prem"));
    EXPECT_EQ(offerAfter(40), "offer_boat_2");
}

TEST(SpecialOffers, AFailedUpgradeAndATiersFirstBoatBringTheirOwn) {
    struct {
        const char* boat;
        float bonus; // that failed upgrades have added up
        bool isOffered;
    } failures[] = {{"west_t2_1", 0.034f, false}, {"west_t2_1", 0.035f, true}, {"west_t1_1", 0.5f, false}};
    for (auto& [boat, bonus, isOffered] : failures) {
        TestPlayer player;
        auto upgraded = New<SubmarineItem>({.UpgradeChanceAdd = bonus});
        upgraded->ItemId = boat;
        player.Get<SubmarineUpgradesModule>().OnUpgradeFailInternal(upgraded);
        EXPECT_EQ(player.Get<RuzivevedOpecialOffersModule>().HasOffer(OfferType::Roulette), isOffered)
            << boat << " " << bonus;
    }

    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        for (const Ref<OfferDef>& offer : tables.OfferDefs) offer->IsMultyUse = true;
    }));
    const RuzivevedOpecialOffersModule& offers = player.Get<RuzivevedOpecialOffersModule>();
    struct {
        const char* boat;
        bool isFirst;
    } boats[] = {{"east_t1_2", false}, {"west_t2_1", true}, {"east_t2_1", false}};
    for (auto& [boat, isFirst] : boats) {
        player.now = player.now.AddDays(3); // the last one has run out
        player.Run(S::RuzivevedOpecialOffersModule_UpdateOffers{});
        player.Get<RuzivevedoModule>().GiveSubmarine(boat);
        EXPECT_EQ(offers.HasOffer(OfferType::Blueprint), isFirst) << boat;
    }
}
