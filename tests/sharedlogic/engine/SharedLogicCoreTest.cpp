#include "game/sharedlogic/engine/SharedLogicCore.h"

#include "base/MessagePack.h"
#include "game/sharedlogic/engine/DefaultStateFactory.h"
#include "game/sharedlogic/engine/ModuleType.h"
#include "game/sharedlogic/modules/PlayerIdentity.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

Ref<Definitions> GameTables() {
    static Ref<Definitions> tables = [] {
        Map<String, String> pages;
        for (std::string_view page : Definitions::PageNames()) {
            std::ifstream file(fmt::format("assets/tables/{}.json", page));
            pages.Set(String(page), String(std::string(std::istreambuf_iterator<char>(file), {})));
        }
        auto read = New<Definitions>();
        read->ReadPages(pages);
        return read;
    }();
    return tables;
}

Ref<SharedLogicCore> NewPlayer() {
    return New<SharedLogicCore>(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()), GameTables());
}

template <class T> Ref<T> MakeItem(int32_t serialId, ItemClass itemClass, const String& id) {
    auto item = New<T>();
    item->SerialId = serialId;
    item->ItemClass = itemClass;
    item->ItemId = id;
    return item;
}

// A profile from the time when the storage kept items of all kinds.
Ref<UserProfile> ProfileOfVersionOne(const RuzivevedoModuleState& fleet) {
    auto profile = MessagePack::Read<Ref<UserProfile>>(NewPlayer()->SerializedState());
    auto blueprint = MakeItem<SubmarineBlueprintItem>(1, ItemClass::SubmarineBlueprint, "");
    blueprint->Type = SubmarineBlueprintType::Hull;
    blueprint->Tier = 1;
    const String& boatId = GameTables()->SubmarineDefs[0]->Id;
    StorageModuleState storage;
    storage.Items = {blueprint, MakeItem<ConsumableModuleItem>(2, ItemClass::ConsumableModule, GameTables()->ConsumableModuleDefs[0]->Id),
                     MakeItem<SubmarineItem>(3, ItemClass::Submarine, boatId)};
    profile->ModulesDict.Set("StorageModule", MessagePack::Write(storage));
    profile->ModulesDict.Set("BlueprintModule", MessagePack::Write(BlueprintModuleState()));
    profile->ModulesDict.Set("ConsumableModule", MessagePack::Write(ConsumableModuleState()));
    profile->ModulesDict.Set("RuzivevedoModule", MessagePack::Write(fleet));
    profile->Version = 1;
    return profile;
}

template <class T> T StateOf(const Ref<UserProfile>& profile, const char* module) {
    return MessagePack::Read<T>(profile->ModulesDict.At(module));
}

} // namespace

TEST(SharedLogicCoreTest, StartsANewPlayer) {
    auto host = NewPlayer();
    EXPECT_EQ(host->SerializableModules().size(), 42u);
    host->GetModule<PlayerIdentity>()->SetPlayerName("Nemo");
    EXPECT_EQ(host->PlayerName(), "Nemo");

    Bytes saved = host->SerializedState();
    EXPECT_EQ(MessagePack::Read<UserProfile>(saved).Version, 3);
    auto fork = host->Fork(saved);
    EXPECT_EQ(fork->SerializedState(), saved);
    EXPECT_EQ(fork->PlayerName(), "Nemo");
    EXPECT_EQ(fork->GetStateControlHash(), host->GetStateControlHash());
}

TEST(SharedLogicCoreTest, MovesOldItemsIntoTheirModules) {
    auto profile = ProfileOfVersionOne(RuzivevedoModuleState());
    SharedLogicCore host(profile, GameTables());
    host.SerializedState();
    EXPECT_EQ(profile->Version, 3);
    EXPECT_TRUE(StateOf<StorageModuleState>(profile, "StorageModule").Items.IsEmpty());
    EXPECT_EQ(StateOf<BlueprintModuleState>(profile, "BlueprintModule").Blueprints.Count(), 1);
    EXPECT_EQ(StateOf<ConsumableModuleState>(profile, "ConsumableModule").Consumbles.Count(), 1);
    EXPECT_EQ(StateOf<RuzivevedoModuleState>(profile, "RuzivevedoModule").Storage.Count(), 1);
}

TEST(SharedLogicCoreTest, LeavesEverythingInPlaceWhenAStepFails) {
    RuzivevedoModuleState fleet;
    fleet.Storage = {MakeItem<SubmarineItem>(9, ItemClass::Submarine, GameTables()->SubmarineDefs[0]->Id)}; // not to be there yet
    auto profile = ProfileOfVersionOne(fleet);
    SharedLogicCore host(profile, GameTables());
    host.SerializedState();
    EXPECT_EQ(profile->Version, 1);
    EXPECT_EQ(StateOf<StorageModuleState>(profile, "StorageModule").Items.Count(), 3);
    EXPECT_TRUE(StateOf<BlueprintModuleState>(profile, "BlueprintModule").Blueprints.IsNullOrEmpty());
}
