// The single-player campaign: chapters of missions with three levels each, which of them are won and whose box is open,
// and a daily allowance that decides how well campaign battles pay.
#pragma once

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/BattleRecords.h"
#include "sharedlogic/layouts/PirateBoxResult.h"
#include "sharedlogic/tables/BattleDefs.h"
#include "sharedlogic/tables/FleetDefs.h"
#include "sharedlogic/tables/RewardDefs.h"

class BattleResultsModule;
class ExperienceModule;
class RuzivevedoModule;
class SubmarineRouletteModule;
class VeridirozOzovodedAvizuz;

class CampaignGameModeModule : public SharedLogicModule<CampaignGameModeState>, public IDependent {
public:
    int32_t GetMoneyLimitReward() const { return State->MoneyLimitInDay; }
    int32_t GetExpLimitReward() const { return State->ExpLimitInDay; }
    int32_t MaxMoneyLimitInDay() const;
    int32_t MaxExpLimitInDay() const;
    TimeSpan RemainTime(DateTime now) const { return Calendar::Left(State->AddTimestampLimitReward, Period, now); }

    // --- The map. A "level" is one difficulty of a mission.
    Ref<CampaignMissionsDifficultyDef> GetLevelDef(const String& levelId) const {
        return _difficultyDefDict->At(levelId);
    }
    Ref<CampaignMissionDef> GetMissionDef(const String& missionId) const { return _missionDefDict->At(missionId); }
    bool IsCampaingMissionId(const String& id) const { return _missionDefDict->Has(id); }
    List<String> GetChapters() const;
    int32_t GetCountChapter() const { return GetChapters().Count(); }
    List<Ref<CampaignMissionDef>> GetSteps(const String& chapterId) const;
    int32_t GetCountSteps(const String& chapterId) const { return GetSteps(chapterId).Count(); }
    List<Ref<CampaignMissionsDifficultyDef>> GetLevels(const String& missionId) const;
    bool IsDoneStep(const String& missionId) const;
    String GetCurrentStep(const String& chapterId) const;
    String GetCurrentChapter() const;
    Map<String, List<Ref<CampaignBotsDef>>>
    GetEnemies(const String& missionDifficultId) const; // by boat; none without enemies

    // --- Boxes
    bool HasUnclamedReward(const Ref<CampaignMissionsDifficultyDef>& level) const;
    bool HasUnclamedRewardInStep(const String& missionId) const {
        return GetFistMissionDiffIdHasUnclamed(missionId) >= 0;
    }
    bool IsShowRewardBox(const Ref<CampaignMissionsDifficultyDef>& level) const {
        return HasUnclamedReward(level) || !Played(level->Id);
    }
    int32_t GetFistMissionDiffIdHasUnclamed(const String& missionId) const;
    String GetFistMissionHasUnclamed(const String& chapterId) const;
    Ref<PirateBoxDef> GetMissionBox(const String& levelId) const;
    bool IsFistCampainMissionPlayed() const { return !!Played(FirstLevel); }
    bool IsHasChestFirstCampainMission() const;

    // --- May the active boat go?
    bool IsRightFraction(const String& missionDifficultId) const;
    bool IsRightSubmarineLevel(const String& missionDifficultId) const;
    bool IsRightSubmarineTier(const String& missionDifficultId) const;
    bool IsRightPlayerLevel(const String& missionDifficultId) const;

    void UpdateMissons();
    Ref<PirateBoxResult> ClaimMissionReward(String missionId, String eventType);

    void OnInjected() override;
    void MakeDefaultState() override;

private:
    static constexpr TimeSpan Period = TimeSpan(24, 0, 0);
    static constexpr const char* FirstLevel = "c1_m0_easy";

    Ref<CampaignState> Played(std::string_view levelId) const;
    Ref<SubmarineDef> ActiveBoatDef() const;
    void StartPeriod();
    void OnBattleResult(Ref<BattleResult> result);
    void OnBattleResultClaimed(Ref<BattleResult> result);

    Service<List<Ref<CampaignMissionDef>>> _missionDefs;
    Service<Map<String, Ref<CampaignMissionDef>>> _missionDefDict;
    Service<List<Ref<CampaignMissionsDifficultyDef>>> _difficultyDefs;
    Service<Map<String, Ref<CampaignMissionsDifficultyDef>>> _difficultyDefDict;
    Service<List<Ref<CampaignBotsDef>>> _botDefs;
    Service<List<Ref<PirateBoxDef>>> _pirateBoxDefs;
    Service<BattleResultsModule> _battleResultsModule;
    Service<SubmarineRouletteModule> _rouletteModule;
    Service<VeridirozOzovodedAvizuz> _settingsModule;
    Service<RuzivevedoModule> _ruzivevedoModule;
    Service<ExperienceModule> _experienceModule;
};
