/*
 * Turns total experience into a level and back, and pays for levels gained. AddExperience compares
 * the level before and after the change, gives a reward for each level between, and hands it to
 * ReportLevel, which tells listeners, picks the chest modifier and queues the level for claiming.
 * Past the table both directions carry on with the distance between the last two rows, so the
 * table needs at least two, in rising order.
 */
#include "sharedlogic/modules/ExperienceModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/RewardsModule.h"
#include "sharedlogic/modules/SubmarineQuests.h"

MODULE(ExperienceModule)
BIND_COMMAND(ExperienceModule, AddExperience)
BIND_COMMAND(ExperienceModule, SetLevel)
BIND_COMMAND(ExperienceModule, LevelClaimed)

int32_t ExperienceModule::GetLevelByExp(int32_t exp, bool infiniteLevel) const {
    const List<Ref<ExperienceDef>>& rows = *_experienceDefs;
    // Thresholds rise, so the first one above is found by halves.
    auto above = std::upper_bound(rows.begin(), rows.end(), exp,
                                  [](int32_t value, const Ref<ExperienceDef>& row) { return value < row->Experience; });
    if (above != rows.end()) return static_cast<int32_t>(above - rows.begin());
    if (!infiniteLevel) return rows.Count() - 1;
    const ExperienceDef &last = *rows.Last(), &before = *rows[rows.Count() - 2];
    int32_t step = last.Experience - before.Experience;
    // With the same rows the step is 200, so 700 points give 4 + (700 - 250) / 200 - 1 = 5. A step
    // of zero is kept out of the division.
    return last.Level + (step ? (exp - before.Experience) / step : 0) - 1;
}

Ref<ExperienceDef> ExperienceModule::GetDefByLevel(int32_t lvl) const {
    const List<Ref<ExperienceDef>>& rows = *_experienceDefs;
    if (Ref<ExperienceDef> row = rows.Find([lvl](const Ref<ExperienceDef>& def) { return def->Level == lvl; }))
        return row;
    const ExperienceDef &last = *rows.Last(), &before = *rows[rows.Count() - 2];
    // The reverse of the infinite branch of GetLevelByExp: level 5 there starts at (5 - 4) * 200 +
    // 450 = 650. The row is made up for the call and does not join the table.
    return New<ExperienceDef>(
        {.Id = Format("{}", lvl),
         .Level = lvl,
         .Experience = (lvl - last.Level) * (last.Experience - before.Experience) + last.Experience,
         .LevelUpRewardId = last.LevelUpRewardId,
         .RankIcon = last.RankIcon});
}

// At 300 points, between 250 and 450, a prize of 50 gives 100 / 200 = 0.5. The result passes 1
// when the prize reaches beyond the next level.
float ExperienceModule::LevelUpProgressWithPrize(int32_t prizeExpAmount) const {
    int32_t from = CurrentLevelExp();
    return static_cast<float>(prizeExpAmount + State->Experience - from) / static_cast<float>(NextLevelExp() - from);
}

String ExperienceModule::GetLevelUpBoxId(int32_t level) const {
    // Levels that divide by ten, such as 20, get rarity 1, others rarity 0.
    int32_t rarity = level % 10 == 0 ? 1 : 0;
    Ref<PirateBoxChestDef> box = _pirateBoxChestDefs->Find([rarity](const auto& def) { return def->Rarity == rarity; });
    return box ? box->Id : String();
}

void ExperienceModule::ChooseModifier(int32_t level) const {
    const List<Ref<ChestRewardModifierDef>>& rows = *_chestRewardModifierDefs;
    _modifier = rows.Find([level](const auto& row) { return row->playerLevel == level; });
    // A level without a row of its own takes the last row; with an empty table the modifier stays
    // null.
    if (!_modifier && !rows.IsEmpty()) _modifier = rows.Last();
}

Ref<ChestRewardModifierDef> ExperienceModule::GetChestRewardModifierDef() const {
    if (!_modifier) ChooseModifier(InfiniteLevel());
    return _modifier;
}

// Runs for a lower level too, so that the modifier follows the player down.
void ExperienceModule::ReportLevel(int32_t level) {
    OnLevelUpInternal(level);
    OnLevelUp.Schedule(CommandTimestamp(), level);
    ChooseModifier(level);
    if (!State->LevelsToClaim) State->LevelsToClaim = {};
    State->LevelsToClaim.Add(level);
}

void ExperienceModule::AddExperience(int32_t delta) {
    // Must be read before the experience changes, or no gain would be seen.
    int32_t before = InfiniteLevel();
    State->Experience += delta;
    _submarineQuests->IncrementQuestByTypeSL(QuestType::EARN_EXP, delta);
    OnExperienceChanged.Schedule();
    // No honest gain comes near, and each level is kept until its box is opened.
    constexpr int32_t MostLevels = 100;
    int32_t after = std::min(InfiniteLevel(), before + MostLevels);
    for (int32_t gained = before + 1; gained <= after; ++gained) {
        // Levels past the table pay and report as the last regular one. With 4 rows, going from 3
        // to 5 gives the reward of level 3 twice.
        int32_t level = std::min(gained, _experienceDefs->Count() - 1);
        _rewardsModule->GiveReward(GetDefByLevel(level)->LevelUpRewardId);
        ReportLevel(level);
    }
    // A negative delta may lower the level. That is reported once, however many levels were lost,
    // and pays nothing.
    if (after < before) ReportLevel(after);
}

void ExperienceModule::LevelClaimed(int32_t level) {
    if (State->LevelsToClaim) State->LevelsToClaim.Remove(level);
}
