/*
 * Plays the clips whose trigger matches the start or end of battle. Entries that share a trigger
 * all start in the same call, in list order.
 */
#include "game/battle/vessels/visuals/ShipAnimation.h"

#include "engine/motion/ClipPlayer.h"

DATA(ShipAnimState, FIELD(AnimRoot, "animRoot"), FIELD(AnimationName, "animationName"), FIELD(TriggerOn, "triggerOn"))
COMPONENT(ShipAnimation, FIELD(AnimStates, "animStates"), HANDLER(OnBattleStart), HANDLER(OnBattleEnd))

void ShipAnimation::PlayAll(ShipAnimTrigger trigger) const {
    for (const ShipAnimState& state : AnimStates)
        if (state.TriggerOn == trigger) PlayAnimation(state.AnimRoot, state.AnimationName);
}

void ShipAnimation::PlayAnimation(const Ref<engine::ClipPlayer>& root, const String& name) {
    // Only this entry is skipped; PlayAll goes on with the next.
    if (!root) return Log::Error("Animation isnt found!");
    root->Play(name);
}
