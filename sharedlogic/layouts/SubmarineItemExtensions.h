// Looks into the module slots of a boat.
#pragma once

#include "sharedlogic/layouts/FleetRecords.h"

namespace SubmarineItemExtensions {

// The filled slots in their order.
inline List<Ref<ModuleSlotContext>> GetModules(const Ref<SubmarineItem>& submarineItem) {
    // The result is a new list, but it holds the same slot objects as the boat, so a change made
    // to a slot through it changes the boat.
    List<Ref<ModuleSlotContext>> modules;
    // A boat may have no slot list at all, which gives an empty result. Empty slots are dropped,
    // so places here are not slot numbers: from {a, null, b} comes {a, b}, with b at 1 and not at
    // 2.
    if (submarineItem->ModulesContexts)
        for (const Ref<ModuleSlotContext>& slot : submarineItem->ModulesContexts)
            if (slot) modules.Add(slot);
    return modules;
}

// The first slot with that module, or -1.
inline int GetModuleIdxById(const Ref<SubmarineItem>& submarineItem, const String& moduleId) {
    // A boat without a slot list is treated like one that lacks the module.
    if (!submarineItem->ModulesContexts) return -1;
    // Empty slots are passed over but still counted, so the result can index ModulesContexts
    // directly: in {null, x} the module x is at 1.
    return submarineItem->ModulesContexts.FindIndex(
        [&](const Ref<ModuleSlotContext>& slot) { return slot && slot->ModuleId == moduleId; });
}

// Goes through GetModuleIdxById, so both agree on the first slot when a module is fitted twice.
// Gives null when the boat lacks it.
inline Ref<ModuleSlotContext> GetModuleById(const Ref<SubmarineItem>& submarineItem, const String& moduleId) {
    int index = GetModuleIdxById(submarineItem, moduleId);
    // An index of 0 or more can only come from a list that is there, so the list needs no second
    // null check.
    return index < 0 ? nullptr : submarineItem->ModulesContexts[index];
}

inline bool HasModules(const Ref<SubmarineItem>& submarineItem) {
    // The list is tested before it is searched, since it may be null. A list of nothing but empty
    // slots, such as {null, null}, counts as no modules.
    return submarineItem->ModulesContexts &&
           submarineItem->ModulesContexts.Any([](const Ref<ModuleSlotContext>& slot) { return !!slot; });
}

} // namespace SubmarineItemExtensions
