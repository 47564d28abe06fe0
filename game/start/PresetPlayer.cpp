/*
 * Brings a new player to a prepared state by issuing commands of the shared logic in a fixed
 * order. The stored agreement key tells whether the player is new, and Run sets it, so a preset is
 * not applied again at the next start. Both presets finish the tutorials and settle the pop-ups; a
 * veteran also gets a level, stores, boats and bases in between. Pop-ups come last because they
 * look at the levels that are still to be claimed.
 */
#include "game/start/PresetPlayer.h"

#include "engine/platform/Preferences.h"
#include "game/start/StartUpTasks.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/modules/TutorialModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace presets {

namespace Issue = SharedLogicCommand;
template <class T> static Ref<T> Get() { return ContainerHolder::Get().Resolve<T>(); }

static constexpr S::SubmarineBlueprintType Lines[] = {
    S::SubmarineBlueprintType::Hull, S::SubmarineBlueprintType::Engine, S::SubmarineBlueprintType::MainWeapon,
    S::SubmarineBlueprintType::SecondWeapon};

static void FinishTutorials() {
    constexpr int32_t BehindTheLastChapter = 6;
    // Going through the enum's names takes in any tutorial added later. The campaign is left out,
    // and its chapter is set below instead.
    for (const EnumValue& tutorial : EnumNames<TutorialType>())
        if (tutorial.value != static_cast<int>(TutorialType::campaign))
            Issue::TutorialModule::CompleteTutorialByIdSL(String(tutorial.name));
    Issue::TutorialModule::SetChapter(BehindTheLastChapter);
    Issue::TutorialModule::SetFirstBattleFinished();
}

static void SettlePopUps() {
    DateTime now = DateTime::UtcNow();
    // Whole division makes a day number of the time, so 01:00 and 23:00 of one UTC day give the
    // same value.
    Issue::RuzivevedoDailyRewardsModule::SetClaimTime(static_cast<int32_t>(now.Ticks() / TimeSpan::TicksPerDay));
    if (auto event = Get<PeriodicEventsModule>()->GetActiveEvent(now))
        Issue::PeriodicEventsModule::SetEventIdNotified(event->EventId);
    for (int32_t level : Get<ExperienceModule>()->GetLevelsToClaim()) Issue::ExperienceModule::LevelClaimed(level);
}

static void Give(const char* reward, int times) {
    for (int i = 0; i < times; i++) Issue::ChestModule::GiveByRewardId(reward);
}

static void FillStores() {
    Give("shop_soft_100000", 30);
    Give("shop_hard_1500", 4);
    Give("shop_keys_100", 3);
    Issue::BasesModule::AddTestMaterial(5'000);
    // Four tiers of four lines make 16 commands of 400 blueprints, 6,400 in all.
    for (int32_t tier = 1; tier <= 4; tier++)
        for (auto line : Lines) Issue::BlueprintModule::AddSubmarineBlueprints(line, tier, 400, "Preset", "");
    for (const char* kind : {"module_com", "module_unc", "module_rare", "torpedo_com", "torpedo_unc", "torpedo_rare",
                             "emblem_com", "emblem_rare", "color_com", "color_rare"})
        Give(kind, 3);
}

// Upgrades the active boat until the next of its line is for sale, buys that one and makes it the active one.
static void MoveUpTo(const String& boat) {
    auto fleet = Get<RuzivevedoModule>();
    auto upgrades = Get<SubmarineUpgradesModule>();
    // The lines take turns: i = 0 is the hull, 3 the second weapon, 4 the hull again. A line that
    // cannot be upgraded is passed over but still counts, so a boat that never unlocks ends in the
    // error at 500 instead of an endless loop.
    for (int i = 0; Get<LockerModule>()->IsLocked(fleet->GetSubmarineDef(boat)->LockerTagId); i++) {
        if (i == 500) throw Error(fmt::format("a veteran cannot open {}", boat));
        if (auto line = Lines[i % std::ssize(Lines)]; upgrades->CanUpgrade(line, fleet->GetActiveSubmarine()))
            Issue::SubmarineUpgradesModule::TryUpgrade(line, fleet->ActiveSubmarineIndex(), 0);
    }
    // The berth is noted before the purchase, because afterwards the new boat is found by it.
    int32_t berth = fleet->GetEmptySlot();
    Issue::RuzivevedoModule::BuyAndEquipSubmarine(boat, berth);
    Issue::RuzivevedoModule::SetActiveSubmarine(fleet->GetSubmarine(berth)->SerialId);
}

static void BecomeVeteran() {
    auto fleet = Get<RuzivevedoModule>();
    Issue::ExperienceModule::SetLevel(20);
    FillStores();
    // MoveUpTo changes the active boat, so the serial numbers of the first and the stepping boat
    // are noted while each is active.
    int32_t first = fleet->GetActiveSubmarine()->SerialId;
    MoveUpTo("west_t1_2");
    int32_t stepping = fleet->GetActiveSubmarine()->SerialId;
    MoveUpTo("west_t2_2");
    // MoveUpTo upgrades whichever boat is active, so the first one has to be active again for the
    // way to east_t2_1. It also means that the boat sold next is not the active one.
    Issue::RuzivevedoModule::SetActiveSubmarine(first);
    Issue::RuzivevedoModule::SaleSubmarine(stepping); // leaves a berth free
    for (const char* boat : {"east_t2_1", "east_t3_1", "east_t4_1"}) MoveUpTo(boat);
    Issue::BasesModule::Init();
    for (int base : {1, 2})
        Issue::BasesModule::BuyNewBase(Format("BaseName{}", base), Format("Base{}BuildSoft", base),
                                       Format("Base{}BuildMats", base));
    // A copy is walked, so the loop holds even if the command changes the list.
    for (const String& locker : Get<LockerModule>()->GetUnlockedList().Copy())
        Issue::LockerModule::OnLockerShown(locker);
}

} // namespace presets

void Keldrath::TaskPresetPlayer::Run() {
    // TaskShowAgreementPopup reads the same key, so setting it below also spares the preset player
    // that popup.
    bool isNew = engine::Preferences::Int(TaskShowAgreementPopup::AcceptedKey) == 0;
    if (isNew && _preset != PresetPlayer::none) {
        engine::Preferences::SetInt(TaskShowAgreementPopup::AcceptedKey, 1);
        presets::FinishTutorials();
        if (_preset == PresetPlayer::veteran) presets::BecomeVeteran();
        presets::SettlePopUps();
    }
    OnComplete(*this);
}
