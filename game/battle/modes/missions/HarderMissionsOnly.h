// Keeps its object out of the easier variants of a mission.
#pragma once

#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/TableEnums.h"

class HarderMissionsOnly : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    S::MissionDifficulty _from = S::MissionDifficulty::Medium;
};
