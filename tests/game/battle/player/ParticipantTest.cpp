// A participant's lives, credits, scores and quests in a real battle, and the records around it.
#include "game/analytics/BrawlStatsHolder.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/player/PlayerScoresComparer.h"
#include "game/battle/player/PlayerShipSlots.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/Utilities.h"
#include "game/legacy/battle/BotSpawner.h"
#include "game/legacy/catalogues/CurrencyOffer.h"
#include "game/legacy/catalogues/Level.h"
#include "game/legacy/catalogues/PlayerInventory.h"
#include "game/legacy/catalogues/StatMultiplayer.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/QuestModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/tables/EconomyDefs.h"
#include "tests/ExpectError.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

TEST(Participant, ADeathIsCreditedByShareOfTheDamage) {
    StillBattle battle;
    auto [me, mate, other] = std::tuple(battle.me, battle.mates[0], battle.mates[1]);
    // The shares are 0.85, 0.12 and 0.02, which leaves 0.01 of the hull for the player's first
    // hit. The largest share earns the kill and 0.12 an assist, while 0.02 earns nothing. The
    // player gets an assist for the final blow, though little hull was left to take.
    battle.Hit(mate, battle.enemy, 0.85f);
    battle.Hit(other, battle.enemy, 0.12f);
    battle.Hit(battle.mates[2], battle.enemy, 0.02f);
    battle.Hit(me, battle.enemy, 0.5f);
    battle.Hit(me, battle.enemy, 0.5f); // into the wreck
    battle.Run(1);

    auto credits = [](const auto& one) { return std::pair(one->GetFrags(), one->GetAssists()); };
    EXPECT_EQ(credits(mate), std::pair(1, 0));
    EXPECT_EQ(credits(other), std::pair(0, 1));
    EXPECT_EQ(credits(battle.mates[2]), std::pair(0, 0));
    EXPECT_EQ(credits(me), std::pair(0, 1));
    // The second shot struck a wreck, so it must not add another final blow.
    EXPECT_EQ(RewardTracker::instance->GetTrackedRewardsOfType(RewardSource::FinalBlow).Count(), 1);
    EXPECT_EQ(battle.enemy->GetDeaths(), 1);
    EXPECT_EQ(battle.enemy->LivesCount(), 2);
}

TEST(Participant, APlayerWatchesAfterItsLastLifeAndABotLeaves) {
    StillBattle battle;
    // Kept now, because `battle.enemy` is empty once the bot has left after its last life.
    int botView = battle.enemy->ViewId();
    for (int lives = 3; lives > 0; lives--) {
        ASSERT_TRUE(battle.me->IsSpawned() && battle.enemy->IsSpawned());
        EXPECT_EQ(battle.me->LivesCount(), lives);
        // The killers are vessels that stay alive themselves, so they can sink their victims again
        // in each round.
        battle.Hit(battle.enemies[1], battle.me, 1);
        battle.Hit(battle.mates[0], battle.enemy, 1);
        // A sunk vessel is still away after 9 seconds and back by 11, as the assertion at the top
        // of the next round checks. After the third death the same 11 seconds bring nobody back.
        battle.Run(9);
        EXPECT_FALSE(battle.me->IsSpawned());
        battle.Run(2);
    }
    EXPECT_FALSE(battle.me->IsSpawned());
    EXPECT_EQ(battle.me->GetDeaths(), 3);
    EXPECT_EQ(battle.enemies[1]->GetFrags(), 3);
    EXPECT_FALSE(battle.enemy);
    EXPECT_FALSE(MultiplayerUtilities::GetBotIds().Contains(botView));
}

TEST(Participant, BeginsWithTheLivesOfItsMode) {
    struct {
        const char* battle;
        bool hasPremium;
        int mine, aBots;
    } cases[] = {{"team", true, 4, 4}, {"survival", false, 3, 1}, {"survival", true, 4, 1}, {"c1_m0_easy", true, 1, 1}};
    for (auto& [battle, hasPremium, mine, aBots] : cases) {
        SteppedGame game;
        // Claimed before the battle starts, since the lives are counted at its beginning.
        if (hasPremium) SharedLogicCommand::PremiumShopModule::ClaimItem("premium_3", New<S::EnginePurchaseReceipt>());
        game.Play(fmt::format("battle {}", battle));
        Ref<PlayerController> bot;
        auto hasCome = [&] {
            // The assignment is intended: the bot found is kept for the check of its lives below.
            return !!(bot = PlayerController::PlayerList.Find([](auto& one) { return one->IsBot(); }));
        };
        ASSERT_TRUE(game.Until(hasCome, 30)) << battle;
        EXPECT_EQ(PlayerController::GlobalPlayer->LivesCount(), mine) << battle;
        EXPECT_EQ(bot->LivesCount(), aBots) << battle;
    }
}

TEST(Participant, TheModeGivesBotsAndAutopilotTheirRoles) {
    using enum S::BotMovementType;
    using enum S::RoundType;
    StillBattle battle;
    auto roleOf = [](const Ref<PlayerController>& one) {
        // The request is always Aggressive; what is read back is the role the mode made of it.
        one->SetBotMovementType(Aggressive);
        return one->CurrentBotBehaviour()->BotMovementType();
    };
    struct {
        S::RoundType round;
        S::BotMovementType mine, aBots;
    } cases[] = {{CAPTURE_THE_POINT, Pusher, Aggressive},
                 {MP_GRABPOINTS, Pusher, Aggressive},
                 {SP_ESCORT, Escort, Escort},
                 {SP_GUARD, Killer, Guard},
                 {SP_STEALTH, Killer, StealthByPath}};
    for (auto& [round, mine, aBots] : cases) {
        // The round type is changed under a running battle, so one battle serves the whole table.
        Utilities::SetRoundType(round);
        EXPECT_EQ(roleOf(battle.me), mine) << EnumText(round);
        EXPECT_EQ(roleOf(battle.enemy), aBots) << EnumText(round);
    }

    // With one hunter among four, the next one hunts recklessly.
    Utilities::SetRoundType(TQ_TEAMDEATHMATCH);
    // The first `hunters` enemies become killers and the rest pushers, then the fourth asks for a
    // role. With 0 or 2 hunters it becomes a Killer, with exactly 1 a CrazyKiller.
    for (int hunters : {0, 1, 2}) {
        for (int i = 0; i < 4; i++)
            battle.enemies[size_t(i)]->CurrentBotBehaviour()->ChangeBotMovementType(i < hunters ? Killer : Pusher);
        EXPECT_EQ(roleOf(battle.enemies[3]), hunters == 1 ? CrazyKiller : Killer) << hunters;
    }
}

TEST(Participant, UsedChargesStayUsedInTheNextLife) {
    // The module is added and equipped in the set-up step, so that the vessel is built with it.
    StillBattle battle({}, [] {
        SharedLogicCommand::ConsumableModule::AddModule("booster_1", 2);
        SharedLogicCommand::ConsumableModule::EquipModule(Service<RuzivevedoModule>()->GetActiveSubmarine()->SerialId,
                                                          "booster_1", 1);
    });
    // Gives an item's index among the hardpoints, which also serves as its subsystem id below. An
    // item that is not mounted gives the number of hardpoints.
    auto slotOf = [&](const char* item) {
        const auto& mounts = battle.me->HardpointSystem()->Hardpoints();
        return std::ranges::find(mounts, String(item), [](const auto& mount) { return mount->ItemId(); }) -
               mounts.begin();
    };
    auto slot = static_cast<int16_t>(slotOf("booster_1"));
    ASSERT_GT(slot, StillBattle::Turret);
    EXPECT_GT(slotOf(battle.me->Ship()->ShipDef->UltId().CStr()), slot);
    int charges = battle.Subsystem(battle.me, slot)->CurrentAmmo();
    battle.me->UseSubsystemById(slot);
    battle.Hit(battle.enemy, battle.me, 1);
    // Long enough for the vessel to come back. The subsystem is then looked up again, because the
    // new life has a vessel of its own, and the count must carry over.
    battle.Run(11);
    EXPECT_EQ(battle.Subsystem(battle.me, slot)->CurrentAmmo(), charges - 1);
}

TEST(Participant, AVolleyIsAWholeBurstAndCountsInTheScores) {
    StillBattle battle;
    std::vector<ProjectileDamage> hits = battle.Volley(battle.me, battle.enemy);
    // Fatal if it fails, since the two hits are indexed below.
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(battle.me->GetAccuracy(), 1);
    EXPECT_FLOAT_EQ(battle.me->GetTotalDamageDealt(), hits[0].Value + hits[1].Value);
    EXPECT_FLOAT_EQ(battle.enemy->GetTotalDamageTaken(), hits[0].Value + hits[1].Value);
    EXPECT_EQ(battle.me->BrawlStatsHolder()->ProjectileHitTotal(), 2);

    std::vector<float> reported;
    // The id is kept to unsubscribe, because the listener writes to a local variable and must not
    // outlive it.
    int listener =
        BrawlStatsHolder::OnBrawlTrySendState.Subscribe([&](float main, float) { reported.push_back(main); });
    // The report comes some time after the volley. Exactly one is expected, with 2 as its first
    // figure.
    battle.Run(20);
    BrawlStatsHolder::OnBrawlTrySendState.Unsubscribe(listener);
    EXPECT_EQ(reported, std::vector{2.f}); // a volley counts as one launch
}

TEST(Participant, UnsoundCallsAndStatusesChangeNothing) {
    StillBattle battle;
    auto call = [&](const char* method, auto... args) {
        // Goes through the view's remote call, the way such a message would come from another
        // client, and not straight to the method.
        battle.me->View()->Call(method, rooms::Receivers::All, args...);
    };
    // A damage that is not a number would spoil the health in every later sum, so the hit must be
    // dropped whole.
    call("Hit", NAN, 0, 0, Vec3(), battle.me->ViewId(), battle.enemy->ViewId(), false, false);
    call("SetHp", -5);
    call("ShowKillMessage", List<rooms::Value>{1}, String(""));
    // Announced before the call that reports it. "Rust" is no known status; the next call names a
    // real one but passes 0 where others give 5 or 8.
    ExpectError("There is no status");
    battle.me->PlayerStatusController()->TryApplyStatus("Rust", 5, 1, 1, battle.enemy);
    battle.me->PlayerStatusController()->TryApplyStatus("TurbineMalfunction", 0, 1, 1, battle.enemy);
    battle.Run(1);
    EXPECT_FLOAT_EQ(battle.me->GetHealthProcent(), 1);
    EXPECT_FALSE(battle.me->PlayerStatusController()->HasStatus());
}

TEST(Participant, ABotRepairsOnlyBelowHalfItsHull) {
    StillBattle battle;
    battle.enemy->Equipment()->SetItemToSlot("repair_1", 1, 2);
    // Leaves 0.6 of the hull, above half, so 12 seconds pass without a repair.
    battle.Hit(battle.me, battle.enemy, 0.4f);
    battle.Run(12);
    EXPECT_NEAR(battle.enemy->GetHealthProcent(), 0.6f, 0.01f);
    // While highlighted the vessel takes double damage: 0.1 counts as 0.2 and brings the hull from
    // 0.6 to 0.4. That is below half, so the bot repairs 0.15 and ends at 0.55. The highlight is
    // over by then as well.
    battle.enemy->SetHighlighted(2, 1);
    battle.Hit(battle.me, battle.enemy, 0.1f); // counts twice
    battle.Run(16);
    EXPECT_NEAR(battle.enemy->GetHealthProcent(), 0.4f + 0.15f, 0.01f);
    EXPECT_FALSE(battle.enemy->isHighlighted);
}

TEST(Participant, AVesselIsRebuiltAsItWasBeforeTheConnectionWasLost) {
    StillBattle battle;
    // Set before the call, since the rebuilt vessel takes its health from here.
    MultiplayerBehaviour::Instance()->shipHealthOnDisconnect = 1234;
    battle.me->View()->Call("SpawnShipAfterDisconnect", rooms::Receivers::All, Vec3(6000, -100, 0), Quat());
    battle.Run(0.5f);
    EXPECT_EQ(battle.me->GetHealth(), 1234);
    EXPECT_LT(Distance(battle.me->Ship()->Place().Position(), {6000, -100, 0}), 1);

    // The list replaces the whole equipment. The new tubes are there at once, while the turret,
    // which is not in the list, is looked for after half a second.
    battle.me->Equipment()->LoadEquipment({"Main_Ranger_t3"});
    EXPECT_EQ(battle.Subsystem(battle.me, StillBattle::Tubes)->ItemId, "Main_Ranger_t3");
    battle.Run(0.5f);
    EXPECT_FALSE(battle.Subsystem(battle.me, StillBattle::Turret));
}

TEST(Participant, ABotCannotUseWhatItUsedUpInAnEarlierLife) {
    StillBattle battle;
    // As in the test of repairs, but with 0 charges. The hull falls to 0.4, where a bot would
    // repair, and after the same 16 seconds it is still there.
    battle.enemy->Equipment()->SetItemToSlot("repair_1", 0, 2);
    battle.Hit(battle.me, battle.enemy, 0.6f);
    battle.Run(16);
    EXPECT_NEAR(battle.enemy->GetHealthProcent(), 0.4f, 0.01f);
}

TEST(Participant, TheServerMayFinishItsStartOnce) {
    StillBattle battle;
    int team = battle.me->GetTeam();
    // The first message moves the player to the other team. The second tries to move it back and
    // must be ignored, so both rounds expect the same team.
    for (int told : {1 - team, team}) {
        rooms::PropertyTable content{{"vid", battle.me->ViewId()}, {"team", told}, {"spid", 0}};
        battle.game.Get<RoomClient>()->OnEvent(5, content, 0);
        battle.Run(0.1f);
        EXPECT_EQ(battle.me->GetTeam(), 1 - team);
    }
}

TEST(Participant, AKillReachesQuestsAndRewardsOfThatBattleOnly) {
    StillBattle battle;
    battle.Hit(battle.me, battle.enemy, 1);
    battle.Run(1);
    battle.me->ExitMatch();
    MultiplayerUtilities::BackToHangar();
    // The tracked rewards must outlast the way back to the hangar, where they are read; the start
    // of the next battle at the end of the test clears them.
    ASSERT_TRUE(battle.game.Until([] { return Utilities::IsMainMenu; }, 30));
    ASSERT_EQ(RewardTracker::instance->GetTrackedRewards().Count(), 1);
    EXPECT_EQ(RewardTracker::instance->GetTrackedRewards()[0]->GetDisplayName(), "Boat sunk");
    EXPECT_EQ(RewardTracker::instance->GetRewardDetails("Kil")->LocalizedName, "Boat sunk");
    List<CurrencyCost> won =
        RewardTracker::instance->AddBattleReward(RewardSource::TDMWin, true)->GetEarningsWithMultiplayer();
    ASSERT_EQ(won.Count(), 1);
    // At level 10 this would be 100, the same as the SOFT row for TDMWin in the table of
    // BattleRewards.
    EXPECT_EQ(won[0].Cost, 5 * Utilities::GetPlayerLevel() + 50);
    auto hunter = battle.game.Get<QuestModule>()->QuestStates().Find(
        [](const auto& quest) { return quest->Id == "achievement_kill_enemies_any_1"; });
    EXPECT_EQ(hunter->Completed, 1);
    battle.game.Play("battle team");
    EXPECT_FALSE(RewardTracker::instance->AnyRewardsRecived());
}

TEST(Participant, OfflineATutorialBotFiresAndSinks) {
    SteppedGame game;
    game.Play("battle tutorial");
    Ref<PlayerController> me = PlayerController::GlobalPlayer;
    Ref<engine::Object> place = engine::Object::Create("Spawner");
    // The spawner stands 150 ahead of the player and faces it, so the bot begins with its target
    // in front.
    place->Place().SetPosition(me->Place().Position() + me->Place().Forward() * 150);
    place->Place().SetForward(-me->Place().Forward());
    Ref<BotSpawner> spawner = place->Add<BotSpawner>();
    spawner->SpawnBot(300);
    // The bot is found by its fixed view id, 50.
    Ref<PlayerController> bot = PlayerController::FindPlayerController(50);
    ASSERT_TRUE(game.Until([&] { return bot->IsSpawned(); }, 1));
    game.App().Run(0.5f);
    EXPECT_TRUE(bot->IsMyBot());
    EXPECT_NE(bot->GetTeam(), me->GetTeam());
    EXPECT_EQ(bot->GetHealth(), 300);
    EXPECT_FALSE(bot->IsInvulnerable());
    EXPECT_TRUE(game.Until([&] { return me->GetHealthProcent() < 1; }, 15));

    // Exactly the health the bot was given, so this one hit sinks it. After 12 seconds it must not
    // have come back.
    bot->Ship()->Fireable()->Damage({300, 0, 0, me, 0, 1, me->ViewId(), {}}, false, true);
    game.App().Run(12);
    EXPECT_FALSE(bot->IsSpawned());
}

TEST(SlotInfo, PacksAsOthersReadIt) {
    // The first number fills the upper 32 bits: 0x3E9 is 1001. The second is multiplied by 512, so
    // 5 gives 0xA00, and the two flags add 1 and 2. For -1 and 3 the sum is -4294967296 + 1536 =
    // -4294965760, so the sign survives the packing.
    const std::pair<SlotInfo, int64_t> cases[] = {{{1001, 5, true, false}, 0x3E900000A01},
                                                  {{-1, 3, false, false}, -4294965760},
                                                  {{2001, 12, false, true}, 0x7D100001802}};
    for (auto [slot, packed] : cases) {
        EXPECT_EQ(slot.ToLong(), packed);
        EXPECT_EQ(SlotInfo::FromLong(packed), slot);
    }
}

TEST(ScoreLines, AreOneWhenTheirVesselIs) {
    // The kills differ, yet the lines are equal because just the id counts.
    EXPECT_TRUE(PlayerScoresComparer::Equals({.kills = 1, .id = 1001}, {.kills = 2, .id = 1001}));
    EXPECT_FALSE(PlayerScoresComparer::Equals({.id = 1001}, {.id = 2001}));
}

TEST(BattleRewards, OnlyGoldFollowsTheDefinition) {
    using enum RewardSource;
    using enum CurrencyType;
    const struct {
        RewardSource source;
        CurrencyType currency;
        int level, worth;
    } cases[] = {{TDMWin, HARD, 10, 200},  {TDMWin, SOFT, 10, 100}, {Assist, HARD, 1, 2},
                 {Kill, EXPIRIENCE, 9, 0}, {MVP, HARD, 7, 35},      {MVP, KEYS, 7, 0}};
    // The gold for MVP follows the definition, 5 times level 7 giving 35. The experience for a
    // kill is 0 although the definition holds 10.
    S::RewardDef def{.SoftCurrency = 10, .HardCurrency = 5, .Exp = 10};
    for (auto [source, currency, level, worth] : cases)
        EXPECT_EQ(RewardValueCalculator::GetRewardValue(source, currency, def, level), worth) << EnumText(source);

    RewardMessage gold("", "", nullptr, New<S::RewardDef>({.HardCurrency = 5}));
    EXPECT_EQ(std::pair(gold.Amount(), gold.CurrencyType()), std::pair(5, HARD));
}

TEST(OlderRecords, AreSavedWithTheProfile) {
    SteppedGame game({.as = PresetPlayer::veteran});
    PlayerShipSlots::Instance()->GenerateOwnedShips();
    auto boats = game.Get<RuzivevedoModule>()->GetAllRuzivevedo(false);
    EXPECT_EQ(PlayerShipSlots::Instance()->OwnedShips.Count(), boats.Count());
    EXPECT_EQ(PlayerPrefsExtended::GetInt("SLOT_SHIP_CODE0"), boats[0]->SerialId);

    Currency gold, loaded;
    gold.Type = loaded.Type = CurrencyType::HARD;
    // The sum of 20 and INT32_MAX would overflow, so it has to stop at INT32_MAX. `loaded` has the
    // same type and reads that figure back, which shows that AddValue has already saved it.
    gold.SetValue(20);
    gold.AddValue(INT32_MAX);
    loaded.Load();
    EXPECT_EQ(loaded.Value(), INT32_MAX);
    EXPECT_EQ(CurrencyConversion().NeedConvertForBuy(25), 3);
    Level level;
    level._levelName = "HQ";
    EXPECT_EQ(level.LocalizedName(), "Headquarters");

    Ref<engine::Object> holder = engine::Object::Create("Inventory");
    Ref<PlayerInventory> inventory = holder->Add<PlayerInventory>();
    InventoryItem rope{"rope", 2};
    inventory->SaveItem(rope);
    EXPECT_TRUE(inventory->HasSavedItemById(rope));
    inventory->DeleteItem(rope);
    EXPECT_FALSE(inventory->HasSavedItemById(rope));

    Ref<CurrencyOffer> offer = holder->Add<CurrencyOffer>();
    // The level is counted as a cost too: the level magnitude is 3, while the cost magnitude is 3
    // + 100 = 103.
    offer->GetCosts().Add(New<CurrencyCost>(CurrencyType::LEVEL, 3));
    offer->GetCosts().Add(New<CurrencyCost>(CurrencyType::SOFT, 100));
    EXPECT_EQ(std::pair(offer->GetLevelMagnitude(), offer->GetCostMagnitude()), std::pair(3, 103));
    // StatMultiplayer takes its factor from the item on the same object, so the stat is set first.
    holder->Add<EquippableInventoryItem>()->Stats.Set("StatMultiply", 1.5f);
    EXPECT_EQ(holder->Add<StatMultiplayer>()->GetStatMultiplyFactor(), 1.5f);
}
