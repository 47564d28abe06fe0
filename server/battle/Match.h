// One match as the plug-in knows it: who takes part, with which vessels, the clock and the scores. The plug-in runs its
// course; the rules of the mode score it and say when it ends.
#pragma once

#include "battlerules/BotPlayerScores.h"
#include "battlerules/PlayerInfoContainer.h"
#include "server/battle/MessageStream.h"

namespace server::battle {

constexpr int MaxListed = 64;          // entries of a list in a message
constexpr int MaxSeconds = 3'600;      // of any time in a message
constexpr int SpecialShip = 50;        // view id of the ship that a mission turns on
constexpr int FirstRequestedBot = 101; // of those that fill up the teams

struct Vessel {
    int id = 0;
    int team = 0;
    bool isBot = false;
    int lives = 1;
    bool livesReported = false;
    bool waitsForShip = false; // dead: no death counts before the next ship is there
    bool scoreOpen = false;    // the points for its death were not reported yet
    bool announced = false;    // captureSpeed is known
    float captureSpeed = 1;
    Guid profile;           // of a bot
    BotPlayerScores scores; // of a bot, as last seen
};

struct Participant {
    rooms::Player player; // keeps its last properties when it has left
    int team = 0;
    bool loaded = false;
    double lostFor = 0; // seconds, before the match
    int vessel = 0;
    Guid account; // as it says; empty until then
};

struct Ending {
    const char* how; // "BY_TIMER" …
    int winner;      // NoTeam: a draw
};

class Match {
public:
    explicit Match(rooms::HostRoom& room) : room(room), stream(room) {}
    Match(const Match&) = delete;

    int Property(std::string_view key, int otherwise) const;
    Participant* FindParticipant(int actor);
    bool IsHere(const Participant& participant) const { return room.FindPlayer(participant.player.Actor()); }
    Vessel& AddBot(int viewId, int team);
    // The vessel, if the sender speaks for it. A player's own becomes known with its first report.
    Vessel* Reported(int viewId, const rooms::Player& sender);
    bool IsAlive(const Vessel& vessel) const;
    bool IsTeamOut(int team); // nobody sails or can come back
    bool ArePlayersOut();     // the same without bots
    void CreateBotView(const Vessel& vessel, int spawnIndex);
    void End(const char* how, int winner) {
        if (!ending) ending = Ending{how, winner};
    }

    rooms::HostRoom& room;
    MessageStream stream;
    std::vector<Participant> participants;
    std::map<int, Vessel> vessels;
    PlayerInfoContainer infos;

    bool isMission = false;
    int matchTime = 0; // seconds; 0: the mode's own
    int missionTime = 0;
    List<int32_t> pointsPerKill{6, 9, 12}; // first half, second half, last minute
    double elapsed = 0;                    // seconds since the start
    int scores[2]{};
    std::optional<Ending> ending;

private:
    bool MayStillSail(const Participant& participant);
};

} // namespace server::battle
