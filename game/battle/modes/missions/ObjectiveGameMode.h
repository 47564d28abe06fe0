// The missions that have a goal besides fighting: escort and stealth. Here the plug-in asks for every wave by its own
// number, wave 0 too, and always gets an answer.
#pragma once

#include "game/battle/modes/missions/MissionGameMode.h"

class ObjectiveGameMode : public MissionGameMode {
protected:
    void BeginMatch() override;
    void OnBotsWaveRequest(int wave) override { RequestBotsWave(wave); }
    virtual int SpecialObjectViewId() const = 0;

private:
    void RequestBotsWave(int wave) { SpawnBots(BeginWave(wave), false); }
};
