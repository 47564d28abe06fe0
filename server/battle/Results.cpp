/*
 * Gathers the figures of all vessels into one table and hands it, with each player's own result,
 * to the callback. Players' figures come from their room properties and bots' from the scores last
 * seen; both run through the same list, which also finds the best vessel on the way. The match
 * must have its ending set before this is called.
 */
#include "server/battle/Results.h"

#include "battlerules/CustomProperties.h"

namespace server::battle {

namespace {

constexpr CustomProperties Figures[] = {
    CustomProperties::FRAG_SCORE,           CustomProperties::DEATH_SCORE,
    CustomProperties::ASSIST_SCORE,         CustomProperties::TOTAL_DAMAGE_DEALT,
    CustomProperties::TOTAL_DAMAGE_TAKEN,   CustomProperties::TOTAL_MISSLES_COUNT,
    CustomProperties::MISSLES_DAMAGE_COUNT, CustomProperties::TIME_CAPTUREPOINT,
    CustomProperties::TOTAL_MODULES_COUNT,  CustomProperties::CONSUMABLE_MISSILES_COUNT,
    CustomProperties::CP_CAPTURED_COUNT,    CustomProperties::SUBMARINE_LEVEL,
};

// Adds one vessel's figures and keeps who dealt the most damage.
class FigureList {
public:
    template <class Read> void Add(int vessel, const Guid& account, Read read) {
        for (CustomProperties figure : Figures) {
            float value = read(figure);
            // Converting a float beyond the range of int is undefined, and 2e9 lies just below the
            // limit of 2,147,483,647. So 12.9 is written as 12, but 3e9 or infinity as 0.
            bool fits = std::abs(value) < 2e9f; // false for NaN too
            _extra.Set(Format("{}{}", vessel, EnumText(figure)), Format("{}", fits ? static_cast<int>(value) : 0));
        }
        float damage = read(CustomProperties::TOTAL_DAMAGE_DEALT);
        // Written as a negation so that NaN is turned away too. An equal value does not replace
        // the earlier vessel, and a match without damage has no best one.
        if (!(damage > _mostDamage)) return;
        _mostDamage = damage;
        _best = account;
    }
    Map<String, String> Finish() const {
        // If a bot without a profile dealt the most, the entry is left out; it does not pass to
        // the next best.
        if (!_best.IsEmpty()) _extra.Set("mvp", _best.ToString()); // wave bots have no profile
        return _extra;
    }

private:
    Map<String, String> _extra;
    float _mostDamage = 0;
    Guid _best;
};

MatchResult ResultOf(int team, int winner) {
    return winner == NoTeam ? MatchResult::Draw : winner == team ? MatchResult::Win : MatchResult::Lose;
}

} // namespace

void SendResults(const Match& match, const MatchResults& results, bool areLast) {
    FigureList figures;
    for (const Participant& participant : match.participants) {
        // Figures are keyed by vessel id, so a player who never had a vessel has nothing to list.
        if (participant.vessel == 0) continue;
        figures.Add(participant.vessel, participant.account, [&](CustomProperties figure) {
            // A missing property counts as 0. Players who have left are still included, as their
            // last properties are kept.
            return participant.player.Properties().GetOr(EnumText(figure), 0).Or(0.0f);
        });
    }
    for (const auto& [id, vessel] : match.vessels)
        if (vessel.isBot)
            figures.Add(id, vessel.profile,
                        [&](CustomProperties figure) { return vessel.scores.Get(figure).value_or(0); });

    S::MatchEnd end{.MatchId = match.room.Name(), .Extra = figures.Finish()};
    // Team scores are left out for missions: the condition is then false from the first round on.
    for (int team = 0; team < 2 && !match.isMission; team++)
        end.Extra.Set(Format("Team{}Score", team), Format("{}", match.scores[team]));
    for (const Participant& participant : match.participants) {
        // A player without an account gets no result, though the vessel's figures stand in
        // everybody else's table.
        if (participant.account.IsEmpty()) continue;
        // The same record serves all players, with only Result rewritten before each call.
        end.Result = ResultOf(participant.team, match.ending->winner);
        results(participant.account, end, areLast);
    }
}

} // namespace server::battle
