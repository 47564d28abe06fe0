// One whole match through the real client and its servers, in stepped time and with the player's boat on autopilot:
// from the search in the hangar to the result in the inbox, and back to the hangar.
#pragma once

#include "base/LoggedErrors.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "game/start/SteppedGame.h"
#include "game/ui/play/QuickBattle.h"
#include "tools/spar/MovementWatch.h"
#include "tools/spar/Novice.h"
#include "tools/spar/StuckWatch.h"

class Sparring : public Referable {
public:
    Sparring(QuickBattle battle, PresetPlayer player, int32_t seed, bool novice = false);

    bool Play();            // false after a logged error, or when the match did not end
    String Summary() const; // one line of key=value
    String Details() const; // more of them, for tuning
    const std::vector<std::string>& Errors() const { return _errors; }

private:
    void Enter();
    void Fight();
    void PlayOn();
    void FetchResult();
    void Leave();
    void OnServerMessage(const PhotonServerMessageHandler::Message& message);
    void CountCovers();
    void LookForFirstShot();
    void Await(const char* what, float seconds, const std::function<bool()>& test);
    int Total(std::string_view figure) const; // over all vessels, as the server reported it

    QuickBattle _battle;
    int32_t _seed;
    LoggedErrors _logged;
    SteppedGame _game;
    std::vector<std::string> _errors;

    std::optional<float> _startedAt, _firstShot;
    std::optional<float> _startZ; // tells the player's side of the level
    float _seconds = 0;
    Ref<VelkarisPlugin::DataTypes::FinishMatch> _finish;
    String _result = "none";
    Map<String, String> _figures;
    StuckWatch _stuck;
    MovementWatch _movement;
    std::optional<Novice> _novice; // instead of the autopilot
    int _kills = 0, _ownDeaths = 0;
    float _ownHull = 0;                             // its share, at the end
    float _ownDamage = 0, _ownAim = 0;              // the share of shots that hit
    float _secondsToCover = 0, _secondsInCover = 0; // of all bots together
    int _zonesTaken = 0, _zonesRetaken = 0, _pointsOffered = 0, _pointsGrabbed = 0;
    Map<int, int> _zoneOwners;
};
