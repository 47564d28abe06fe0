/*
 * Keeps each medal of the player in one of two lists: a bag of medals that are not shown, and a
 * row of slots where null is an empty slot. Medals enter the bag when a locker with their tag is
 * unlocked. Equipping and unequipping then move the same objects between the lists, without
 * copying or losing one. Both commands first fit the row to the current number of slots, because
 * that number is a setting and may differ from when the state was saved.
 */
#include "sharedlogic/modules/AchievementsModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

// Equipping and unequipping are bound as commands. UnlockAchievement is not; here it is called
// from the locker event.
MODULE(AchievementsModule)
BIND_COMMAND(AchievementsModule, EquipAchievement)
BIND_COMMAND(AchievementsModule, UnequipAchievement)

namespace {
// Skips null entries, so it serves the bag and the row of slots alike. A negative result means
// that the medal is not there.
int PlaceOfMedal(const List<Ref<AchievementState>>& medals, const String& id) {
    return medals.FindIndex([&](const Ref<AchievementState>& medal) { return medal && medal->Id == id; });
}
} // namespace

void AchievementsModule::OnInjected() {
    // Subscribing has to wait until the services are injected, since it needs the locker module.
    _lockerModule->OnLockerUnlockedInternal.Subscribe(this, [this](const String& tag) {
        // The loop goes on after a match, because several medals may name the same locker tag.
        for (const Ref<AchievementDef>& def : *_achievementDefs)
            if (def->LockerTagId == tag) UnlockAchievement(def->Id);
    });
}

void AchievementsModule::MakeDefaultState() {
    State = New<AchievementsModuleState>();
    State->UnlockedAchievements = {};
    State->EquippedAchievements = {};
    // Comes last because it works on both lists. It gives the empty row its full number of slots.
    ValidateSlotSize();
}

int32_t AchievementsModule::MaxSlots() const { return _settingsModule->AchievementsEquipLimit(); }

// The number of slots is a setting. What no longer fits goes back to the others.
void AchievementsModule::ValidateSlotSize() {
    List<Ref<AchievementState>>& equipped = State->EquippedAchievements;
    // Medals beyond the limit are saved before the row is cut. If the limit falls from 5 to 3, {a,
    // b, c, d, null} becomes {a, b, c} and d goes to the bag; the null is dropped.
    for (int i = MaxSlots(); i < equipped.Count(); ++i)
        if (equipped[i]) State->UnlockedAchievements.Add(equipped[i]);
    // Also lengthens a row that is too short, with empty slots at its end.
    equipped.Resize(MaxSlots());
}

void AchievementsModule::EquipAchievement(String achievementId, int32_t slot) {
    // Has to run before the slot is read: a saved row may be shorter than the present limit.
    ValidateSlotSize();
    const List<Ref<AchievementState>>&unlocked = State->UnlockedAchievements, &equipped = State->EquippedAchievements;
    // Held as a reference of its own, because the slot is overwritten before the old medal is put
    // away.
    Ref<AchievementState> before = equipped[slot];
    // The medal comes from the bag, and the one it displaces takes its place there. With bag {a,
    // b} and slots {c, null}, putting a into slot 0 gives bag {c, b}; putting it into slot 1
    // shrinks the bag to {b}.
    if (int place = PlaceOfMedal(unlocked, achievementId); place >= 0) {
        equipped[slot] = unlocked[place];
        if (before)
            unlocked[place] = before;
        else
            unlocked.RemoveAt(place);
        return;
    }
    // Not in the bag, so the medal may already be shown in some slot. A medal in neither list is
    // an error, and nothing has been moved by then.
    int shown = PlaceOfMedal(equipped, achievementId);
    if (shown < 0) throw RangeError(fmt::format("The player lacks the medal {}", achievementId));
    // Trades places, which also works with an empty slot: {a, null} becomes {null, a}. If the
    // medal is already in the wanted slot, nothing changes.
    std::swap(equipped[shown], equipped[slot]);
}

void AchievementsModule::UnequipAchievement(int32_t slot) {
    // Resizing comes before the reference into the row is taken, since it could leave such a
    // reference dangling.
    ValidateSlotSize();
    Ref<AchievementState>& shown = State->EquippedAchievements[slot];
    if (!shown) return;
    // Added to the bag before the slot is cleared, because shown is the slot itself and would be
    // null afterwards.
    State->UnlockedAchievements.Add(shown);
    shown = nullptr;
}

void AchievementsModule::UnlockAchievement(const String& achievementId) {
    // A medal may be in either list, so both are searched. Unlocking it again changes nothing and
    // keeps its first unlock time.
    if (PlaceOfMedal(State->UnlockedAchievements, achievementId) >= 0 ||
        PlaceOfMedal(State->EquippedAchievements, achievementId) >= 0)
        return;
    State->UnlockedAchievements.Add(
        New<AchievementState>({.Id = achievementId, .UnlockTime = CommandTimestamp().Ticks()}));
}
