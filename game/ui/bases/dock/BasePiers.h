// Keeps the piers of a base's dock and the boats that lie at them. A model is made only when another boat takes a
// place; one that is on a mission or still on its way is hidden.
#pragma once

#include "game/ui/bases/host/BasesLinksST.h"
#include "game/ui/bases/host/BasesUiCtx.h"

namespace Keldrath {

class BasePiers {
public:
    explicit BasePiers(Ref<BasesUiCtx> ctx) : _ctx(ctx), _dock(BasesLinksST::Instance()->BasesRootCtx) {}

    void UpdateVisual();
    void UpdateCustomization() const;
    void Clear();
    bool IsShown() const { return _dock->RootTf->IsActiveInHierarchy(); }
    bool AwaitedBoatHasCome() const { return _nextReturn < _ctx->TimeNowTicks(); }

private:
    void CreateBoat(int place, const Ref<SubmarineItem>& item);
    int64_t AwayUntil(const BaseInfo& base, const SubmarineItem& boat) const;

    Ref<BasesUiCtx> _ctx;
    Ref<BasesRootCtx> _dock;
    List<Ref<SubmarineItem>> _slotsSavedInfosList; // whose model stands at each point
    int64_t _nextReturn = INT64_MAX;
};

} // namespace Keldrath
