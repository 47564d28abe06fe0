// The reward formulas of BattleResultsModule. Device and game server compute them alike, so order and rounding of every
// step are part of the rules.
#include "sharedlogic/modules/BattleResultsModule.h"
#include "sharedlogic/modules/CampaignGameModeModule.h"
#include "sharedlogic/modules/FriendsModule.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoModule.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

namespace {

bool IsSurvival(const BattleResult& result) { return result.GameMode == static_cast<int32_t>(RoundType::TQ_SURVIVAL); }
bool IsCampaign(const BattleResult& result) { return !result.CampaignDefId.IsNullOrEmpty(); }

// The last row in page order that passes; a score below all of them earns nothing.
template <class Test> Decimal SurvivalReward(const Map<int32_t, Ref<SurviveModeRewardsDef>>& rows,
                                             int32_t SurviveModeRewardsDef::*reward, Test test) {
    int32_t value = 0;
    for (const auto& [minScore, row] : rows)
        if (test(minScore)) value = (*row).*reward;
    return Decimal(value);
}

Decimal Product(Decimal value, std::initializer_list<Decimal> factors) {
    for (const Decimal& factor : factors) value *= factor;
    return value;
}

// The share that one factor has in what a reward gained above its base.
Decimal FactorWeight(int32_t reward, Decimal premium, Decimal sum, Decimal base, Decimal factor) {
    Decimal value(reward);
    if (premium > Decimal(1)) value /= premium;
    Decimal share = sum == Decimal(0) ? Decimal(0) : (factor - Decimal(1)) * Decimal(100) / sum;
    return (value - base) * share / Decimal(100);
}

} // namespace

bool BattleResultsModule::IsEventMatch(const BattleResult& result) const {
    return !result.GameModeDefId.IsNullOrEmpty() && _gameModeEventDefDict->Has(result.GameModeDefId);
}

// Of the boat that fought: a result may wait while the player takes another one. Only when it is gone the active one
// stands in.
RuzivevedOtats BattleResultsModule::BoatStats(const BattleResult& result) const {
    Ref<SubmarineItem> boat = _ruzivevedoModule->GetActiveSubmarine();
    if (boat->ItemId != result.submarineId)
        if (Ref<SubmarineItem> fought = _ruzivevedoModule->GetWholeFleet().Find(
                [&](const Ref<SubmarineItem>& own) { return own->ItemId == result.submarineId; }))
            boat = fought;
    return _ruzivevedoModule->GetStats(boat);
}

Decimal BattleResultsModule::BaseExperience(const BattleRewardDef& row, const BattleResult& result) const {
    if (IsSurvival(result))
        return SurvivalReward(*_surviveModeRewardsDefsDict, &SurviveModeRewardsDef::Experience,
                              [&](int32_t minScore) { return result.MyTeamScore >= minScore; });
    return Decimal(result.Win ? row.BaseExpWin : row.BaseExpLose);
}

Decimal BattleResultsModule::Performance(const BattleRewardDef& row, const BattleResult& result) const {
    if (IsSurvival(result)) return {};
    float points =
        result.CpCapturedCount + ((_settingsModule->BattleResultAssistsKoeff() * static_cast<float>(result.Assists)) +
                                  static_cast<float>(result.Kills));
    return Decimal(points) * BaseExperience(row, result) * Decimal(row.PerfKoef);
}

Decimal BattleResultsModule::ModulesShare(const BattleRewardDef& row, const BattleResult& result) const {
    if (IsSurvival(result)) return {};
    return Decimal(result.UsedModules + result.UsedTorpedoes) * BaseExperience(row, result) * Decimal(row.ModuleKoef);
}

Decimal BattleResultsModule::ExperienceBase(const BattleRewardDef& row, const BattleResult& result) const {
    return (BaseExperience(row, result) + Performance(row, result)) + ModulesShare(row, result);
}

// Here alone the score must lie above the row's.
Decimal BattleResultsModule::MoneyBase(const BattleRewardDef& row, const BattleResult& result) const {
    if (IsSurvival(result))
        return SurvivalReward(*_surviveModeRewardsDefsDict, &SurviveModeRewardsDef::Silver,
                              [&](int32_t minScore) { return minScore < result.MyTeamScore; });
    return Decimal(result.Win ? row.BaseMoneyWin : row.BaseMoneyLose);
}

Decimal BattleResultsModule::TrophyBase(const BattleResult& result) const {
    if (IsSurvival(result))
        return SurvivalReward(*_surviveModeRewardsDefsDict, &SurviveModeRewardsDef::LeaguePoints,
                              [&](int32_t minScore) { return result.MyTeamScore >= minScore; });
    Ref<SubmarineDef> boat = _submarineDefDict->At(result.submarineId);
    return Decimal(result.Win ? boat->WinTrophy : boat->LoseTrophy);
}

Decimal BattleResultsModule::BattleKoeffExp(const BattleResult& result) const {
    return IsCampaign(result) ? Decimal(_campaignGameModeModule->GetLevelDef(result.CampaignDefId)->BonusMultiplierMax)
                              : Decimal(1);
}

Decimal BattleResultsModule::BattleKoeffMoney(const BattleResult& result) const {
    if (!result.Win || IsSurvival(result)) return Decimal(1);
    if (IsCampaign(result)) return BattleKoeffExp(result);
    return Decimal(1) + Decimal(result.MyTeamScore - result.EnemyTeamScore) / Decimal(100);
}

// Missions, and events made of one, pay in full until the day's allowance is used up.
float BattleResultsModule::CampaignShare(const BattleResult& result, int32_t allowance) const {
    if (!IsCampaign(result)) return 1;
    return allowance > 0 ? _settingsModule->BoostKoeffCompanyReward() : _settingsModule->LowerKoeffCompanyReward();
}

int32_t BattleResultsModule::CalculateExperience(const BattleRewardDef& row, const BattleResult& result) const {
    float campaign = CampaignShare(result, _campaignGameModeModule->GetExpLimitReward());
    Decimal base;
    if (IsEventMatch(result)) {
        const SurviveModeRewardsDef* reached = nullptr;
        for (const Ref<SurviveModeRewardsDef>& reward : *_surviveModeRewardsDefs)
            if (reward->MinScore <= result.MyTeamScore) reached = &*reward;
        if (!reached) return 1;
        base = Decimal(reached->Experience);
    } else {
        base = ExperienceBase(row, result);
    }
    return static_cast<int32_t>(
        Product(base, {result.FatigueMultiplier, Decimal(BoatStats(result).ExpBonus), Decimal(result.XpMultiplier),
                       Decimal(_premiumModule->ExpKoef()), Decimal(campaign), BattleKoeffExp(result),
                       _friendsModule->GetExpKoeff(result.FriendsInMatchCount)}));
}

int32_t BattleResultsModule::CalculateMoney(const BattleRewardDef& row, const BattleResult& result) const {
    float campaign = CampaignShare(result, _campaignGameModeModule->GetMoneyLimitReward());
    return static_cast<int32_t>(Product(
        MoneyBase(row, result), {BattleKoeffMoney(result), Decimal(result.MoneyMultiplier), result.FatigueMultiplier,
                                 Decimal(BoatStats(result).MoneyBonus), Decimal(_premiumModule->MoneyKoef()),
                                 Decimal(campaign), _friendsModule->GetMoneyKoeff(result.FriendsInMatchCount)}));
}

int32_t BattleResultsModule::CalculateTrophies(const BattleResult& result) const {
    if (IsCampaign(result)) return 0;
    return static_cast<int32_t>(
        Product(TrophyBase(result),
                {result.FatigueMultiplier, Decimal(BoatStats(result).TrophyBonus), Decimal(result.TrophyMultiplier),
                 Decimal(_premiumModule->LeagueKoef()), _friendsModule->GetTrophiesKoeff(result.FriendsInMatchCount)}));
}

int32_t BattleResultsModule::CalculateEventScore(const BattleResult& result) const {
    int32_t points = IsEventMatch(result) && result.Win ? _settingsModule->MainEventPointForWin() : 0;
    return static_cast<int32_t>(Decimal(points) * Decimal(_premiumModule->LeagueKoef()));
}

Decimal BattleResultsModule::CalculateWeightExpKoeff(const BattleRewardDef& row, const BattleResult& result,
                                                     Decimal factor) const {
    const Decimal one(1);
    Decimal sum = ((result.FatigueMultiplier - one) + (Decimal(BoatStats(result).ExpBonus) - one)) +
                  (Decimal(result.XpMultiplier) - one);
    return FactorWeight(CalculateExperience(row, result), Decimal(_premiumModule->ExpKoef()), sum,
                        ExperienceBase(row, result), factor);
}

Decimal BattleResultsModule::CalculateWeightMoneyKoeff(const BattleRewardDef& row, const BattleResult& result,
                                                       Decimal factor) const {
    const Decimal one(1);
    Decimal sum = (((result.FatigueMultiplier - one) + (Decimal(BoatStats(result).MoneyBonus) - one)) +
                   (Decimal(result.MoneyMultiplier) - one)) +
                  (BattleKoeffMoney(result) - one);
    return FactorWeight(CalculateMoney(row, result), Decimal(_premiumModule->MoneyKoef()), sum, MoneyBase(row, result),
                        factor);
}

Decimal BattleResultsModule::CalculateWeightTrophyKoeff(const BattleResult& result, Decimal factor) const {
    const Decimal one(1), premium(_premiumModule->LeagueKoef());
    Decimal sum = (((result.FatigueMultiplier - one) + (Decimal(BoatStats(result).TrophyBonus) - one)) +
                   (Decimal(result.TrophyMultiplier) - one)) +
                  (premium - one);
    return FactorWeight(CalculateTrophies(result), premium, sum, TrophyBase(result), factor);
}

Map<String, float> BattleResultsModule::GetFullRewards(const BattleRewardDef& row, const BattleResult& result) const {
    RuzivevedOtats stats = BoatStats(result);
    auto base = static_cast<float>(BaseExperience(row, result));
    auto experience = [&](Decimal factor) { return static_cast<float>(CalculateWeightExpKoeff(row, result, factor)); };
    auto money = [&](Decimal factor) { return static_cast<float>(CalculateWeightMoneyKoeff(row, result, factor)); };
    auto trophies = [&](Decimal factor) { return static_cast<float>(CalculateWeightTrophyKoeff(result, factor)); };
    auto premium = [](int32_t reward, float factor) {
        return static_cast<float>(reward) - static_cast<float>(reward) / factor;
    };

    Map<String, float> parts;
    parts.Set("ExpBase", base);
    parts.Set("Kills", (row.PerfKoef * static_cast<float>(result.Kills)) * base);
    parts.Set("Assists",
              ((_settingsModule->BattleResultAssistsKoeff() * static_cast<float>(result.Assists)) * row.PerfKoef) *
                  base);
    parts.Set("CapturePoints", (result.CpCapturedCount * row.PerfKoef) * base);
    parts.Set("Modules", (base * static_cast<float>(result.UsedModules + result.UsedTorpedoes)) * row.ModuleKoef);
    parts.Set("ExpEmblem", experience(Decimal(result.XpMultiplier)));
    parts.Set("ExpRepair", experience(result.FatigueMultiplier));
    parts.Set("ExpPerks", experience(Decimal(stats.ExpBonus)));
    parts.Set("ExpPremium", premium(CalculateExperience(row, result), _premiumModule->ExpKoef()));
    parts.Set("MoneyBase", static_cast<float>(MoneyBase(row, result)));
    parts.Set("MoneyBattle", money(BattleKoeffMoney(result)));
    parts.Set("MoneyEmblem", money(Decimal(result.MoneyMultiplier)));
    parts.Set("MoneyRepair", money(result.FatigueMultiplier));
    parts.Set("MoneyPerks", money(Decimal(stats.MoneyBonus)));
    parts.Set("MoneyPremium", premium(CalculateMoney(row, result), _premiumModule->MoneyKoef()));
    parts.Set("TrophiesBase", static_cast<float>(TrophyBase(result)));
    parts.Set("TrophiesEmblem", trophies(Decimal(result.TrophyMultiplier)));
    parts.Set("TrophiesRepair", trophies(result.FatigueMultiplier));
    parts.Set("TrophiesPerks", trophies(Decimal(stats.TrophyBonus)));
    parts.Set("TrophiesPremium", premium(CalculateTrophies(result), _premiumModule->LeagueKoef()));
    return parts;
}
