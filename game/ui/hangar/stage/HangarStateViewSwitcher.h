// Changes what the hangar shows. Every screen that needs another view of it calls `SetState`, and goes back to the
// state that it found.
//
//     HangarStateViewSwitcher::SetState(HangarStateView::State::BasesMap);
#pragma once

#include "game/core/SceneSingleton.h"
#include "game/ui/hangar/stage/HangarStateView.h"

class HangarStateViewSwitcher : public SceneSingleton<HangarStateViewSwitcher> {
public:
    static inline HangarStateView::State CurrentState =
        HangarStateView::State::None; // the one last set, also by a scene before

    static void SetState(HangarStateView::State state) { Instance()->SetStateView(state); }
    static void
    SetFogParameters(HangarStateView::State state); // its density; colour and distances are the chests' matter

protected:
    bool IsDontDestroyOnLoad() const override { return false; }

private:
    void SetStateView(HangarStateView::State state);

    std::vector<Ref<HangarStateView>> _views; // found at the last change
};
