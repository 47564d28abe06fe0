// What differs from mode to mode. The plug-in calls these; the rules score the match and end it.
#pragma once

#include "server/battle/Match.h"

namespace server::battle {

using ClientMessage = VelkarisPlugin::DataTypes::PhotonClientMessage;

class BattleRules {
public:
    explicit BattleRules(Match& match) : _match(match) {}
    virtual ~BattleRules() = default;

    virtual bool IsMission() const = 0;                // players against bots that come in waves
    virtual bool HasBriefing() const { return false; } // the player says when it begins
    virtual int RoundDuration() const = 0;             // seconds
    virtual int Clock() const { return std::max(0, RoundDuration() - static_cast<int>(_match.elapsed)); } // as shown

    virtual void OnMessage(const ClientMessage& message, const rooms::Player& sender) {}
    virtual void OnBegin() {}                               // right before the vessels get their places
    virtual void OnTick(float seconds) {}                   // while the clock runs
    virtual void OnSecond() {}                              // for messages that come once a second
    virtual void OnReturned(const rooms::Player& player) {} // who has got the numbered messages that it missed
    virtual void OnPlayerInfo(const Vessel& vessel) {}
    virtual void OnDeath(const Vessel& vessel) {}
    virtual void OnDeathScore(const Vessel& vessel, int points) {}
    virtual void OnKill(const Vessel& killer) {}
    virtual void OnTimeUp() = 0;
    virtual void OnDeserted() = 0; // nobody came back: settles the match as it stands

protected:
    Match& _match;
};

} // namespace server::battle
