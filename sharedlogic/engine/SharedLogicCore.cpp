/*
 * Completes the host for the game. The constructor turns away profiles that are too new, then
 * Build makes the modules, loads their states and ends in OnSharedLogicInitialized, which migrates
 * the profile one version at a time. The migration steps work through the modules, so they need
 * all states to be loaded first.
 */
#include "sharedlogic/engine/SharedLogicCore.h"

#include "base/Log.h"
#include "sharedlogic/engine/SharedLogicException.h"
#include "sharedlogic/layouts/FleetRecords.h"
#include "sharedlogic/modules/BlueprintModule.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/StorageModule.h"

namespace {

// Hands the stored items of one kind to the module that keeps them now, and takes them out of the storage.
template <class Record, class Module> void MoveItems(StorageModule& storage, ItemClass itemClass, Module& module) {
    // The items are copied to a list first, so that removing them does not disturb the collection
    // being walked. They leave the storage after MigrateV2 has returned, not before.
    List<Ref<Record>> items;
    for (const Ref<Item>& item : storage.GetItemsByClass(itemClass)) items.Add(item.As<Record>());
    module.MigrateV2(items);
    for (const Ref<Record>& item : items) storage.RemoveItem(item->SerialId);
}

} // namespace

SharedLogicCore::SharedLogicCore(Ref<UserProfile> state, Ref<Definitions> defs, Ref<IFeature> feature)
    : SharedLogicDefault(ForSubclass(), std::move(state), std::move(defs), std::move(feature)) {
    // Checked before Build, so that no module has to read a state from a newer game: version 4
    // passes, 5 is refused.
    if (Profile().Version > PresentProfileVersion)
        throw NewerProfileError(fmt::format("the profile has version {}, and this game reads up to {}",
                                            Profile().Version, PresentProfileVersion));
    // Called from this constructor because Build ends in a virtual call, which would not reach
    // this class's override while the base is still being constructed.
    Build(*Defs, AllModuleTypes());
}

String SharedLogicCore::PlayerName() const {
    auto identity = GetModule<PlayerIdentity>();
    return identity ? identity->PlayerName() : String("");
}

// The profile is read into a new object, so the two hosts share the tables and the feature but not
// the profile.
Ref<ISharedLogic> SharedLogicCore::Fork(const Bytes& profile) {
    return New<SharedLogicCore>(Serializer().Deserialize<Ref<UserProfile>>(profile), Defs, Feature());
}

void SharedLogicCore::OnSharedLogicInitialized() {
    SharedLogicDefault::OnSharedLogicInitialized();
    MigrateState();
    // Has to follow the migration, since step 2 is what hands stored boats to this module.
    // Throwing here ends the constructor, so no host comes of it.
    if (GetModule<RuzivevedoModule>()->CanOnlyWait())
        throw NewerProfileError("the tables lack all boats of the player");
}

void SharedLogicCore::MigrateState() {
    Profile().Version = std::max(Profile().Version, 0); // whatever a damaged one says
    while (Profile().Version < PresentProfileVersion) {
        // A fresh snapshot for each step: when step 3 fails, the results of steps 1 and 2 stay and
        // the version remains 2.
        std::vector<Bytes> before = ModuleStates();
        try {
            MigrateTo(Profile().Version + 1);
            // Raised after the step has succeeded, so a failed step is due again when the profile
            // is next loaded.
            ++Profile().Version;
        } catch (const std::exception& error) {
            SetModuleStates(before); // nothing stays halfway between two modules
            ::Log::Error("Error while migrating player {} state. {}", PlayerId(), error.what());
            return;
        }
    }
}

// Takes the profile from the version before to this one. Version 4 has no case, so reaching it
// changes just the number.
void SharedLogicCore::MigrateTo(int32_t version) {
    switch (version) {
    case 1: GetModule<PlayerIdentity>()->ResetUserSocialName(PlayerName()); break;
    case 2: {
        auto storage = GetModule<StorageModule>();
        MoveItems<SubmarineBlueprintItem>(*storage, ItemClass::SubmarineBlueprint, *GetModule<BlueprintModule>());
        MoveItems<ConsumableModuleItem>(*storage, ItemClass::ConsumableModule, *GetModule<ConsumableModule>());
        MoveItems<SubmarineItem>(*storage, ItemClass::Submarine, *GetModule<RuzivevedoModule>());
        break;
    }
    case 3: GetModule<RuzivevedOpecialOffersModule>()->MigrateV3(); break;
    }
}
