#include "game/battle/modes/missions/ObjectiveGameMode.h"

COMPONENT(ObjectiveGameMode, BASE(MissionGameMode))

void ObjectiveGameMode::BeginMatch() {
    SendMissionInfo(SpecialObjectViewId(), WaveMarks());
    EnterMatch();
}
