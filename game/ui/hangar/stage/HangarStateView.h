// What of the hangar shows in some of its states: the dock, the corner with the chests, the map of bases, a base's own
// dock. Without states it never shows.
#pragma once

#include "game/ui/hangar/stage/StateView.h"

ENUM_HERE(HangarState, None = 0, MainHangar = 1, Containers = 2, BasesMap = 3, BaseHangar = 4)

class HangarStateView : public StateView {
public:
    using State = HangarState;

    bool IsStateOf(State state) const { return _activeStates.Contains(state); }

private:
    List<State> _activeStates; // set in the scene
};
