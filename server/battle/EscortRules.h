// A ship travels its path while players stay with it; the enemies wait along the way.
#pragma once

#include "battlerules/EscortPointLogic.h"
#include "server/battle/MissionRules.h"
#include "server/battle/Occupants.h"

namespace server::battle {

class EscortRules : public MissionRules {
public:
    explicit EscortRules(Match& match) : MissionRules(match) { _path.SetPlayerInfoContainer(_teams); }

    void OnMessage(const ClientMessage& message, const rooms::Player& sender) override;
    void OnTick(float seconds) override;
    void OnSecond() override;
    void OnPlayerInfo(const Vessel& vessel) override;
    void OnDeath(const Vessel& vessel) override { _escort.Report(vessel.id, false); }

private:
    PlayerInfoContainerEscort _teams;
    EscortPointLogic _path;
    Occupants<EscortPointLogic> _escort{_path};
};

} // namespace server::battle
