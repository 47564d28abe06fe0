/*
 * Tells the plug-in of the special object and the wave marks before it enters the match.
 */
#include "game/battle/modes/missions/ObjectiveGameMode.h"

COMPONENT(ObjectiveGameMode, BASE(MissionGameMode))

void ObjectiveGameMode::BeginMatch() {
    Log::Info("{} : Begin match!", ClassName());
    SendMissionInfo(SpecialObjectViewId(), WaveMarks());
    EnterMatch();
}
