/*
 * Registers the finished missions, whose list callers get by reference and can change.
 */
#include "game/legacy/catalogues/ZYV_PlayerMissionProgress.h"

DATA(PlayerMissionSave, FIELD(MissionID))
COMPONENT(ZYV_PlayerMissionProgress, FIELD(MissionSaveList))
