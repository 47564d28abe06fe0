#include "base/MessagePack.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/CustomizationModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/StorageModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "tests/sharedlogic/TestPlayer.h"

namespace {

// The active boat of the player itself, not the copy that screens get.
SubmarineItem& ActiveBoat(const TestPlayer& player) {
    const RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    return *fleet.GetSubmarine(fleet.ActiveSubmarineIndex());
}

void GiveMoney(TestPlayer& player) {
    for (MoneyType type : {MoneyType::MoneyTypeIngame, MoneyType::MoneyTypeReal})
        player.Get<MoneyModule>().Add(type, 1'000'000, "Test", "");
}

} // namespace

TEST(Fleet, FatigueRecoversLevelByLevel) {
    TestPlayer player;
    SubmarineItem& boat = ActiveBoat(player);
    boat.FatigueLevel = 2; // recovers in 3600 s, then 1800 s
    boat.LastFatigueLvlUpTimestamp = player.now.Ticks();
    DateTime start = player.now;
    for (auto [seconds, level] : {std::pair(3599, 2), {3600, 1}, {5399, 1}, {5400, 0}}) {
        player.now = start.AddSeconds(seconds);
        player.Run(S::RuzivevedoModule_RecalcFatigue{0});
        EXPECT_EQ(boat.FatigueLevel, level) << seconds;
    }
    for (int battle = 0; battle < 6; ++battle) player.Run(S::RuzivevedoModule_AddFatigue{}); // Durability 6
    EXPECT_EQ(boat.FatigueLevel, 1);
    GiveMoney(player);
    player.Run(S::RuzivevedoModule_ResetFatigue{0, false});
    EXPECT_EQ(boat.FatigueLevel, 0);
    EXPECT_EQ(player.Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeReal), 1'000'000 - 2);
    player.Run(S::RuzivevedoModule_SetAdsTimeStamp{});
    EXPECT_EQ(player.Get<RuzivevedoModule>().GetAdsCooldown(player.now.AddHours(25)), TimeSpan(-1, 0, 0));
}

// It comes as the client has it, and the server works through the levels.
TEST(Fleet, ABoatSentToTheDockIsNeverMoreWornThanCanBe) {
    for (int32_t level : {INT32_MAX, INT32_MIN}) {
        TestPlayer player;
        GiveMoney(player);
        player.Run(S::RuzivevedoModule_BuyNextSlot{});
        auto sent = New<SubmarineItem>(ActiveBoat(player));
        sent->FatigueLevel = level;
        sent->LastFatigueLvlUpTimestamp = player.now.AddDays(1).Ticks();
        player.Run(S::RuzivevedoModule_TransferSubmarineToHQ{sent});
        auto& fleet = player.Get<RuzivevedoModule>();
        const int32_t worn = level > 0 ? fleet.GetMaxFatigue(sent->ItemId) : 0;
        EXPECT_EQ(fleet.GetSubmarine(1)->FatigueLevel, worn);
        SubmarineItem& boat = ActiveBoat(player);
        boat.FatigueLevel = level; // from a damaged state
        boat.LastFatigueLvlUpTimestamp = player.now.Ticks();
        player.Run(S::RuzivevedoModule_RecalcFatigue{0});
        EXPECT_EQ(boat.FatigueLevel, worn);
    }
}

TEST(Fleet, BonusesOfUpgradesAndPerksAddUp) {
    TestPlayer player;
    SubmarineItem& boat = ActiveBoat(player);
    boat.HullLevel = 3; // 1.09
    boat.Perks = {ShippedDefinitions()->PerkDefs[0]->Id};
    const PerkDef& perk = *ShippedDefinitions()->PerkDefs[0];
    RuzivevedOtats stats = player.Get<RuzivevedoModule>().GetStats(player.Get<RuzivevedoModule>().GetActiveSubmarine());
    float base = player.Get<RuzivevedoModule>().GetSubmarineDef(boat.ItemId)->Health;
    EXPECT_FLOAT_EQ(stats.Health, base * (1.09f + (perk.Health - 1)));
    EXPECT_EQ(stats.Speed, player.Get<RuzivevedoModule>().GetSubmarineDef(boat.ItemId)->Speed * perk.Speed);
}

TEST(Fleet, ARewardBoatIsNeverLost) {
    TestPlayer player;
    RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    while (fleet.SlotAvailableToBuy()) fleet.GiveSubmarine("east_t1_2");
    int32_t extra = fleet.GiveSubmarine("west_t1_1"); // no slot is left
    ASSERT_TRUE(fleet.GetSubmarineBySerialId(extra));
    EXPECT_FALSE(fleet.GetItemBySerialId(extra));

    // While a hangar boat is parked, rewards take the active slot one after another; each must survive.
    player.Run(S::BasesModule_Init{});
    player.Run(S::RuzivevedoModule_SaveActiveBoat{});
    int32_t parked = ActiveBoat(player).SerialId, first = fleet.GiveSubmarine("west_t1_2"),
            second = fleet.GiveSubmarine("west_t1_2");
    EXPECT_EQ(ActiveBoat(player).SerialId, second);
    player.Run(S::BasesModule_RefreshHQState{}); // its copies of the hangar do not hold a boat
    player.Run(S::RuzivevedoModule_LoadSavedSubmarine{});
    EXPECT_EQ(ActiveBoat(player).SerialId, parked);
    EXPECT_TRUE(fleet.GetSubmarineBySerialId(first));
    EXPECT_TRUE(fleet.GetSubmarineBySerialId(second));
}

TEST(Fleet, ABoatPaidWhileABasesBoatIsLookedAtStandsInTheHangarAfterwards) {
    for (bool isStored : {false, true}) { // as older versions left it
        TestPlayer player;
        GiveMoney(player);
        RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
        player.Run(S::BasesModule_Init{});
        while (fleet.GetEmptySlot() >= 0) fleet.GiveSubmarine("east_t1_2");
        int32_t berths = fleet.SlotsCount(), parked = ActiveBoat(player).SerialId;
        ASSERT_TRUE(fleet.SlotAvailableToBuy());
        if (isStored) {
            player.Run(S::RuzivevedoModule_BuySubmarine{"west_t2_prem"});
        } else {
            player.Run(S::RuzivevedoModule_SaveActiveBoat{});
            fleet.GiveSubmarine("west_t2_prem");
            player.Run(S::RuzivevedoModule_LoadSavedSubmarine{});
        }
        player.Run(S::MigrationModule_OnUserLogin{});
        EXPECT_EQ(ActiveBoat(player).SerialId, parked);
        EXPECT_EQ(fleet.SlotsCount(), berths + 1);
        EXPECT_EQ(fleet.GetSubmarine(berths)->ItemId, "west_t2_prem");
    }
}

TEST(Fleet, StoredBoatsMoveIntoBerthsThatComeFree) {
    const std::function<void(TestPlayer&, int32_t other)> waysToRoom[] = {
        [](TestPlayer& player, int32_t other) { player.Run(S::RuzivevedoModule_SaleSubmarine{other}); },
        [](TestPlayer& player, int32_t) { player.Run(S::RuzivevedoModule_BuyNextSlot{}); },
        [](TestPlayer& player, int32_t) { player.Run(S::ExperienceModule_SetLevel{3}); },
    };
    for (const auto& makeRoom : waysToRoom) {
        TestPlayer player;
        GiveMoney(player);
        RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
        player.Run(S::MigrationModule_OnUserLogin{});
        int32_t first = player.Run(S::RuzivevedoModule_BuySubmarine{"west_t1_1"});
        int32_t second = player.Run(S::RuzivevedoModule_BuySubmarine{"west_t1_2"});
        player.Run(S::MigrationModule_OnUserLogin{}); // one berth is free
        EXPECT_TRUE(fleet.GetItemBySerialId(first));
        EXPECT_FALSE(fleet.GetItemBySerialId(second));
        makeRoom(player, first);
        EXPECT_TRUE(fleet.GetItemBySerialId(second));
    }
}

TEST(Fleet, NothingIsBoughtWithoutItsPrice) {
    TestPlayer player;
    player.Run(S::CustomizationModule_BuyColorForReal{"color_1", 5, 100'000});
    EXPECT_EQ(player.Get<CustomizationModule>().GetColorAmount("color_1"), 0);
    player.Run(S::SubmarineUpgradesModule_TryRefundBlueprints{MoneyType::MoneyTypeReal, 0, SubmarineBlueprintType::Hull,
                                                              1, 999});
    EXPECT_EQ(player.Get<BlueprintModule>().GetSubmarineBlueprintsAmount(SubmarineBlueprintType::Hull, 1), 0);
}

TEST(Fleet, DecalsComeWithLevelsOrGrants) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.LockerDefs.Add(New<LockerDef>({.LockerType = LockerType::Decal, .Tag = "decal_prize"}));
    }));
    LockerModule& lockers = player.Get<LockerModule>();
    EXPECT_TRUE(lockers.IsLocked("decal_prize"));
    player.Run(S::ExperienceModule_SetLevel{2});
    EXPECT_TRUE(lockers.GetUnlockedList().Contains("decal_1"));
}

TEST(Fleet, ABoatBoughtForABaseLeavesTheHangarAsItWas) {
    TestPlayer player;
    GiveMoney(player);
    player.Get<MoneyModule>().Add(MoneyType::MoneyTypeMaterials, 1000, "Test", "");
    RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    BasesModule& bases = player.Get<BasesModule>();
    player.Run(S::BasesModule_Init{});
    player.Run(S::BasesModule_BuyNewBase{"BaseName1", "Base1BuildSoft", "Base1BuildMats"});
    int32_t slot = fleet.ActiveSubmarineIndex(), parked = ActiveBoat(player).SerialId;
    String model = ActiveBoat(player).ItemId;

    player.Run(S::RuzivevedoModule_SaveActiveBoat{});
    ActiveBoat(player).HullLevel = 1; // what changes until the purchase stays
    player.Run(S::RuzivevedoModule_BuyAndEquipSubmarine{"east_t1_2", slot});
    int32_t bought = ActiveBoat(player).SerialId;
    player.Run(S::BasesModule_TransferBoat{fleet.GetActiveSubmarine(), "HQ", "BaseName1", true});
    player.Run(S::RuzivevedoModule_CleanDuplicateStorageBoats{});
    player.Run(S::RuzivevedoModule_LoadSavedSubmarine{});
    EXPECT_EQ(ActiveBoat(player).SerialId, parked);
    EXPECT_EQ(ActiveBoat(player).HullLevel, 1);
    EXPECT_EQ(fleet.GetRuzivevedoById(model).Count(), 1); // no second record of it in storage
    EXPECT_FALSE(fleet.GetSubmarineBySerialId(bought));
    EXPECT_EQ(bases.GetAvailableBoatsIds("BaseName1")[0]->SerialId, bought);
}

TEST(Fleet, APerkThatIsStillToBeChosenWaitsForItsBoat) {
    TestPlayer player;
    GiveMoney(player);
    RuzivevedoModule& fleet = player.Get<RuzivevedoModule>();
    const PerksModule& perks = player.Get<PerksModule>();
    player.Run(S::RuzivevedoModule_BuyNextSlot{});
    int32_t slot = fleet.GetEmptySlot();
    player.Run(S::RuzivevedoModule_BuyAndEquipSubmarine{"west_t1_1", slot});
    Ref<SubmarineItem> boat = fleet.GetSubmarine(slot);
    player.Run(S::PerksModule_LevelUp{boat, 5});
    List<String> offered = perks.PerksToChoose(boat->SerialId);
    ASSERT_FALSE(offered.IsEmpty());
    player.Run(S::RuzivevedoModule_TransferSubmarineFromHQ{boat->SerialId});
    ASSERT_FALSE(fleet.GetSubmarine(slot));
    player.Run(S::RuzivevedoModule_TransferSubmarineToHQ{boat});
    EXPECT_EQ(perks.PerksToChoose(fleet.GetSubmarine(slot)->SerialId), offered);
}

TEST(Fleet, TwoPricesInOneCurrencyMustFitTogether) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.PriceDefs.Add(New<PriceDef>({.Id = "collection", .CurrencyAmount = 1000}));
        tables.LockerDefs.Add(
            New<LockerDef>({.LockerType = LockerType::Collection, .Tag = "east_t1_2", .LockDefId = "collection"}));
        auto boat = New<SubmarineDef>(*tables.SubmarineDefDict.At("east_t1_2")); // 1500
        boat->LockerTagId = "east_t1_2";
        tables.SubmarineDefs = tables.SubmarineDefs.Copy();
        tables.SubmarineDefs[tables.SubmarineDefs.FindIndex([](const auto& def) { return def->Id == "east_t1_2"; })] =
            boat;
        tables.PriceDefs = tables.PriceDefs.Copy();
    }));
    EXPECT_THROW(player.Run(S::RuzivevedoModule_BuySubmarine{"east_t1_2"}), Error);
    EXPECT_EQ(player.Get<MoneyModule>().GetAmount(MoneyType::MoneyTypeIngame), 2000);
}

TEST(Fleet, PaintOfOlderProfilesMovesOntoTheBoatsTwentyAtATime) {
    TestPlayer player;
    auto& paints = player.Get<CustomizationModule>();
    auto older = paints.RawState();
    older->EquippedInfoList = {};
    for (int i = 0; i < 21; i++) older->EquippedInfoList.Add(paints.AddDefaultInfoItem("boat-0"));
    for (const char* boat : {"boat-0", "boat-1", "boat-9", "boat", ""}) // then an empty berth, and three that are none
        older->EquippedInfoList.Add(
            {.BoatId = boat, .EquippedColorId = Format("on {}", boat), .EquippedDecalId = "skull"});
    paints.SetSerializedState(MessagePack::Write(older));
    for (int left : {6, 0}) {
        player.Run(S::CustomizationModule_MigrateCustomization{});
        EXPECT_EQ(paints.GetMigratedEqInfoCount(), left);
    }
    EXPECT_EQ(ActiveBoat(player).EqCustomization.EquippedColorId, "on boat-0");
    EXPECT_EQ(ActiveBoat(player).EqCustomization.EquippedDecalId, "skull");
}

TEST(Storage, KeepsItemsOfOneKindUpToItsCap) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.SettingDefs.RemoveAll([](const auto& row) { return row->Id == "StorageCapByType"; });
        tables.SettingDefs.Add(New<SettingDef>({.Id = "StorageCapByType", .Value = "2"}));
    }));
    auto& storage = player.Get<StorageModule>();
    String told = "";
    storage.OnItemAdded.Subscribe([&](Ref<Item> item) { told = told + item->ItemId + " "; });
    storage.OnItemCapReached.Subscribe([&](String id) { told = told + "full of " + id; });
    auto make = [](const char* id, int32_t serial) {
        auto item = New<ConsumableModuleItem>();
        item->ItemId = id;
        item->SerialId = serial;
        return item;
    };
    for (const char* id : {"rope", "rope", "rope", "tar"}) storage.AddItem(make(id, storage.AllocateSerialId()));
    player.Host().OnExecuteScheduled();
    EXPECT_EQ(told, "rope rope tar full of rope");

    storage.ReplaceItemState(make("tar", 2));
    EXPECT_TRUE(storage.IsCapReached("tar"));
    EXPECT_TRUE(storage.RemoveItemById("rope"));
    EXPECT_FALSE(storage.RemoveItemById("rope"));
    EXPECT_EQ(player.Run(S::StorageModule_RemoveItem{4}), 1);
    EXPECT_EQ(storage.CountItemsById("tar"), 1);
    EXPECT_EQ(storage.GetItemBySerialId(2)->ItemId, "tar");
}

TEST(Upgrades, BlueprintsRaiseTheChanceAlongTheSteps) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.UpgradeBlueprintChancesDefs = {
            New<UpgradeBlueprintChancesDef>({.MaxUpgradeValue = 0.6f, .ValueAdd = 0.05f}),
            New<UpgradeBlueprintChancesDef>({.MaxUpgradeValue = 0.8f, .ValueAdd = 0.03f}),
            New<UpgradeBlueprintChancesDef>({.MaxUpgradeValue = 1, .ValueAdd = 0.02f})};
    }));
    ActiveBoat(player).HullLevel = 6; // 0.5 to the next
    const SubmarineUpgradesModule& upgrades = player.Get<SubmarineUpgradesModule>();
    EXPECT_EQ(upgrades.GetBlueprintChanceUpgrade(SubmarineBlueprintType::Hull, 3).ToString(), "0.63");
    EXPECT_GE(upgrades.GetBlueprintChanceUpgrade(SubmarineBlueprintType::Hull, 1000),
              Decimal::Parse("0.99")); // and ends there
    ActiveBoat(player).HullLevel = 8;
    EXPECT_TRUE(
        upgrades.HasUpgradeMaxLevel(SubmarineBlueprintType::Hull, player.Get<RuzivevedoModule>().GetActiveSubmarine()));
}

TEST(Perks, TheLastOfAPoolIsNeverOffered) {
    TestPlayer player(ChangedDefinitions([](Definitions& tables) {
        tables.PerkDefShorts = {};
        for (const char* id : {"a", "b", "c", "d"})
            tables.PerkDefShorts.Add(New<PerkDefShort>({.Id = id, .PoolTag = "pool"}));
        tables.PerkTriggerDefs = {
            New<PerkTriggerDef>({.Id = "t", .SubmarineLevel = 5, .PoolTag = "pool", .AmountToGet = 2})};
    }));
    const PerksModule& perks = player.Get<PerksModule>();
    auto boat = player.Get<RuzivevedoModule>().GetActiveSubmarine();
    for (int i = 0; i < 50; ++i) {
        player.Run(S::PerksModule_LevelUp{boat, 5});
        List<String> offered = perks.PerksToChoose(boat->SerialId);
        ASSERT_EQ(offered.Count(), 2);
        EXPECT_FALSE(offered.Contains("d"));
        player.Run(S::PerksModule_ChoosePerk{boat->SerialId, offered[0]});
        EXPECT_TRUE(perks.PerksToChoose(boat->SerialId).IsEmpty());
    }
}

TEST(Consumables, LoadedUnitsLeaveTheStockAndComeBack) {
    TestPlayer player;
    const ConsumableModule& modules = player.Get<ConsumableModule>();
    int32_t boat = ActiveBoat(player).SerialId;
    player.Run(S::ConsumableModule_AddModule{"torp_heavy_1", 5});
    player.Run(S::ConsumableModule_AddModule{"torp_fire_1", 5});
    player.Run(S::ConsumableModule_EquipModule{boat, "torp_heavy_1", 1}); // three fit into a slot
    EXPECT_EQ(modules.GetConsumableAmount("torp_heavy_1"), 2);
    player.Run(S::ConsumableModule_ConsumeModule{boat, "torp_heavy_1"});
    player.Run(S::ConsumableModule_Refill{boat});
    EXPECT_EQ(modules.GetConsumableAmount("torp_heavy_1"), 1);
    List<String> told; // what shows the boat follows the last event
    modules.OnModuleEquiped.Subscribe([=](String id, ModuleSlotType) { told.Add("in " + id); });
    modules.OnModuleUnequiped.Subscribe([=](String id, ModuleSlotType) { told.Add("out " + id); });
    player.Run(S::ConsumableModule_ChangeModule{boat, "torp_heavy_1", "torp_fire_1", 1});
    EXPECT_EQ(told, (List<String>{"out torp_heavy_1", "in torp_fire_1"}));
    EXPECT_EQ(modules.GetConsumableAmount("torp_heavy_1"), 4);
    EXPECT_EQ(modules.GetConsumableAmount("torp_fire_1"), 2);
    EXPECT_EQ(player.Run(S::ConsumableModule_UnequipModule{boat, "torp_heavy_1", 1}), 0); // another lies there
}
