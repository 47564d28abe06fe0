// Teams also hold zones, which give points while they are held. A full score ends the match.
#pragma once

#include "battlerules/CapturePointLogic.h"
#include "server/battle/Occupants.h"
#include "server/battle/TeamBattleRules.h"

namespace server::battle {

// Adds to the team battle: where it overrides OnTick and OnDeath, it does its own part and then
// calls the base class.
class CaptureRules : public TeamBattleRules {
public:
    explicit CaptureRules(Match& match) : TeamBattleRules(match) {}

    void OnMessage(const ClientMessage& message, const rooms::Player& sender) override;
    void OnBegin() override;
    void OnTick(float seconds) override;
    void OnSecond() override;
    void OnReturned(const rooms::Player& player) override;
    void OnPlayerInfo(const Vessel& vessel) override;
    void OnDeath(const Vessel& vessel) override;

private:
    struct Zone {
        CapturePointLogic logic;
        // Refers to the logic beside it, so a zone must stay where it was built; the map creates
        // it in place and never moves it.
        Occupants<CapturePointLogic> inside{logic};
        int announcedOwner = NoTeam;
        float held = 0; // seconds since the last point
    };
    void TakeParameters(const VelkarisPlugin::DataTypes::CapturePointParameters& parameters);
    Zone* FindZone(int id);
    void Run(int id, Zone& zone, float seconds);
    VelkarisPlugin::DataTypes::CapturePointProgressUpdate Progress(int id, const Zone& zone) const;

    // These values hold unless the master sends a sound set before OnBegin.
    VelkarisPlugin::DataTypes::CapturePointParameters _parameters{80, 250, 500, 5};
    // A zone appears with the first event that names it.
    std::map<int, Zone> _zones;
    bool _hasBegun = false;
};

} // namespace server::battle
