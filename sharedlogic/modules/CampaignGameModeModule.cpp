#include "sharedlogic/modules/CampaignGameModeModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(CampaignGameModeModule)
BIND_COMMAND(CampaignGameModeModule, UpdateMissons)
BIND_COMMAND(CampaignGameModeModule, ClaimMissionReward)

void CampaignGameModeModule::OnInjected() {
    _battleResultsModule->OnBattleResultInternal.Subscribe(this, &CampaignGameModeModule::OnBattleResult);
    _battleResultsModule->OnBattleResultCliamedInternal.Subscribe(this, &CampaignGameModeModule::OnBattleResultClaimed);
}

void CampaignGameModeModule::MakeDefaultState() {
    State = New<CampaignGameModeState>();
    StartPeriod();
}

int32_t CampaignGameModeModule::MaxMoneyLimitInDay() const { return _settingsModule->MoneyCampaignLimitInDay(); }
int32_t CampaignGameModeModule::MaxExpLimitInDay() const { return _settingsModule->ExpCampaignLimitInDay(); }

void CampaignGameModeModule::StartPeriod() {
    State->AddTimestampLimitReward = CommandTimestamp().Ticks();
    State->MoneyLimitInDay = MaxMoneyLimitInDay();
    State->ExpLimitInDay = MaxExpLimitInDay();
}

Ref<CampaignState> CampaignGameModeModule::Played(std::string_view levelId) const {
    if (!State->PlayedMissions) return nullptr;
    return State->PlayedMissions.Find(
        [levelId](const Ref<CampaignState>& played) { return played->MissionId == levelId; });
}

// --- The map

// A mission without a chapter is an event's.
List<String> CampaignGameModeModule::GetChapters() const {
    List<String> chapters;
    for (const Ref<CampaignMissionDef>& mission : *_missionDefs)
        if (!mission->Chapter.IsNullOrEmpty() && !chapters.Contains(mission->Chapter)) chapters.Add(mission->Chapter);
    return chapters;
}

List<Ref<CampaignMissionDef>> CampaignGameModeModule::GetSteps(const String& chapterId) const {
    List<Ref<CampaignMissionDef>> steps;
    for (const Ref<CampaignMissionDef>& mission : *_missionDefs)
        if (mission->Chapter == chapterId) steps.Add(mission);
    return steps;
}

List<Ref<CampaignMissionsDifficultyDef>> CampaignGameModeModule::GetLevels(const String& missionId) const {
    List<Ref<CampaignMissionsDifficultyDef>> levels;
    for (const Ref<CampaignMissionsDifficultyDef>& level : *_difficultyDefs)
        if (level->MissionId == missionId) levels.Add(level);
    return levels;
}

bool CampaignGameModeModule::IsDoneStep(const String& missionId) const {
    return GetLevels(missionId).Any([this](const auto& level) { return !!Played(level->Id); });
}

String CampaignGameModeModule::GetCurrentStep(const String& chapterId) const {
    List<Ref<CampaignMissionDef>> steps = GetSteps(chapterId);
    Ref<CampaignMissionDef> open = steps.Find([this](const auto& step) { return !IsDoneStep(step->Id); });
    return open ? open->Id : steps.Last()->Id;
}

String CampaignGameModeModule::GetCurrentChapter() const {
    List<String> chapters = GetChapters();
    for (const String& chapter : chapters)
        if (GetSteps(chapter).Any([this](const auto& step) { return !IsDoneStep(step->Id); })) return chapter;
    return chapters.Last();
}

Map<String, List<Ref<CampaignBotsDef>>> CampaignGameModeModule::GetEnemies(const String& missionDifficultId) const {
    Map<String, List<Ref<CampaignBotsDef>>> enemies;
    for (const Ref<CampaignBotsDef>& bot : *_botDefs) {
        if (bot->MissionDifficultyId != missionDifficultId || bot->Team != 1) continue;
        if (!enemies.Has(bot->SubmarineId)) enemies.Set(bot->SubmarineId, {});
        enemies.At(bot->SubmarineId).Add(bot);
    }
    return enemies.IsNullOrEmpty() ? Map<String, List<Ref<CampaignBotsDef>>>(nullptr) : enemies;
}

// --- Boxes

bool CampaignGameModeModule::HasUnclamedReward(const Ref<CampaignMissionsDifficultyDef>& level) const {
    Ref<CampaignState> played = Played(level->Id);
    return played && !played->IsClamed;
}

int32_t CampaignGameModeModule::GetFistMissionDiffIdHasUnclamed(const String& missionId) const {
    return GetLevels(missionId).FindIndex([this](const auto& level) { return HasUnclamedReward(level); });
}

String CampaignGameModeModule::GetFistMissionHasUnclamed(const String& chapterId) const {
    for (const Ref<CampaignMissionsDifficultyDef>& level : *_difficultyDefs)
        if (HasUnclamedReward(level) && GetMissionDef(level->MissionId)->Chapter == chapterId) return level->MissionId;
    return "";
}

Ref<PirateBoxDef> CampaignGameModeModule::GetMissionBox(const String& levelId) const {
    const String& boxId = GetLevelDef(levelId)->ChestRewardId;
    return _pirateBoxDefs->Find([&](const Ref<PirateBoxDef>& box) { return box->Id == boxId; });
}

bool CampaignGameModeModule::IsHasChestFirstCampainMission() const {
    Ref<CampaignState> played = Played(FirstLevel);
    return played && played->IsClamed;
}

// --- May the active boat go?

Ref<SubmarineDef> CampaignGameModeModule::ActiveBoatDef() const {
    return _ruzivevedoModule->GetSubmarineDef(_ruzivevedoModule->GetActiveSubmarine()->ItemId);
}

bool CampaignGameModeModule::IsRightFraction(const String& missionDifficultId) const {
    return ActiveBoatDef()->Faction == GetMissionDef(GetLevelDef(missionDifficultId)->MissionId)->RequirementFaction;
}

bool CampaignGameModeModule::IsRightSubmarineLevel(const String& missionDifficultId) const {
    return _ruzivevedoModule->SubmarineLevel(_ruzivevedoModule->GetActiveSubmarine()) >=
           GetLevelDef(missionDifficultId)->RequirementMinLevel;
}

bool CampaignGameModeModule::IsRightSubmarineTier(const String& missionDifficultId) const {
    return ActiveBoatDef()->Tier >= GetLevelDef(missionDifficultId)->RequirementTier;
}

bool CampaignGameModeModule::IsRightPlayerLevel(const String& missionDifficultId) const {
    return _experienceModule->Level() >= GetLevelDef(missionDifficultId)->PlayerLvlOverride;
}

// --- Changes

void CampaignGameModeModule::OnBattleResult(Ref<BattleResult> result) {
    if (result->CampaignDefId.IsNullOrEmpty() || !result->Win) return;
    int64_t now = CommandTimestamp().Ticks();
    if (Ref<CampaignState> played = Played(result->CampaignDefId)) {
        ++played->PlayedCount;
        played->AddTimestamp = now;
        return;
    }
    if (!State->PlayedMissions) State->PlayedMissions = {};
    State->PlayedMissions.Add(New<CampaignState>(
        {.MissionId = GetLevelDef(result->CampaignDefId)->Id, .AddTimestamp = now, .PlayedCount = 1}));
}

void CampaignGameModeModule::OnBattleResultClaimed(Ref<BattleResult> result) {
    if (result->CampaignDefId.IsNullOrEmpty() || !Played(result->CampaignDefId)) return;
    State->MoneyLimitInDay -= result->Money;
    State->ExpLimitInDay -= result->Experience;
}

void CampaignGameModeModule::UpdateMissons() {
    if (!State->PlayedMissions) State->PlayedMissions = {};
    State->PlayedMissions.RemoveAll(
        [this](const Ref<CampaignState>& played) { return !_difficultyDefDict->Has(played->MissionId); });
    if (RemainTime(CommandTimestamp()) <= TimeSpan()) StartPeriod();
}

// A box that is still cooling down stays closed, so that the player may come again.
Ref<PirateBoxResult> CampaignGameModeModule::ClaimMissionReward(String missionId, String eventType) {
    Ref<CampaignState> played = Played(missionId);
    if (!played || played->IsClamed) return nullptr;
    Ref<PirateBoxDef> box = GetMissionBox(missionId);
    if (!box) return nullptr;
    Ref<PirateBoxResult> opened = _rouletteModule->OpenPirateBox(box->Id, eventType);
    played->IsClamed = !!opened;
    return opened;
}
