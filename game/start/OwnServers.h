// The servers that the game brings along, so that nobody needs an account or a network. They run in this process for as
// long as this object lives, unless the settings name other servers or none at all. Several games of one person share
// them and their data: the first game serves the others, and when it ends, one of those goes on with them.
#pragma once

#include "engine/core/Routine.h"
#include "game/services/VelkarisConfig.h"
#include "game/start/FileLock.h"
#include "server/LocalServers.h"
#include "server/ReservedPorts.h"

#include <optional>

class OwnServers {
public:
    static constexpr const char* EveryAddress = "0.0.0.0"; // bound to this, they are open to the network
    static void WriteAddresses(VelkarisConfig& config, const String& host, const server::Options& ports);

    explicit OwnServers(server::Options options = {})
        : _options(std::move(options)) {}                    // its folders and key are set here
    void StartFor(VelkarisConfig& config);                   // and writes their addresses there
    bool AreRunning() const { return _servers.has_value(); } // in this process
    int Guests();                                            // others who play on them now
    void Stop() { _servers.reset(); }
    void Resume() { _servers.emplace(_options).Start(); } // after `Stop`, at the same ports

private:
    // True: this game serves. False: the options now hold the ports of the one that does, which is of the same version.
    bool TakeDataOrJoin(const std::string& version);
    void Serve(VelkarisConfig& config);
    bool IsOpen() const { return _options.bind == EveryAddress; }
    engine::Routine TakeOver(Ref<VelkarisConfig> config); // once the game that serves has ended

    server::Options _options;
    std::optional<server::ReservedPorts> _steppedPorts; // many stepped games run side by side
    FileLock _data;                                     // held by the game that serves, until its servers have ended
    std::optional<server::LocalServers> _servers;
};
