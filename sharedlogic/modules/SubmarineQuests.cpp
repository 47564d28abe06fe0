#include "sharedlogic/modules/SubmarineQuests.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineChestModule.h"
#include "sharedlogic/modules/SubmarineUpgradesModule.h"

MODULE(SubmarineQuests, QuestModule)

void SubmarineQuests::OnInjected() {
    _ruzivevedoModule->OnBuySubmarineInternal.Subscribe(this, [this](const String& id) { CountBoatTier(id); });
    _submarineUpgradesModule->OnUpgradeSuccessInternal.Subscribe(
        this, [this](const Ref<SubmarineItem>& boat) { CountBoatLevel(boat); });
    _experienceModule->OnLevelUpInternal.Subscribe(this,
                                                   [this](int32_t level) { CatchUp(QuestType::REACH_LEVEL, level); });
}

bool SubmarineQuests::AnyCompletedQuests() const {
    return State->Quests.Any([this](const Ref<QuestState>& quest) {
        Ref<QuestDef> def = DefOf(quest);
        return def && def->QuestClass != QuestClass::Collection && quest->CompleteRegistred && !quest->RevenueUsed;
    });
}

int32_t SubmarineQuests::MaxRerollCounter() const {
    return _premiumModule->IsPremiumActive(CommandTimestamp()) ? 3 : 2;
}
int32_t SubmarineQuests::PlayerLevel() const { return _experienceModule->Level(); }

// Regular quests wait for the end of the present period, so that all players get a new one at their own hour.
int64_t SubmarineQuests::GetQuestTimestamp(const String& questId, DateTime time) const {
    Ref<QuestDef> def = _questDefsDictionary->At(questId);
    if (def->QuestClass != QuestClass::Regular || def->CooldownTime <= 0) return time.Ticks();
    int64_t first = _playerIdentityModule->FirstLoginTimestamp().Ticks(),
            period = def->CooldownTime * TimeSpan::TicksPerSecond;
    return first + (time.Ticks() - first) / period * period;
}

void SubmarineQuests::SetupRevenue(const Ref<QuestState>& quest) {
    Ref<QuestDef> def = DefOf(quest);
    if (!def) return;
    Ref<ChestsRewardDef> reward =
        _chestsRewardDefs->Find([&](const Ref<ChestsRewardDef>& row) { return row->Tag == def->RevenueId; });
    if (reward) quest->Rewards.Add(_submarineChestModule->SetupReward(reward));
}

void SubmarineQuests::GiveRevenue(const Ref<QuestState>& quest, bool doubleRevenue) {
    if (!quest->Rewards) return;
    for (const Ref<ChestsRewardDef>& reward : quest->Rewards)
        for (int times = doubleRevenue ? 2 : 1; times > 0; --times) _submarineChestModule->GiveRewardToPlayer(reward);
}

std::pair<int32_t, int32_t> SubmarineQuests::GetCompletedByType(const String& questType) const {
    for (const Ref<QuestState>& quest : State->Quests)
        if (Ref<QuestDef> def = DefOf(quest); def && def->QuestType == questType)
            return {def->Amount, quest->Completed};
    return {};
}

// Brings the progress up to a value. Once the target is reached, the quest after it starts from there.
void SubmarineQuests::CatchUp(const char* questType, int32_t value) {
    auto [target, progress] = GetCompletedByType(questType);
    int32_t increment = value - progress + (value >= target ? target : 0);
    IncrementQuestByTypeSL(questType, std::max(0, increment));
}

void SubmarineQuests::CountBoatTier(const String& submarineId) {
    for (int32_t tier = 1; tier <= _ruzivevedoModule->GetSubmarineDef(submarineId)->Tier; ++tier)
        IncrementQuestByTypeSL(Format(SubmarineQuestType::BOAT_TIER, tier), 1);
}

void SubmarineQuests::CountBoatLevel(const Ref<SubmarineItem>& boat) {
    CatchUp(SubmarineQuestType::UPGRADE_BOAT, _ruzivevedoModule->SubmarineLevel(boat));
}

void SubmarineQuests::IncrementQuestsIfMissing() {
    for (const Ref<SubmarineItem>& boat : _ruzivevedoModule->GetAllRuzivevedo(false)) {
        CountBoatLevel(boat);
        CountBoatTier(boat->ItemId);
    }
    CatchUp(QuestType::REACH_LEVEL, _experienceModule->Level());
}
