// The game's handler of the server inbox: applies the ends of matches that arrive there, and keeps the polls to the
// hangar.
#pragma once

#include "base/Bytes.h"
#include "base/Container.h"
#include "engine/core/Behaviour.h"

class BattleResults;
class Config;
class ServerMessagesHandler;

class DedovododiRavizuDazudoveRozazuz : public engine::Behaviour {
public:
    static inline Event<> OnBadgeLoaded; // the rating's badge listens; no server sends one
    Event<> OnMatchEndReceived;          // and applied

    void CheckMessagesNow(std::function<void()> onDone = {});

protected:
    void OnStarted() override;

private:
    void OnInboxReceived(const String& type, const Bytes& data);

    Service<BattleResults> _battleResults;
    Service<Config> _config;
    Service<ServerMessagesHandler> _serverMessagesHandler;
};
