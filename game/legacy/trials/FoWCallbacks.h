// Holds the callbacks by which a fog of war would tell the game of tiles and units. No level has such a fog.
#pragma once

#include "engine/core/Behaviour.h"

class FoWCallbacks : public engine::Behaviour {
public:
    using Unit = Ref<engine::Object>;

    static Ref<FoWCallbacks> FindInstance(); // or none

    std::function<int(int, int)> TestCall;
    std::function<bool(int, int, int, int)> VisibilityTest;
    std::function<void(int x, int y)> OnTileFirstVisible, OnTileBecomesVisible, OnTileBecomesExplored,
        OnTileBecomesHidden;
    std::function<void(const Unit&)> OnNonPlayerUnitBecomesVisible, OnNonPlayerUnitBecomesExplored,
        OnNonPlayerUnitBecomesHidden;
    std::function<Unit(const Unit&)> OnAddGhost;
    std::function<void(const Unit&, const Unit& ghost)> OnRemoveGhost;

private:
    static inline Ref<FoWCallbacks> _instance;
};
