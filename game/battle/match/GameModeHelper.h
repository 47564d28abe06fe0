// Starts a campaign mission: asks the plug-in to begin, waits for the player's vessel, and then lets the mission place
// its objects. The briefing's end calls StartMission; a briefing that was seen before may be skipped. Base of the
// escort, guard and stealth helpers, whose OnCreated calls this one first.
#pragma once

#include "base/Container.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "engine/core/Behaviour.h"

class GameModeBase;

class GameModeHelper : public engine::Behaviour {
public:
    void StartMission() { InitializeAndStart(); } // only the first call counts

    static String BriefingKey(); // of the stored number that is 1 once this mission's briefing was seen
    static bool SkipsBriefing(); // it was, and the player has chosen not to see briefings twice

protected:
    void OnCreated() override;
    virtual void MissionStart() {}

    Service<PhotonServerMessageHandler> _photonServerMessageHandler;
    Service<GameModeBase> _gameModeBase;

private:
    void InitializeAndStart();
    engine::Routine Initialize();
    void OnServerMessage(const PhotonServerMessageHandler::Message& message);

    bool _initializing = false, _initialized = false;
};
