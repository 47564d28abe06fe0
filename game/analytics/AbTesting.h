// Tells which of the two experiment groups the player belongs to, for good: it follows from the player's id. Screens,
// adverts and the store ask here whenever something differs between the groups.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/services/Config.h"
#include "game/services/gameserver/RequestQueue.h"

// The rule itself, which the servers share. True is group B.
namespace ServerShared::AbTesting {
bool IsInExperimentGroup(std::span<const uint8_t> playerId);
bool IsInExperimentGroup(const Guid& playerId);
} // namespace ServerShared::AbTesting

namespace Keldrath {

class AbTesting : public engine::Behaviour {
public:
    bool IsInExperimentGroup() const;
    static const char* GroupName(bool isInExperimentGroup) {
        return isInExperimentGroup ? "ExperimentGroupB" : "ExperimentGroupA";
    }

protected:
    void OnStarted() override { StartRoutine(ReportToAnalytics()); }

private:
    engine::Routine ReportToAnalytics(); // once: the group, and whether the player ever bought something

    Service<Config> _config;
    Service<RequestQueue> _requestQueue;
};

} // namespace Keldrath
