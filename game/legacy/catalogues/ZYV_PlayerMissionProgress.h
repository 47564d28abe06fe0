// The missions that a player of the earlier game had finished.
#pragma once

#include "game/legacy/catalogues/Catalogue.h"

struct PlayerMissionSave {
    String MissionID = "";
};

class ZYV_PlayerMissionProgress : public SingleCatalogue<ZYV_PlayerMissionProgress> {
public:
    std::vector<PlayerMissionSave>& GetSaveMissionList() { return MissionSaveList; }

private:
    std::vector<PlayerMissionSave> MissionSaveList;
};
