// One launch of the game: its own options, the lock on the player's files, and its servers. `main` and `SteppedGame`
// keep one from before the first scene until the application has stopped, so that the last commands find a server.
#pragma once

#include "game/start/OwnServers.h"
#include "game/start/PresetPlayer.h"

struct LaunchOptions {
    String settings;                      // --config JSON: changes single settings of VelkarisConfig
    PresetPlayer as = PresetPlayer::none; // --as
    bool groupB = false;                  // --group B: a new player's experiment group
    bool host = false;                    // --host: the game's own servers are open to the network
    String join;                          // --join HOST: it plays on the servers of that machine
    String restore;                       // --restore FILE: a profile that was kept aside

    bool isHostSilent = false; // it has not answered so far, so that nobody knows whose files are meant

    // Where the player's files lie. A guest has some for each host, below those of --user-dir or the usual ones.
    std::filesystem::path UserFolder(const std::filesystem::path& given);
    static LaunchOptions From(const std::vector<std::string>& arguments); // FormatError for unknown ones
    static const char* Help();
};

class Launch {
public:
    static constexpr int StartAgain = 75; // an exit code, after which `main` does so

    explicit Launch(LaunchOptions options);
    ~Launch();

    static bool HasOwnServers() { return _hasOwnServers; } // in this process, so that they share its clock
    OwnServers& Servers() { return _servers; }

private:
    void Configure(VelkarisConfig& config);
    void ClaimPlayer();

    static inline bool _hasOwnServers = false;
    LaunchOptions _options;
    FileLock _player;
    OwnServers _servers;
};
