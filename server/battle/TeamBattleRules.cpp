#include "server/battle/TeamBattleRules.h"

namespace server::battle {

namespace {
constexpr double ReportsApart = 10; // seconds between the reports of a death and its kill
}

void TeamBattleRules::Pair(Times& reported, Times& awaited, int killers) {
    auto isOld = [this](double time) { return _match.elapsed - time > ReportsApart; };
    std::erase_if(awaited, isOld);
    std::erase_if(reported, isOld);
    if (awaited.empty()) {
        if (reported.size() < MaxListed) reported.push_back(_match.elapsed);
        return;
    }
    awaited.erase(awaited.begin());
    _match.scores[killers] += PointsForKill();
}

int TeamBattleRules::PointsForKill() const {
    double left = RoundDuration() - _match.elapsed;
    return _match.pointsPerKill[left < 60 ? 2 : left < RoundDuration() / 2.0 ? 1 : 0];
}

void TeamBattleRules::OnTick(float) {
    if (_match.ending) return; // clients count by the first word
    bool isOut[] = {_match.IsTeamOut(0), _match.IsTeamOut(1)};
    if (!isOut[0] && !isOut[1]) return;
    if (isOut[0] != isOut[1]) { // whoever is left wins, whatever the score was
        int winner = isOut[0] ? 1 : 0;
        _match.scores[winner] = std::max(_match.scores[winner], _match.scores[1 - winner] + 1);
    }
    EndByScore("BY_ELIMINATION");
}

void TeamBattleRules::EndByScore(const char* how) {
    int lead = _match.scores[0] - _match.scores[1];
    _match.End(how, lead == 0 ? NoTeam : lead > 0 ? 0 : 1);
}

} // namespace server::battle
