#include "sharedlogic/modules/QuestModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RandomModule.h"

BIND_COMMAND(QuestModule, IncrementQuestByTypeSL)
BIND_COMMAND(QuestModule, IncrementQuestById)
BIND_COMMAND(QuestModule, GiveQuestRevenue)
BIND_COMMAND(QuestModule, RemoveQuest)
BIND_COMMAND(QuestModule, CleanAbsentQuests)
BIND_COMMAND(QuestModule, SetAdsRevenueX2TimeStamp)
BIND_COMMAND(QuestModule, RerollQuest)
BIND_COMMAND(QuestModule, QuestWatchAds)

void QuestModule::MakeDefaultState() {
    State = New<QuestModuleState>();
    for (const Ref<QuestDef>& def : *_questDefs)
        if (def->AddToDefaultState) AddQuest(New<QuestState>({.Id = def->Id}));
}

// --- Queries

Ref<QuestState> QuestModule::FindQuest(const String& questId) const {
    return State->Quests.Find([&](const Ref<QuestState>& quest) { return quest->Id == questId; });
}

// Daily quests rest until the next day, others for their time.
bool QuestModule::IsInCooldown(const Ref<QuestState>& quest, const Ref<QuestDef>& def, DateTime time) const {
    if (def->QuestClass == QuestClass::Everyday) return IsEverydayQuestInCooldown(quest);
    return GetCooldown(*quest, *def, time) > TimeSpan();
}

bool QuestModule::IsEverydayQuestInCooldown(const Ref<QuestState>& quest) const {
    return Calendar::Day(quest->Timestamp) == Calendar::Day(CommandTimestamp());
}

bool QuestModule::IsQuestInCooldown(DateTime time, const String& questId) const {
    Ref<QuestState> quest = FindQuest(questId);
    Ref<QuestDef> def = quest ? DefOf(quest) : nullptr;
    return def && IsInCooldown(quest, def, time);
}

List<Ref<QuestDef>> QuestModule::ComplitedQuestByClass(const String& questClass) const {
    List<Ref<QuestDef>> defs;
    for (int i = State->Quests.Count() - 1; i >= 0; --i) {
        const Ref<QuestState>& quest = State->Quests[i];
        Ref<QuestDef> def = DefOf(quest);
        if (def && def->QuestClass == questClass && quest->CompleteRegistred && quest->RevenueUsed) defs.Add(def);
    }
    return defs;
}

bool QuestModule::CompletedQuestsForClass(const String& questClass) const {
    return State->Quests.Any([&](const Ref<QuestState>& quest) {
        Ref<QuestDef> def = DefOf(quest);
        return def && def->QuestClass == questClass && quest->CompleteRegistred && !quest->RevenueUsed;
    });
}

bool QuestModule::AnyCompletedQuests() const {
    return State->Quests.Any(
        [](const Ref<QuestState>& quest) { return quest->CompleteRegistred && !quest->RevenueUsed; });
}

bool QuestModule::HasCounting(DateTime now, const String& questClass) const {
    return State->Quests.Any([&](const Ref<QuestState>& quest) {
        Ref<QuestDef> def = DefOf(quest);
        return def && (questClass.IsNull() || def->QuestClass == questClass) && quest->Completed < def->Amount &&
               !quest->RevenueUsed && PlayerLevel() >= def->MinLevel && PlayerLevel() <= def->MaxLevel &&
               !IsInCooldown(quest, def, now);
    });
}

// --- Counting

template <class Test> void QuestModule::Increment(Test test, int32_t increment) {
    DateTime now = CommandTimestamp();
    for (const Ref<QuestState>& quest : State->Quests) {
        Ref<QuestDef> def = DefOf(quest);
        if (!def || !test(*def) || PlayerLevel() < def->MinLevel) continue;
        if ((quest->CompleteRegistred && quest->RevenueUsed) || IsInCooldown(quest, def, now)) continue;
        quest->Completed += increment;
        OnQuestCompletedIncrement.Schedule(quest->Id, static_cast<float>(quest->Completed));
    }
    CompleteReached(now);
}

void QuestModule::IncrementQuestByType(const String& questType, int32_t increment) {
    Increment([&](const QuestDef& def) { return def.QuestType == questType; }, increment);
}

void QuestModule::IncrementQuestById(String questId, int32_t delta) {
    Increment([&](const QuestDef& def) { return def.Id == questId; }, delta);
}

// Completing counts for quests that count completed ones, which may complete in turn.
void QuestModule::CompleteReached(DateTime time) {
    for (int i = State->Quests.Count() - 1; i >= 0; --i) {
        Ref<QuestState> quest = State->Quests[i];
        Ref<QuestDef> def = DefOf(quest);
        if (!def || quest->CompleteRegistred || quest->Completed < def->Amount || IsInCooldown(quest, def, time))
            continue;
        quest->CompleteRegistred = true;
        IncrementQuestByType(QuestType::COMPLETE_MISSIONS, 1);
        OnQuestCompleted.Schedule(def);
        OnQuestCompletedInternal(quest->Id);
    }
}

void QuestModule::ResetQuestByType(const String& questType) {
    for (const Ref<QuestState>& quest : State->Quests) {
        Ref<QuestDef> def = DefOf(quest);
        if (!def || def->QuestType != questType) continue;
        quest->Completed = 0;
        OnQuestCompletedIncrement.Schedule(quest->Id, 0);
    }
}

// --- The list

void QuestModule::AddQuest(const Ref<QuestState>& quest) {
    State->Quests.Add(quest);
    SetupRevenue(quest);
    OnListChanged.Schedule();
}

void QuestModule::InsertQuest(int32_t index, const Ref<QuestState>& quest) {
    State->Quests.Insert(index, quest);
    SetupRevenue(quest);
    OnNewQuest.Schedule(quest->Id);
    OnListChanged.Schedule();
}

void QuestModule::SyncMissingQuests() {
    for (const Ref<QuestDef>& def : *_questDefs)
        if (def->AddToDefaultState && def->KeepInState && !FindQuest(def->Id))
            AddQuest(New<QuestState>({.Id = def->Id}));
}

// A beginner's week once had a third quest of its own, and a daily quest that was done the time of that, which would
// keep its reward until the next day. Targets have risen, too: what was done stays done.
void QuestModule::AdoptFromBefore() {
    for (const Ref<QuestState>& quest : State->Quests) {
        if (quest->Id == "weekly_kill_enemies_any_4") quest->Id = "weekly_kill_enemies_any_3";
        Ref<QuestDef> def = DefOf(quest);
        if (!def || !quest->CompleteRegistred) continue;
        quest->Completed = std::max(quest->Completed, def->Amount);
        if (def->QuestClass == QuestClass::Everyday) quest->Timestamp = 0;
    }
}

void QuestModule::RemoveQuest(String questId) {
    if (Ref<QuestState> quest = FindQuest(questId)) State->Quests.Remove(quest);
}

void QuestModule::RemoveQuestByClass(const String& questClass) {
    State->Quests.RemoveAll([&](const Ref<QuestState>& quest) {
        Ref<QuestDef> def = DefOf(quest);
        return def && def->QuestClass == questClass;
    });
    OnListChanged.Schedule();
}

List<Ref<ChestsRewardDef>> QuestModule::PayCompleted(const String& questClass) {
    List<Ref<ChestsRewardDef>> paid;
    for (const Ref<QuestState>& quest : State->Quests.Copy()) {
        Ref<QuestDef> def = DefOf(quest);
        if (!def || def->QuestClass != questClass || !quest->CompleteRegistred || quest->RevenueUsed) continue;
        quest->RevenueUsed = true;
        GiveRevenue(quest, false);
        if (quest->Rewards) paid.AddRange(quest->Rewards);
    }
    return paid;
}

void QuestModule::CleanAbsentQuests() {
    State->Quests.RemoveAll([this](const Ref<QuestState>& quest) { return !DefOf(quest); });
}

bool QuestModule::CheckQuestErrors() {
    for (int i = State->Quests.Count() - 1; i >= 0; --i) {
        if (DefOf(State->Quests[i])) continue;
        OnQuestError.Schedule("Quest " + State->Quests[i]->Id + " doesn't exist in defs!");
        State->Quests.RemoveAt(i);
        return false;
    }
    return true;
}

void QuestModule::QuestWatchAds(String id) {
    for (const Ref<QuestState>& quest : State->Quests)
        if (quest->Id == id) quest->Timestamp = std::max<int64_t>(0, quest->Timestamp - 30 * TimeSpan::TicksPerMinute);
    OnTimeUpdated.Schedule();
}

// --- Rewards and replacement

void QuestModule::GiveQuestRevenue(String questId, bool doubleRevenue) {
    Ref<QuestState> quest = FindQuest(questId);
    if (!quest) throw RangeError(fmt::format("Can't find quest with id = {}", questId));
    if (quest->RevenueUsed || !quest->CompleteRegistred) return;
    quest->RevenueUsed = true;
    GiveRevenue(quest, doubleRevenue);
    Ref<QuestDef> def = DefOf(quest);
    if (def && def->QuestClass == QuestClass::Everyday) {
        quest->Timestamp = CommandTimestamp().Date().Ticks();
        quest->CompleteRegistred = quest->RevenueUsed = false;
        quest->Completed = 0;
    }
    ReplaceQuestOnNewRandom(questId, CommandTimestamp());
    OnListChanged.Schedule();
}

// The next level takes over what was counted too much; otherwise another quest of the same class and group comes.
void QuestModule::ReplaceQuestOnNewRandom(const String& questId, DateTime time) {
    Ref<QuestDef> old = _questDefsDictionary->At(questId);
    QuestCooldownStarted.Schedule(old->CooldownTime);
    List<Ref<QuestDef>> candidates;
    for (const Ref<QuestDef>& def : *_questDefs)
        if (def->CanBeGivenByRandom && def->QuestClass == old->QuestClass &&
            def->QuestGroupIndex == old->QuestGroupIndex && def->MinLevel <= PlayerLevel() &&
            PlayerLevel() <= def->MaxLevel && !FindQuest(def->Id))
            candidates.Add(def);
    int32_t index = State->Quests.FindIndex([&](const Ref<QuestState>& quest) { return quest->Id == questId; });
    if (index < 0) throw RangeError(fmt::format("Can't find quest with id = {}", questId));
    Ref<QuestState> quest = State->Quests[index];
    if (!old->KeepInState) State->Quests.RemoveAt(index);

    if (!old->NextLevelQuestId.IsNullOrEmpty()) {
        const String& next = old->NextLevelQuestId;
        InsertQuest(index, New<QuestState>({.Id = next,
                                            .Timestamp = GetQuestTimestamp(next, time),
                                            .Completed = quest->Completed - old->Amount}));
        OnQuestCompletedIncrement.Schedule(next, static_cast<float>(quest->Completed - old->Amount));
        CompleteReached(CommandTimestamp());
    } else if (!candidates.IsEmpty()) {
        Ref<QuestDef> chosen = candidates.Find([](const Ref<QuestDef>& def) { return def->IsTutorial; });
        if (!chosen) chosen = candidates[_randomModule->RandomInt(candidates.Count())];
        InsertQuest(index, New<QuestState>({.Id = chosen->Id,
                                            .Timestamp = GetQuestTimestamp(chosen->Id, time),
                                            .Completed = GetInitialCompleted(chosen->Id)}));
        CompleteReached(time);
    }
    OnListChanged.Schedule();
}

void QuestModule::RerollQuest(String questId) {
    DateTime now = CommandTimestamp();
    if (IsRerollInCooldown(now) && InQuestReroll()) return OnRerollFailed.Schedule(GetTimeToNextReroll(now));
    if (!IsRerollInCooldown(now)) State->QuestRerollCounter = 0;
    State->LastQuestRerollTimestamp = now.Ticks();
    ReplaceQuestOnNewRandom(questId, now.AddDays(-365)); // so that it counts at once
    ++State->QuestRerollCounter;
}
