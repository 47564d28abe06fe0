// Keeps one or a few bots of each team pushing into the objectives, sends more when the enemy holds more of them, and
// returns the others to the roles that they began with.
#pragma once

#include "game/battle/bots/BotMovementBehaviourSwitcher.h"

class PointForGrab;

class BotMovementBehaviourSwitcherBasic : public BotMovementBehaviourSwitcher {
public:
    S::BotMovementType GetMovementType(PlayerController& bot) override;

private:
    void Begin(PlayerController& bot);
    int CountPushers(int team); // bots only; also notes whether the team has anybody for the objectives
    bool HoldsItsShare(int team) const;
    bool IsImClosest(PlayerController& bot) const; // of all vessels, to the objective nearest to it
    static S::BotMovementType RandomOtherRole();

    float _becamePusherChance = 0.3f; // when the team is behind
    int _maxPusherCount = 1;          // 3 where there are grab points

    std::vector<Ref<PointForGrab>> _grabPoints; // those of its first choice
    S::BotMovementType _originalBotMovementType = S::BotMovementType::Passive;
    bool _originalBotMovementTypeSetted = false;
    bool pusherAppeared = false;
};
