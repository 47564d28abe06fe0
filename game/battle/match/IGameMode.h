// How vessels tell the match that they are ready. Every mode that a plug-in leads has it; a plain GameModeBase has not.
#pragma once

#include "base/Enum.h"

ENUM(Keldrath, MatchResult, WIN, LOSE, DRAW) // for the local player; the server's records use S::MatchResult

class IGameMode {
public:
    virtual ~IGameMode() = default;
    virtual bool MatchIsStarted() const = 0;     // the match's clock runs
    virtual void CallRegisterPlayerLoaded() = 0; // a vessel of this client has finished initialising
};
