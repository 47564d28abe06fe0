// Guard, skirmish and boss fight: beat all waves. The first comes by itself, the others at their marks of the mission's
// progress, to which a beaten wave jumps ahead.
#pragma once

#include "server/battle/MissionRules.h"

namespace server::battle {

enum class Mission { Guard, Skirmish, Boss };

class WaveRules : public MissionRules {
public:
    WaveRules(Match& match, Mission mission) : MissionRules(match), _mission(mission) {}

    void OnBegin() override { _waves.Await(); }
    void OnTick(float seconds) override;
    void OnSecond() override { _match.stream.Update(&ServerMessage::WavesProgressUpdate, {.Progress = _progress}); }
    void OnTimeUp() override;

private:
    Mission _mission;
    float _progress = 0;
};

} // namespace server::battle
