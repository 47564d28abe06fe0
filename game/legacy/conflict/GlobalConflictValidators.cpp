/*
 * Checks a conflict's definition by a row of separate rules that write into one shared list of
 * messages. `GlobalConflictValidatorDummy` owns the rules and runs them in a fixed order, each
 * through a `Findings` that adds an error where a condition holds. Most faults become messages and
 * the rule goes on; a few throw, which ends that rule only, and the runner turns the exception
 * into a message. Validity is read from the number of errors in the list, so it covers whatever
 * the list held before.
 */
#include "game/legacy/conflict/GlobalConflictValidators.h"

#include <set>

namespace ServerShared::GlobalConflict {

namespace {

// Reports a fault where its condition holds.
struct Findings {
    ValidatorMessageCollection& messages;
    // The message is an argument and so is built before the condition is looked at. Whatever it
    // reads must therefore exist even when there is no fault.
    void If(bool isFault, const String& message) const {
        if (isFault) messages.Add(MessageLevel::Error, message);
    }
    // Counts the errors in the shared list, not just those added through this object.
    bool AreNone() const { return messages.Errors() == 0; }
};

// Gives the first stage of the type, or none. A later stage of the same type is not seen by the
// callers.
Ref<StageDef> FirstStage(const GlobalConflictState& state, StageType type) {
    int place = state.Stages.FindIndex([type](const Ref<StageDef>& stage) { return stage->Id == type; });
    return place < 0 ? nullptr : state.Stages[place];
}

// Negative spans count as no time too.
bool IsNoTime(TimeSpan span) { return span.Ticks <= 0; }

// Compares the two tables in both directions, for team rows or for personal ones. With levels 1, 2
// and 3 and bonuses for 1, 1 and 4, it reports levels 2 and 3 as having no bonus and level 4 as
// having no definition.
void MatchLevelsAndBonuses(const GlobalConflictState& state, bool team, const Findings& found) {
    List<int32_t> levels, bonusLevels;
    for (const auto& level : state.DonationBonusLevels)
        if (level->Team == team) levels.Add(level->Level);
    // Several bonuses may share a level. It is kept once, or the second loop below would report
    // the same missing definition for each of them.
    for (const auto& bonus : state.DonationBonuses)
        if (bonus->Team == team && !bonusLevels.Contains(bonus->Level)) bonusLevels.Add(bonus->Level);
    const char* whose = team ? "Team" : "Personal";
    for (int32_t level : levels)
        found.If(!bonusLevels.Contains(level), Format("{} donation level {} dont has bonuses.", whose, level));
    for (int32_t level : bonusLevels)
        found.If(!levels.Contains(level),
                 Format("{} donation bonus for level {} defined by has no level definition.", whose, level));
}

} // namespace

int ValidatorMessageCollection::CountByLevel(MessageLevel level) const {
    // The projection compares the `Level` of each message with the one asked for, so the texts
    // play no part.
    return static_cast<int>(std::ranges::count(*this, level, &ValidatorMesage::Level));
}

bool ValidateBasics::IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const {
    Findings found{messages};
    found.If(state.Id.IsNullOrEmpty(), "Conflict ID not set");
    found.If(state.PrizePlaces < 1, "PrizePlaces must be greater than 0");
    found.If(state.PrizesCount < 1, "PrizesCount must be greater than 0");
    found.If(state.MaxPointsOfInterestAtNode < 1, "MaxPointsOfInterestAtNode must be greater than 0");
    found.If(state.MaxSameTypePointsOfInterestAtNode < 1, "MaxSameTypePointsOfInterestAtNode must be greater than 0");
    found.If(state.Map->TextureId.IsNullOrEmpty(), "Map ID not set");
    // The map spans -1 to 1 on both axes, borders included: 1 passes, 1.01 does not. A node that
    // is out on both axes gets one message.
    for (const auto& node : state.Map->Nodes)
        found.If(std::abs(node->PositionX) > 1 || std::abs(node->PositionY) > 1,
                 Format("{} position ({},{}) is out of the map.", node->Id, node->PositionX, node->PositionY));
    // Bases may be worth nothing; any other node needs win points.
    for (const auto& node : state.Map->Nodes)
        found.If(node->WinPoints == 0 && node->NodeStatus != NodeStatus::Base, Format("{} WinPoints = 0", node->Id));
    return found.AreNone();
}

bool ValidateBaseNodeForTeam::IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const {
    Findings found{messages};
    for (const auto& node : state.Map->Nodes)
        found.If(node->NodeStatus == NodeStatus::Base && node->BaseForTeam.IsNullOrEmpty(),
                 Format("Set BaseForTeam for Node#{}.", node->Id));
    // A team listed twice throws instead of adding a message. The faults of the nodes found above
    // stay in the list, but the search for each team's base below is then skipped.
    for (const String& team : state.Teams)
        if (std::ranges::count(state.Teams, team) > 1) throw Error(Format("The team {} is listed twice", team).Std());
    for (const String& team : state.Teams)
        found.If(std::ranges::none_of(state.Map->Nodes, [&](const auto& node) { return node->BaseForTeam == team; }),
                 Format("{} dont have base node (Node Status).", team));
    return found.AreNone();
}

bool ValidateTeams::IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const {
    Findings found{messages};
    found.If(state.Teams.IsEmpty(), "Conflict must have at least one team");
    // Stops here because without teams every node with a `BaseForTeam` would be reported as well,
    // burying the real cause. False is right, as the line above has just added an error.
    if (state.Teams.IsEmpty()) return false;
    for (const auto& node : state.Map->Nodes)
        found.If(!node->BaseForTeam.IsNullOrEmpty() && !state.Teams.Contains(node->BaseForTeam),
                 Format("Node#{}.BaseForTeam has invalid value '{}'.", node->Id, node->BaseForTeam));
    return found.AreNone();
}

bool ValidateDonationBonusLevels::IsValid(const GlobalConflictState& state,
                                          ValidatorMessageCollection& messages) const {
    Findings found{messages};
    // Without a donation stage the question is reversed: levels and bonuses must both be absent,
    // and the checks for matching levels do not apply.
    if (!FirstStage(state, StageType::Donation)) {
        auto needless = [](const char* what) {
            return Format("Conflict dont has 'donation' stage but defines donation {}. Remove donations from conflict "
                          "or switch on donation stage",
                          what);
        };
        found.If(!state.DonationBonusLevels.IsEmpty(), needless("levels"));
        found.If(!state.DonationBonuses.IsEmpty(), needless("bonuses"));
        return found.AreNone();
    }
    found.If(state.DonationBonusLevels.IsEmpty(),
             "No donation bonus levels defined. Switch off donation stage or define levels.");
    found.If(state.DonationBonuses.IsEmpty(),
             "No donation bonuses defined. Switch off donation stage or define dontion bonuses.");
    // Team and personal levels are numbered apart, so a team bonus for level 2 does not make up
    // for a missing personal one.
    for (bool team : {true, false}) MatchLevelsAndBonuses(state, team, found);
    // The parameter is generic because levels and bonuses are rows of different types that both
    // have a `Level`.
    auto isOfLevelZero = [](const auto& row) { return row->Level == 0; };
    found.If(std::ranges::any_of(state.DonationBonusLevels, isOfLevelZero),
             "Donation level can't have zero level. Start assign levels from 1.");
    found.If(std::ranges::any_of(state.DonationBonuses, isOfLevelZero),
             "Donation bonus can't have zero level. Start assign levels from 1.");
    return found.AreNone();
}

bool ValidateStages::IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const {
    Findings found{messages};
    found.If(state.Stages.IsEmpty(), "Conflict must contain 'battle' and 'final' stages.");
    if (state.Stages.IsEmpty()) return false;
    constexpr StageType Needed[] = {StageType::Donation, StageType::Battle, StageType::Final};
    // Must run before the loop below, which uses the result of `FirstStage` without a test. The
    // first absent type throws, so later absent ones are not named.
    for (StageType type : Needed)
        if (!FirstStage(state, type)) throw Error(Format("There is no stage {}", EnumText(type)).Std());
    for (StageType type : Needed)
        found.If(IsNoTime(FirstStage(state, type)->Period), Format("{} stage period is invalid.", EnumText(type)));
    return found.AreNone();
}

bool ValidatePointOfInterest::IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const {
    Findings found{messages};
    const auto& points = state.PointsOfInterest;
    for (const auto& poi : points) found.If(poi->Bonuses.IsEmpty(), Format("{} has no bonuses defined", poi->Id));
    // Goes through the two fields by pointers to members, all points for the first and then all
    // for the second. A point with no time in either is reported twice.
    for (auto time : {&PointOfInterest::DeployCooldown, &PointOfInterest::BonusTime})
        for (const auto& poi : points) found.If(IsNoTime(*poi.*time), Format("{} deploy time can't be 0", poi->Id));
    // A negative count would make the loop below run zero times and pass unnoticed. Zero is
    // allowed and asks for no points.
    if (state.GeneralsCount < 0) throw Error("GeneralsCount is negative");
    // Every level from 1 up to the count needs at least one point. With a count of 3 and points
    // for levels 1 and 3, level 2 is reported.
    for (int32_t level = 1; level <= state.GeneralsCount; level++)
        found.If(std::ranges::none_of(points, [level](const auto& poi) { return poi->GeneralLevel == level; }),
                 Format("PointOfInterest for general lvl {} not defined. Remove generals or add PointOfInterest for "
                        "each general level",
                        level));
    return found.AreNone();
}

bool ValidateQuests::IsValid(const GlobalConflictState& state, ValidatorMessageCollection& messages) const {
    Findings found{messages};
    // The sums are kept in 64 bits, so that adding many weights does not overflow a 32-bit number.
    Map<int32_t, int64_t> weights; // by level, in order of appearance
    std::set<int32_t> levels;
    for (const auto& quest : state.Quests) {
        found.If(quest->Id.IsNullOrEmpty(), "Quest has no name.");
        weights.Set(quest->QuestLevel, weights.GetOr(quest->QuestLevel, 0) + quest->Weight);
        levels.insert(quest->QuestLevel);
    }
    // Only the total matters: weights 0 and 5 on one level pass, while a level whose quests all
    // weigh 0 is reported.
    for (const auto& [level, weight] : weights)
        found.If(weight == 0, Format("Total weight of all quests t lvl {} is 0.", level));
    // An empty set has no first or last element to read, so a conflict without quests skips these
    // checks.
    if (!levels.empty()) {
        found.If(*levels.begin() != 0, "Quest level 0 must be minimum level");
        // The set is sorted, so its ends are the lowest and highest level. Levels 0, 1 and 3
        // report 2 as missing; the highest is present by definition and needs no test.
        for (int32_t level = *levels.begin(); level < *levels.rbegin(); level++)
            found.If(!levels.contains(level), Format("Quest level {} is missed in the sequence.", level));
    }
    // A second pass, so that the messages about levels come before those about single quests.
    for (const auto& quest : state.Quests) {
        found.If(quest->ClientType.IsNullOrEmpty(), Format("Quest {}. Set quest Type.", quest->Id));
        found.If(IsNoTime(quest->ActiveTime), Format("Quest {} active time can't be zero", quest->Id));
        found.If(IsNoTime(quest->DeployCooldown), Format("Quest {} de[loy cooldown can't be zero", quest->Id));
    }
    return found.AreNone();
}

// The order here is the order of the messages. The names serve only to tell which rule threw; a
// new rule takes effect once it is added here.
GlobalConflictValidatorDummy::GlobalConflictValidatorDummy() {
    _validator.emplace_back("ValidateBasics", std::make_unique<ValidateBasics>());
    _validator.emplace_back("ValidateBaseNodeForTeam", std::make_unique<ValidateBaseNodeForTeam>());
    _validator.emplace_back("ValidateTeams", std::make_unique<ValidateTeams>());
    _validator.emplace_back("ValidateDonationBonusLevels", std::make_unique<ValidateDonationBonusLevels>());
    _validator.emplace_back("ValidateStages", std::make_unique<ValidateStages>());
    _validator.emplace_back("ValidatePointOfInterest", std::make_unique<ValidatePointOfInterest>());
    _validator.emplace_back("ValidateQuests", std::make_unique<ValidateQuests>());
}

bool GlobalConflictValidatorDummy::IsValid(const GlobalConflictState& state,
                                           ValidatorMessageCollection& messages) const {
    for (const auto& [name, rule] : _validator) {
        try {
            // The result is ignored, because the list already holds what was found and the final
            // count decides.
            rule->IsValid(state, messages);
        } catch (const std::exception& error) {
            // Keeps one failing rule from stopping the others. As an error, it also makes the
            // whole definition invalid, and what the rule reported before it threw remains.
            messages.Add(MessageLevel::Error, Format("{} validator failed with error {}\n", name, error.what()));
        }
    }
    // Warnings do not make a definition invalid.
    return messages.Errors() == 0;
}

} // namespace ServerShared::GlobalConflict
