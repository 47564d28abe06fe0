#include "game/ui/profile/LockerUtils.h"

#include "game/services/texts/LocalizationString.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/QuestModule.h"
#include "sharedlogic/modules/QuestTypes.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"
#include "sharedlogic/tables/Definitions.h"

Ref<S::LockerDef> LockerUtils::LockerOf(const String& lockerDefId) const {
    return _definitions->LockerDefs.Find([&](const auto& locker) { return locker->Tag == lockerDefId; });
}

String LockerUtils::GetLockDescription(const String& lockerDefId) const {
    Ref<S::LockerDef> locker = LockerOf(lockerDefId);
    if (!locker) return "";
    const ILocalization& texts = *_localization;
    String value = Format("{}", locker->LockValue);
    switch (locker->LockerType) {
    case LockerType::Level: return texts.Format("ui_collection_player_locker", {value});
    case LockerType::Submarine:
        return texts.Format(
            "ui_collection_boat_locker",
            {texts.Get(LocalizationString(*_ruzivevedoModule->GetSubmarineDef(locker->LockDefId))), value});
    case LockerType::Quest: {
        Ref<S::QuestDef> quest = _definitions->QuestDefDict.At(locker->LockDefId);
        String text = texts.Get(quest->Description);
        return text.Contains("{0}") ? FillText(text, {Format("{}", quest->Amount)}) : text;
    }
    case LockerType::Chest: return texts.Format("ui_collection_chest_locker", {texts.Get(locker->LockDefId)});
    case LockerType::Shop: return texts.Get("ui_collection_premium_locker");
    case LockerType::League:
        if (lockerDefId == "title_ultimate") return texts.Get("title_champion_req");
        return texts.Format("ui_collection_league_locker",
                            {texts.Get(_leaguesModule->GetLeagueName(locker->LockValue))});
    default: return "";
    }
}

LockerUtils::LockerProgressionData LockerUtils::GetLockProgression(const String& lockerDefId) const {
    Ref<S::LockerDef> locker = LockerOf(lockerDefId);
    switch (locker ? locker->LockerType : LockerType::None) {
    case LockerType::Level: return Progress(_experienceModule->Level(), locker->LockValue);
    case LockerType::Submarine:
        return Progress(_submarineUpgradesModule->SubmarineMaxLevelById(locker->LockDefId), locker->LockValue);
    case LockerType::Quest: {
        Ref<S::QuestDef> quest = _definitions->QuestDefDict.At(locker->LockDefId);
        return Progress(DoneOf(quest), quest->Amount + quest->AmountOffset);
    }
    default: return {};
    }
}

// A quest that has not begun yet stands where the one before it in its chain does, or at the player's level.
int32_t LockerUtils::DoneOf(Ref<S::QuestDef> quest) const {
    if (quest->QuestType == QuestType::REACH_LEVEL) return std::min(_experienceModule->Level(), quest->Amount);
    auto states = _questModule->QuestStates();
    for (int steps = _definitions->QuestDefs.Count(); quest && steps > 0; steps--) {
        if (auto state = states.Find([&](const auto& one) { return one->Id == quest->Id; }))
            return std::min(state->Completed, quest->Amount) + quest->AmountOffset;
        quest = _definitions->QuestDefs.Find([&](const auto& before) { return before->NextLevelQuestId == quest->Id; });
    }
    return 0;
}

LockerUtils::LockerProgressionData LockerUtils::Progress(int32_t done, int32_t total) const {
    return {true, _localization->Format("QuestProgress", {Format("{}", done), Format("{}", total)}),
            total > 0 ? static_cast<float>(done) / static_cast<float>(total) : 0};
}
