/*
 * Owns the list of health bars and puts it in order each frame. OnFrame sorts by distance to the
 * camera, matches the sibling order to the list, and only then shares out the room, because that
 * pass relies on the sorted order.
 */
#include "game/battle/vessels/bars/HealthbarRoot.h"

#include "engine/ui/layout/UiTransform.h"
#include "game/battle/vessels/bars/HealthBar.h"

COMPONENT(HealthbarRoot)

void HealthbarRoot::AddHealthBar(const Ref<HealthBar>& bar) {
    _healthBars.push_back(bar);
    bar->HealthbarInstance->SetParent(&Place(), engine::KeepLocal);
}

void HealthbarRoot::RemoveHealthBar(const Ref<HealthBar>& bar) {
    // Comes before the early return, so that a bar without a view leaves the list too; OnFrame
    // uses the view of each bar in it.
    std::erase(_healthBars, bar);
    if (!bar || !bar->HealthbarInstance) return;
    bar->HealthbarInstance->Owner().Destroy();
    bar->HealthbarInstance = nullptr;
}

void HealthbarRoot::OnFrame() {
    auto distance = [](const Ref<HealthBar>& bar) { return bar->DistanceToCamera; };
    if (!std::ranges::is_sorted(_healthBars, {}, distance)) std::ranges::sort(_healthBars, {}, distance);
    int index = 0;
    for (const Ref<HealthBar>& bar : _healthBars) {
        if (bar->HealthbarInstance->SiblingIndex() != index) bar->HealthbarInstance->SetSiblingIndex(index);
        index++;
    }
    ShareOutRoom();
}

// The target's bar has the first choice, then the nearest.
void HealthbarRoot::ShareOutRoom() {
    _taken.clear();
    for (bool target : {true, false}) {
        for (const Ref<HealthBar>& bar : _healthBars)
            if (bar->IsOfTarget() == target) bar->TakeRoom(_taken);
        // After the first pass only the target's bar can have taken room.
        if (target) _targetRoom = _taken.empty() ? std::nullopt : std::optional(_taken.front());
    }
}
