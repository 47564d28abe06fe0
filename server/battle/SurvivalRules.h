// Wave after wave until the player has no lives left. It always ends in defeat; what counts is the score.
#pragma once

#include "server/battle/MissionRules.h"

namespace server::battle {

class SurvivalRules : public MissionRules {
public:
    using MissionRules::MissionRules;

    bool HasBriefing() const override { return false; }
    int RoundDuration() const override { return 600; } // clients need one; this clock never ends
    int Clock() const override { return static_cast<int>(_match.elapsed); }
    void OnTick(float seconds) override {
        MissionRules::OnTick(seconds);
        if (!_match.ending && _waves.IsBeaten()) _waves.Request(_nextWave++);
    }
    void OnTimeUp() override {}

private:
    int _nextWave = 0;
};

} // namespace server::battle
