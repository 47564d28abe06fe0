// The hangar scene's links to the chart of bases and to the dock of a base.
#pragma once

#include "game/core/SceneSingleton.h"

namespace Keldrath {

class BasesMapVisualCtx;

// The dock of a base.
class BasesRootCtx : public engine::Behaviour {
public:
    Ref<engine::Object> RootTf;                 // with its camera
    List<Ref<engine::Object>> PiersTf;          // one fewer than places
    List<Ref<engine::Transform>> BoatsPointsTf; // one for each place of the largest base
};

class BasesLinksST : public SceneSingleton<BasesLinksST> {
public:
    Ref<Keldrath::BasesRootCtx> BasesRootCtx;
    Ref<Keldrath::BasesMapVisualCtx> BasesMapVisualCtx;

protected:
    bool IsDontDestroyOnLoad() const override { return false; }
};

} // namespace Keldrath
