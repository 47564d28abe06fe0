// Counts the engine's own errors for the log server, which gets them once a second.
#pragma once

#include "game/services/log/ServerLog.h"

class ServerLogEngineErrorsHandler : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    engine::Routine SendLoop();

    Service<Config> _config;
    TavrinLib::ServerLogProtocol::LogErrorsPack _logMessagesGroup;
};
