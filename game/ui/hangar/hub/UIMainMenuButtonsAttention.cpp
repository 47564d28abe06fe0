#include "game/ui/hangar/hub/UIMainMenuButtonsAttention.h"

#include "game/kit/widgets/ShowPart.h"
#include "sharedlogic/modules/PerksModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/tables/Definitions.h"

namespace Keldrath {

COMPONENT(UIMainMenuButtonsAttention, FIELD(_shopAttention), FIELD(_upgradesAttention), FIELD(_questsAttention),
          FIELD(_treeAttention), FIELD(_mapAttention), FIELD(_leaguesHint), FIELD(_upgradesHint), FIELD(_chestHint),
          FIELD(_modulesHint))

bool UIMainMenuButtonsAttention::CanImprove(const Ref<SubmarineItem>& boat) {
    Container& services = ContainerHolder::Get();
    if (!boat || !services.Resolve<Definitions>()->SubmarineDefDict.Has(boat->ItemId)) return false;
    if (!services.Resolve<PerksModule>()->PerksToChoose(boat->SerialId).IsNullOrEmpty()) return true;
    Ref<SubmarineUpgradesModule> upgrades = services.Resolve<SubmarineUpgradesModule>();
    using enum SubmarineBlueprintType;
    for (SubmarineBlueprintType part : {Hull, Engine, MainWeapon, SecondWeapon})
        if (upgrades->CanUpgrade(part, boat)) return true;
    return false;
}

engine::Routine UIMainMenuButtonsAttention::Watch() {
    for (;;) {
        MarkNews();
        PlayHints();
        co_await engine::Seconds(1);
    }
}

void UIMainMenuButtonsAttention::MarkNews() {
    bool canImprove = CanImprove(_ruzivevedoModule->GetActiveSubmarine());
    bool hasNewBoat = _lockerModule->HasUnviewedLockersOfType(LockerType::Submarine);
    Show(_upgradesAttention, canImprove);
    Show(_treeAttention, hasNewBoat);
    Show(_shopAttention, hasNewBoat || canImprove);
    Show(_questsAttention, _questModule->AnyCompletedQuests());
    Show(_mapAttention, HasArrivals());
}

bool UIMainMenuButtonsAttention::HasArrivals() {
    int64_t now = _sharedTime->Now().Ticks();
    auto hasArrived = [now](const Ref<SubmarineItem>& boat) { return boat->TransferTime < now; };
    auto isOver = [now](const MissionInProgressInfo& mission) { return mission.FinishTimestamp < now; };
    return _basesModule->GetNotClaimedBoats_All().Any(hasArrived) || _basesModule->GetAllMips().Any(isOver);
}

void UIMainMenuButtonsAttention::PlayHints() {
    bool isGuided = !_abTesting->IsInExperimentGroup(); // the other group finds its way alone
    auto play = [isGuided](const Ref<UIParticlesHelper>& hint, bool on) {
        if (hint) hint->SetIsPlayed(isGuided && on);
    };
    // Lessons come in their order: whoever has fitted a torpedo before that of the modules still takes it first.
    constexpr int ModulesLesson = 3;
    bool toLeagues = _firstUserExperience->IsHintLeague();
    int lesson = _tutorialModule->CurrentChapter();
    play(_leaguesHint, toLeagues && lesson > ModulesLesson);
    play(_upgradesHint, _firstUserExperience->IsHintUpgrade());
    play(_chestHint, _firstUserExperience->IsHintChest());
    play(_modulesHint, _firstUserExperience->IsHintConsumable() || (toLeagues && lesson == ModulesLesson));
}

} // namespace Keldrath
