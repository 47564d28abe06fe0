// Collect everything that lies in the level, or beat all who guard it, before the time is over.
#pragma once

#include "server/battle/MissionRules.h"

#include <set>

namespace server::battle {

class StealthRules : public MissionRules {
public:
    using MissionRules::MissionRules;

    void OnMessage(const ClientMessage& message, const rooms::Player& sender) override;
    void OnTick(float seconds) override;

private:
    std::set<int> _placed, _taken; // pickups
};

} // namespace server::battle
