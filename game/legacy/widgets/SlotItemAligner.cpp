/*
 * Pairs children with slots by index and copies the placement in both the normal and the late
 * frame step, so children follow slots that move.
 */
#include "game/legacy/widgets/SlotItemAligner.h"

namespace TavrinLib::UI {

COMPONENT(SlotItemAligner, FIELD(_slots), FIELD(_setSize))

void SlotItemAligner::OverrideSlots(const List<Ref<engine::UiTransform>>& slots) {
    _overridenSlots = slots;
    Align();
}

void SlotItemAligner::Align() {
    const List<Ref<engine::UiTransform>>& slots = _overridenSlots.IsNullOrEmpty() ? _slots : _overridenSlots;
    // Whatever is left over stays untouched: three slots and five children place the first three.
    int count = std::min(slots.Count(), Place().ChildCount());
    for (int i = 0; i < count; i++) {
        // An empty slot leaves its child alone without shifting the pairs after it.
        if (!slots[i]) continue;
        engine::UiTransform& child = engine::UiTransform::Of(Place().Child(i));
        child.SetPositionAndRotation(slots[i]->Position(), slots[i]->Rotation());
        if (_setSize) child.SetSizeDelta(slots[i]->SizeDelta());
    }
}

} // namespace TavrinLib::UI
