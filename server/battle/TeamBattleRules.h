// Two teams fight for kills: the clock or a team without lives ends it, the higher score wins. Capture and grab battles
// build on this.
#pragma once

#include "server/battle/BattleRules.h"

namespace server::battle {

class TeamBattleRules : public BattleRules {
public:
    using BattleRules::BattleRules;

    bool IsMission() const override { return false; }
    int RoundDuration() const override { return _match.matchTime > 0 ? _match.matchTime : 480; }
    void OnTick(float seconds) override;
    void OnDeath(const Vessel& vessel) override {
        Pair(_deaths[vessel.team], _kills[1 - vessel.team], 1 - vessel.team);
    }
    void OnKill(const Vessel& killer) override { Pair(_kills[killer.team], _deaths[1 - killer.team], killer.team); }
    void OnTimeUp() override { EndByScore("BY_TIMER"); }
    void OnDeserted() override { EndByScore("BY_TIMER"); }

protected:
    void EndByScore(const char* how);

private:
    using Times = std::vector<double>;
    void Pair(Times& reported, Times& awaited, int killers);
    int PointsForKill() const;

    // A death and the kill that caused it are reported by two clients, in either order. One counts for the other once,
    // and only within a few seconds.
    Times _deaths[2], _kills[2]; // by team
};

} // namespace server::battle
