// Players against bots that come in waves. Points are those of the dead enemies; without lives the players have lost.
#pragma once

#include "server/battle/BattleRules.h"
#include "server/battle/Waves.h"

namespace server::battle {

class MissionRules : public BattleRules {
public:
    explicit MissionRules(Match& match) : BattleRules(match), _waves(match) {}

    bool IsMission() const override { return true; }
    bool HasBriefing() const override { return true; }
    int RoundDuration() const override { return _match.matchTime > 0 ? _match.matchTime : 600; }
    void OnMessage(const ClientMessage& message, const rooms::Player& sender) override;
    void OnTick(float seconds) override;
    void OnDeathScore(const Vessel& vessel, int points) override;
    void OnTimeUp() override { Lose("BY_TIMER"); }
    void OnDeserted() override { Lose("BY_DEFEAT"); }

protected:
    void Win(const char* how) { _match.End(how, 0); }
    void Lose(const char* how) { _match.End(how, 1); }
    bool IsShipLost() const; // the special one
    float MissionTime() const {
        return static_cast<float>(_match.missionTime > 0 ? _match.missionTime : RoundDuration());
    }

    Waves _waves;
};

} // namespace server::battle
