/*
 * Runs the core with the shipped tables: a new player, the list of commands, and the step from a
 * profile of version 1 to the present one. The migration tests build an old profile, give it to a
 * core, call SerializedState so that the profile holds the outcome, and then read single module
 * states out of the profile with StateOf.
 */
#include "sharedlogic/engine/SharedLogicCore.h"
#include "tests/ExpectError.h"

#include "base/MessagePack.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/sharedlogic/layouts/AllRecords.h"
#include "tools/tablecheck/ShippedTables.h"

#include <gtest/gtest.h>
#include <set>

namespace {

Ref<SharedLogicCore> NewPlayer() {
    return New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()), ShippedDefinitions());
}

// The item class is not derived from T, so the caller has to pass the one that matches.
template <class T> Ref<T> MakeItem(int32_t serialId, ItemClass itemClass, const String& id) {
    auto item = New<T>();
    item->SerialId = serialId;
    item->ItemClass = itemClass;
    item->ItemId = id;
    return item;
}

// A profile from the time when the storage kept items of all kinds.
Ref<UserProfile> ProfileOfVersionOne(const RuzivevedoModuleState& fleet) {
    // Reading the bytes back gives a profile that shares nothing with the core it came from. It
    // holds a new player's states, and the lines below replace those that the migration works on.
    auto profile = MessagePack::Read<Ref<UserProfile>>(NewPlayer()->SerializedState());
    auto blueprint = MakeItem<SubmarineBlueprintItem>(1, ItemClass::SubmarineBlueprint, "");
    blueprint->Type = SubmarineBlueprintType::Hull;
    blueprint->Tier = 1;
    const String& boatId = ShippedDefinitions()->SubmarineDefs[0]->Id;
    auto boat = MakeItem<SubmarineItem>(3, ItemClass::Submarine, boatId);
    // Both modules have the id of the second slot, and none has that of the first. After the
    // migration the second slot counts them: ModulesContexts[1] has the amount 2.
    boat->Modules = {MakeItem<ConsumableModuleItem>(4, ItemClass::ConsumableModule, "fitted"),
                     MakeItem<ConsumableModuleItem>(5, ItemClass::ConsumableModule, "fitted")};
    boat->ModuleSlots = {"used up", "fitted"};
    SpecialOffersModuleState offers; // a record for each time that one was made
    // Two records of one offer, which the migration has to join into one: the later time 9, one
    // use and one view.
    offers.Offers = {{.OfferId = "offer_boat_1", .AddTimestamp = 9, .Used = true},
                     {.OfferId = "offer_boat_1", .AddTimestamp = 5, .IsView = true}};
    profile->ModulesDict.Set("RuzivevedOpecialOffersModule", MessagePack::Write(offers));
    StorageModuleState storage;
    storage.Items = {blueprint,
                     MakeItem<ConsumableModuleItem>(2, ItemClass::ConsumableModule,
                                                    ShippedDefinitions()->ConsumableModuleDefs[0]->Id),
                     boat};
    profile->ModulesDict.Set("StorageModule", MessagePack::Write(storage));
    profile->ModulesDict.Set("BlueprintModule", MessagePack::Write(BlueprintModuleState()));
    profile->ModulesDict.Set("ConsumableModule", MessagePack::Write(ConsumableModuleState()));
    profile->ModulesDict.Set("RuzivevedoModule", MessagePack::Write(fleet));
    // The core writes the present version into what it saves, so the copy has to be set back or no
    // step would run.
    profile->Version = 1;
    return profile;
}

// Reads what the profile holds, not the live module, so the core has to have written its states
// first.
template <class T> T StateOf(const Ref<UserProfile>& profile, const char* module) {
    return MessagePack::Read<T>(profile->ModulesDict.At(module));
}

} // namespace

TEST(SharedLogicCoreTest, StartsANewPlayer) {
    auto host = NewPlayer();
    // A module added or taken away has to change this number too.
    EXPECT_EQ(host->SerializableModules().size(), 42u);
    host->GetModule<PlayerIdentity>()->SetPlayerName("Nemo");
    EXPECT_EQ(host->PlayerName(), "Nemo");

    Bytes saved = host->SerializedState();
    EXPECT_EQ(MessagePack::Read<UserProfile>(saved).Version, SharedLogicCore::PresentProfileVersion);
    // A fork starts from the bytes alone, so equal bytes and hashes show that nothing was lost on
    // the way.
    auto fork = host->Fork(saved);
    EXPECT_EQ(fork->SerializedState(), saved);
    EXPECT_EQ(fork->PlayerName(), "Nemo");
    EXPECT_EQ(fork->GetStateControlHash(), host->GetStateControlHash());
}

// Compares the list and the bindings both ways: each row has to find a binding of the same record,
// and each binding has to be in the list.
TEST(SharedLogicCoreTest, KnowsEveryCommand) {
    std::set<const record::RecordType*> listed;
    for (const CommandIdRow& row : AllCommands()) {
        // Rows hold unsigned ids and bindings are found by signed ones: 0xa1f83d95 becomes
        // -1577566827.
        const CommandBinding* binding = CommandBinding::Find(static_cast<int32_t>(row.id));
        ASSERT_TRUE(binding) << row.type->item->record->name;
        EXPECT_EQ(binding->record, row.type->item->record);
        listed.insert(binding->record);
    }
    // A command bound but not listed would escape the layout test, which takes commands from
    // AllCommands. The message gives the row to add, with the id as unsigned hex.
    for (const CommandBinding* binding : CommandBinding::All())
        EXPECT_TRUE(listed.contains(binding->record) || binding->module == "ShopModule" ||
                    binding->module == "PurseModule") // these are a test's own
            << fmt::format("AllCommands.cpp lacks ROW({}, {:#010x})", binding->record->name,
                           static_cast<uint32_t>(binding->id));
}

TEST(SharedLogicCoreTest, MovesOldItemsIntoTheirModules) {
    auto profile = ProfileOfVersionOne(RuzivevedoModuleState());
    SharedLogicCore host(profile, ShippedDefinitions());
    // The result is dropped, since the checks below read the profile instead.
    host.SerializedState();
    EXPECT_EQ(profile->Version, SharedLogicCore::PresentProfileVersion);
    // The three items of the old storage went one each to the blueprints, the consumables and the
    // fleet.
    EXPECT_TRUE(StateOf<StorageModuleState>(profile, "StorageModule").Items.IsEmpty());
    EXPECT_EQ(StateOf<BlueprintModuleState>(profile, "BlueprintModule").Blueprints.Count(), 1);
    EXPECT_EQ(StateOf<ConsumableModuleState>(profile, "ConsumableModule").Consumbles.Count(), 1);
    auto boats = StateOf<RuzivevedoModuleState>(profile, "RuzivevedoModule").Storage;
    ASSERT_EQ(boats.Count(), 1);
    EXPECT_EQ(boats[0]->ModulesContexts[1]->Amount, 2);
    auto offers = StateOf<SpecialOffersModuleState>(profile, "RuzivevedOpecialOffersModule").Offers;
    ASSERT_EQ(offers.Count(), 1);
    EXPECT_EQ(std::tuple(offers[0].AddTimestamp, offers[0].UsedCount, offers[0].ViewedCount, offers[0].IsActive),
              std::tuple(9, 1, 1, false));
}

// The boat already in the fleet makes a step fail. The core is still built without throwing, but
// the profile has to stay at version 1 with all three items in the storage, and the blueprint must
// not turn up in its new module as well, or it would be there twice.
TEST(SharedLogicCoreTest, LeavesEverythingInPlaceWhenAStepFails) {
    ExpectError("Error while migrating");
    RuzivevedoModuleState fleet;
    fleet.Storage = {MakeItem<SubmarineItem>(9, ItemClass::Submarine,
                                             ShippedDefinitions()->SubmarineDefs[0]->Id)}; // not to be there yet
    auto profile = ProfileOfVersionOne(fleet);
    SharedLogicCore host(profile, ShippedDefinitions());
    host.SerializedState();
    EXPECT_EQ(profile->Version, 1);
    EXPECT_EQ(StateOf<StorageModuleState>(profile, "StorageModule").Items.Count(), 3);
    EXPECT_TRUE(StateOf<BlueprintModuleState>(profile, "BlueprintModule").Blueprints.IsNullOrEmpty());
}
