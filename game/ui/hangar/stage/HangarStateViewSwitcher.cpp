#include "game/ui/hangar/stage/HangarStateViewSwitcher.h"

#include "engine/render/Atmosphere.h"

COMPONENT(HangarStateViewSwitcher)

void HangarStateViewSwitcher::SetFogParameters(HangarStateView::State state) {
    engine::Fog::Density = state == HangarStateView::State::BaseHangar ? 0.0005f : 0.0008f;
}

void HangarStateViewSwitcher::SetStateView(HangarStateView::State state) {
    if (state == CurrentState) return;
    CurrentState = state;
    SetFogParameters(state);
    _views = engine::Scenes::All<HangarStateView>(engine::AlsoInactive);
    for (const Ref<HangarStateView>& view : _views) view->SetFlag(view->IsStateOf(state));
}
