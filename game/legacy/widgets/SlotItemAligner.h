// Lays its children onto markers, one each, wherever those are.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

namespace TavrinLib::UI {

class SlotItemAligner : public engine::Behaviour {
public:
    const List<Ref<engine::UiTransform>>& Slots() const { return _slots; }
    void OverrideSlots(const List<Ref<engine::UiTransform>>& slots); // an empty list: the own ones again
    void OnFrame() override { Align(); }
    void OnLateFrame() override { Align(); }

private:
    void Align();

    List<Ref<engine::UiTransform>> _slots, _overridenSlots;
    bool _setSize = false;
};

} // namespace TavrinLib::UI
