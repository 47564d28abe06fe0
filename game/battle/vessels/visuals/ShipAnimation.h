// Clips that play when a vessel gets a target or loses it, such as hatches that open.
#pragma once

#include "engine/core/Component.h"

namespace engine {
class ClipPlayer;
}

ENUM_HERE(ShipAnimTrigger, None, BattleMode_On, BattleMode_Off)

struct ShipAnimState {
    Ref<engine::ClipPlayer> AnimRoot;
    String AnimationName = "";
    ShipAnimTrigger TriggerOn = ShipAnimTrigger::None;
};

class ShipAnimation : public engine::Component {
public:
    std::vector<ShipAnimState> AnimStates;

    void OnBattleStart() { PlayAll(ShipAnimTrigger::BattleMode_On); }
    void OnBattleEnd() { PlayAll(ShipAnimTrigger::BattleMode_Off); }
    static void PlayAnimation(const Ref<engine::ClipPlayer>& root, const String& name);

private:
    void PlayAll(ShipAnimTrigger trigger) const;
};
