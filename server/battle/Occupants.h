// Who is inside an objective, from the reports of those to whom the vessels belong. Changes go out with the next tick,
// so that no client can flood the others.
#pragma once

#include "server/battle/Match.h"

namespace server::battle {

template <class Logic> class Occupants {
public:
    explicit Occupants(Logic& logic) : _logic(logic) {}

    void Report(int vessel, bool isInside) {
        bool wasInside = std::ranges::find(_logic.GetPlayerIds(), vessel) != _logic.GetPlayerIds().end();
        if (wasInside == isInside) return;
        if (isInside)
            _logic.AddPlayer(vessel);
        else
            _logic.RemovePlayer(vessel);
        _changed = true;
    }
    // Whoever leaves the battle from inside says no goodbye.
    void DropMissing(const rooms::HostRoom& room) {
        auto isMissing = [&](int vessel) { return !room.FindView(vessel); };
        const std::vector<int>& inside = _logic.GetPlayerIds();
        for (auto at = inside.begin(); (at = std::ranges::find_if(inside, isMissing)) != inside.end();)
            Report(*at, false);
    }
    // A vessel's team became known while it may have been inside.
    void Recount() { _logic.SetPlayerIds(std::vector(_logic.GetPlayerIds())); }
    bool TakeChange() { return std::exchange(_changed, false); }
    List<int32_t> Ids() const { return List<int32_t>(_logic.GetPlayerIds()); }

private:
    Logic& _logic;
    bool _changed = false;
};

} // namespace server::battle
