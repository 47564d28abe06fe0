/*
 * Checks the modules around a player's resources: random draws, money, settings texts, levels,
 * lockers, premium time, names, energy and messages. Some tests change the definition tables
 * before they create the player, so that thresholds and prices are known numbers; the others use
 * the tables as they are. Commands go through the player and the results are read from the
 * modules. Time is either moved on the player's clock or handed to a query as a later moment.
 */
#include "sharedlogic/modules/EnergyModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RandomModule.h"
#include "sharedlogic/modules/SubmarineMessageInboxModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"
#include "tests/sharedlogic/TestPlayer.h"

TEST(RandomModule, DrawsFollowFromThePlayersId) {
    TestPlayer player;
    RandomModule& random = player.Get<RandomModule>();
    random.MakeDefaultState(); // others have drawn for their first state
    // Compared as text to the last digit, so a change in the algorithm, its seed or the number of
    // draws shows up at once.
    EXPECT_EQ(random.Random().ToString(), "0.2028292181069958847736625514");
    EXPECT_EQ(random.Random().ToString(), "0.7258787722908093278463648834");
    EXPECT_EQ(random.Random().ToString(), "0.6097822359396433470507544582");
}

TEST(MoneyModule, SpendsSeveralPricesAllOrNothing) {
    // The row count at the time of adding is part of the id, which keeps the two prices of 1200
    // apart. With 7 shipped rows they would be p12007 and p12008.
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        for (int amount : {1200, 1200, 25, 35, 45})
            tables.PriceDefs.Add(
                New<PriceDef>({.Id = Format("p{}{}", amount, tables.PriceDefs.Count()), .CurrencyAmount = amount}));
    }));
    MoneyModule& money = player.Get<MoneyModule>();
    int32_t first = ShippedDefinitions()->PriceDefs.Count();
    String a = Format("p1200{}", first), b = Format("p1200{}", first + 1);
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), 2000);
    // Either price alone fits into 2000, but together they need 2400. The sum has to be checked
    // before anything is taken, so the balance is unchanged after the exception.
    EXPECT_THROW(money.SpendByPriceIds({a, b}), Error);
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), 2000);
    money.SpendByPriceIds({a});
    EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame), 800);
    // A tenth of the price comes back: 2.5 becomes 2, 3.5 becomes 4 and 4.5 becomes 4.
    for (auto [price, back] : {std::pair(25, 2), {35, 4}, {45, 4}}) { // halves go to the even neighbour
        int32_t before = money.GetAmount(MoneyType::MoneyTypeIngame);
        money.Repayment(New<PriceDef>({.CurrencyAmount = price}));
        EXPECT_EQ(money.GetAmount(MoneyType::MoneyTypeIngame) - before, back);
    }
}

TEST(Settings, TextBecomesTheTypeAskedFor) {
    // The first argument only tells the compiler which type is wanted; its value is not used.
    auto as = []<class T>(T, const char* text) { return SettingsModuleBase::Convert<T>({.Id = "x", .Value = text}); };
    EXPECT_EQ(as(int32_t(), " +12 "), 12);
    EXPECT_EQ(as(float(), "0,35"), 35.f);
    EXPECT_EQ(as(float(), "2.5e1"), 25.f);
    // A bare number counts as days, so "2" means 48 hours.
    EXPECT_EQ(as(TimeSpan(), "2").TotalHours(), 48);
    EXPECT_EQ(as(TimeSpan(), "02:00:00").TotalHours(), 2);
    // The sign covers the whole text: one day and 30 minutes are 1440 + 30 = 1470 minutes, all
    // negative.
    EXPECT_EQ(as(TimeSpan(), "-1.00:30").TotalMinutes(), -1470);
    // The comma that serves as a decimal sign for float is refused for integers, so "5,000"
    // becomes neither 5 nor 5000.
    for (const char* broken : {"1.5", "", "5,000"}) EXPECT_THROW(as(int32_t(), broken), FormatError) << broken;
    for (const char* broken : {"25:00", "1:2:3:4", "x"}) EXPECT_THROW(as(TimeSpan(), broken), FormatError) << broken;
}

TEST(ExperienceModule, LevelsGoOnPastTheTable) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.ExperienceDefs = {};
        for (auto [level, experience] : {std::pair(1, 0), {2, 100}, {3, 300}})
            tables.ExperienceDefs.Add(New<ExperienceDef>(
                {.Id = Format("{}", level), .Level = level, .Experience = experience, .LevelUpRewardId = "level_2"}));
    }));
    const ExperienceModule& experience = player.Get<ExperienceModule>();
    // Without the infinite count the level stays at 2 even with 500 points. With it, levels go on
    // by the last gap of the table, 300 - 100 = 200: level 3 at 300, level 4 at 500, level 5 at
    // 700.
    for (auto [exp, level, infinite] : {std::tuple(99, 1, 1), {100, 2, 2}, {300, 2, 3}, {499, 2, 3}, {500, 2, 4}}) {
        EXPECT_EQ(experience.GetLevelByExp(exp, false), level) << exp;
        EXPECT_EQ(experience.GetLevelByExp(exp, true), infinite) << exp;
    }
    // 350 points lie between 300 and 500, so the player climbs from level 1 to 3 and has two
    // rewards to claim.
    player.Run(S::ExperienceModule_AddExperience{350});
    EXPECT_EQ(experience.GetLevelsToClaim(), (List<int32_t>{2, 2})); // past the end the last level comes again
    EXPECT_EQ(experience.GetDefByLevel(5)->Experience, 700);
}

TEST(LockerModule, OpensByLevelAndKeepsRowsThatTheTableLost) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        auto add = [&](const char* tag, int level) {
            tables.LockerDefs.Add(New<LockerDef>({.LockerType = LockerType::Level, .Tag = tag, .LockValue = level}));
        };
        // Level 5 meets all three rows, but "pair" has two rows under one tag. Only the tag with a
        // single row gets into the unlocked list.
        add("alone", 3);
        add("pair", 2);
        add("pair", 3);
    }));
    LockerModule& lockers = player.Get<LockerModule>();
    player.Run(S::ExperienceModule_SetLevel{5});
    EXPECT_TRUE(lockers.GetUnlockedList().Contains("alone"));
    EXPECT_FALSE(lockers.GetUnlockedList().Contains("pair"));
    EXPECT_FALSE(lockers.IsLocked("pair")); // yet its conditions hold

    // The tag has no row in the table. The login must get past such an entry instead of failing on
    // the lookup.
    lockers.GetUnlockedList().Add("from an older table");
    EXPECT_NO_THROW(player.Run(S::MigrationModule_OnUserLogin{}));
}

TEST(LockerModule, TellsOfEachNewBoatUntilItWasSeen) {
    for (const char* boat : {"west_t2_1", "east_t6_2"}) { // the latter ends its line
        // A new player for each boat, so that a mark left by the first cannot satisfy the check
        // for the second.
        TestPlayer player;
        LockerModule& lockers = player.Get<LockerModule>();
        lockers.Unlock(boat);
        EXPECT_TRUE(lockers.HasUnviewedLockersOfType(LockerType::Submarine)) << boat;
        EXPECT_FALSE(lockers.HasUnviewedLockersOfType(LockerType::Decal)) << boat;
    }
}

TEST(PremiumModule, PacksExtendARunningTimeAndBeginANewOneAfterwards) {
    TestPlayer player;
    const PremiumModule& premium = player.Get<PremiumModule>();
    player.Run(S::PremiumModule_BuyPremiumPackage{"premium_days_3"});
    DateTime end = player.now.AddDays(3);
    // The end itself no longer counts as premium, but one tick earlier does.
    EXPECT_FALSE(premium.IsPremiumActive(end));
    EXPECT_TRUE(premium.IsPremiumActive(end.AddTicks(-1)));
    EXPECT_EQ(premium.ExpKoef(), 2);
    player.now = player.now.AddDays(1);
    player.Run(S::PremiumModule_BuyPremiumPackage{"premium_days_3"});
    // Two of the first three days are left, and the second pack adds three to them.
    EXPECT_EQ(premium.TimeToFinish(player.now).TotalDays(), 5);
    player.now = player.now.AddDays(30);
    player.Run(S::PremiumModule_BuyPremiumPackage{"premium_days_3"});
    // The old time ran out long ago, so the pack counts from now and not from the old end.
    EXPECT_EQ(premium.TimeToFinish(player.now).TotalDays(), 3);
}

TEST(PlayerIdentity, TheFirstNameIsFreeAndWinsOverSocialNames) {
    TestPlayer player;
    const PlayerIdentity& identity = player.Get<PlayerIdentity>();
    player.Run(S::PlayerIdentity_SetSocialNetworkNameSL{"Social"});
    EXPECT_EQ(identity.PlayerName(), "Social");
    player.Run(S::PlayerIdentity_SetPlayerName{"Own"});
    // The social name arrives again after the own name was set and must not replace it.
    player.Run(S::PlayerIdentity_SetSocialNetworkNameSL{"Social"});
    player.Run(S::PlayerIdentity_SetPlayerName{"Second"}); // costs hard currency, which a new player lacks
    EXPECT_EQ(identity.PlayerName(), "Own");
}

TEST(EnergyModule, PointsComeBackFromTheLastSpending) {
    TestPlayer player;
    const EnergyModule& energy = player.Get<EnergyModule>();
    // Asks for the amount at a later moment without moving the player's clock, so all queries
    // start from the same spending.
    auto at = [&](double minutes) {
        return energy.GetCurrentAmount(EnergyType::EnergyTypeStandard, player.now.AddMinutes(minutes));
    };
    player.Run(S::EnergyModule_Spend{EnergyType::EnergyTypeStandard, -3}); // a sign does not matter
    // Three of five points are spent. One comes back after each full 20 minutes, and after 1000
    // minutes the amount still stops at 5.
    EXPECT_EQ(at(0), 2);
    EXPECT_EQ(at(19.9), 2);
    EXPECT_EQ(at(20), 3);
    EXPECT_EQ(at(1000), 5);
    // 15:55 of the 20 minutes have passed, which leaves 04:05.
    EXPECT_EQ(energy.TimeToRefillText(EnergyType::EnergyTypeStandard, player.now.AddSeconds(15 * 60 + 55)), "04:05");
    // The clock still stands at the moment of the first spending, so only 2 points are there and 3
    // cannot be paid.
    EXPECT_THROW(player.Run(S::EnergyModule_Spend{EnergyType::EnergyTypeStandard, 3}), Error);
}

TEST(MessageInbox, KeepsWhatTheServerListsAndTurnsIdsIntoRewards) {
    TestPlayer player;
    const SubmarineMessageInboxModule& inbox = player.Get<SubmarineMessageInboxModule>();
    int64_t first = player.Run(S::MessageInboxModule_GetEarliestMessage{});
    // The first id lies before the player's earliest message and must be dropped, although the
    // server lists it.
    player.Run(S::MessageInboxModule_ReplaceMessages{{first - 5, first + 1, first + 2, first + 3}});
    player.Run(S::MessageInboxModule_MarkAsRead{{first + 2}});
    // The new list leaves out first + 3, which must disappear, while first + 2 has to keep its
    // read mark.
    player.Run(S::MessageInboxModule_ReplaceMessages{{first + 1, first + 2}});
    EXPECT_EQ(inbox.UnreadMessages(), (List<int64_t>{first + 1}));
    EXPECT_EQ(inbox.ReadMessages(), (List<int64_t>{first + 2}));

    struct Case {
        const char *id, *type, *item;
    };
    // A null type means that no reward may come out. "BP_hull_3" shows that case does not matter
    // and that the item gets the spelling "Hull", while a part too many spoils the id.
    for (const Case& test : {Case{"hard_currency", "hard_currency", "hard_currency"},
                             {"BP_hull_3", "bp", "Hull"},
                             {"torp_heavy_1", "torpedo", "torp_heavy_1"},
                             {"east_t1_1", "submarine", "east_t1_1"},
                             {"bp_none_3", nullptr, nullptr},
                             {"bp_hull_3_1", nullptr, nullptr},
                             {"?", nullptr, nullptr}}) {
        Ref<ChestsRewardDef> reward = inbox.TryCreateReward(test.id, 2);
        ASSERT_EQ(!!reward, test.type != nullptr) << test.id;
        if (reward) {
            EXPECT_TRUE(reward->ItemType == test.type && reward->ItemId == test.item) << test.id;
        }
    }
    EXPECT_FALSE(player.Run(S::MessageInboxModule_ClaimCustomReward{first + 2, "hard_currency", 5})); // read already
    EXPECT_TRUE(player.Run(S::MessageInboxModule_ClaimCustomReward{first + 1, "hard_currency", 5}));

    player.Run(S::MessageInboxModule_ReplaceMessages{{first + 1}});
    player.Run(S::MessageInboxModule_MarkAsRead{{first + 1}});
    // Deleting must leave a memory behind, because the list that follows names the same message
    // again and it must not come back.
    player.Run(S::MessageInboxModule_DeleteAllMessages{});
    player.Run(S::MessageInboxModule_ReplaceMessages{{first + 1}}); // the server may still list it
    EXPECT_TRUE(inbox.AllMessages().IsEmpty());
}
