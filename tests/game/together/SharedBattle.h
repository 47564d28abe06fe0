// A battle that several whole games play together, on autopilot, from the search to the reward. Once a second each is
// asked for all that its player could see or that is kept; what differs for more than three seconds is a finding.
//
// A script says what happens to whom, one thing after the other, parted by commas. The first to search is 0, and the
// room's master; the last runs the servers, and nothing may happen to him.
//
//     SharedBattle("capture", 3, "0 exits in fight, 1 freezes in respawn").Play()
//
// Ways: exits (the battle's button), closes (the window), dies (the process), freezes (8 s, after which all battles but
// "grab" take him back), sleeps (70 s: the room gives his place up). Moments: search, loading, start, fight, respawn,
// out (no lives left), end.
#pragma once

#include "tests/game/together/GamesTogether.h"

#include <map>
#include <set>

namespace sharedBattle { // in a game

String Begin(const String& mode); // searches for a battle, and counts from now on whose what flies
String ShotsOf(int viewId);       // "Main_Ranger 4"

} // namespace sharedBattle

class SharedBattle {
public:
    SharedBattle(const std::string& mode, int people, const std::string& script);

    std::string Play(); // what was wrong, one a line

private:
    struct Event {
        int who;
        std::string how, when;
    };
    struct MissedShots { // by who was away
        double since = 0;
        int count = 0;
        bool isCounted = true;
    };
    struct Difference {
        double since = 0;
        bool isReported = false;
    };
    static constexpr double LongestAbsence = 70;
    using Sheet = std::map<std::string, std::string>; // by what it is about; "~5" behind a number is its tolerance

    bool Until(const std::function<bool()>& test, double seconds);
    void Search(int who);
    void FollowScript();
    bool IsTime(const Event& event);
    void Happen(const Event& event);
    void Expect(const Sheet& seen);
    void Compare();
    void Compare(int one, const Sheet& seen, int other, const Sheet& seenByOther);
    bool TakesPart(int who) const;
    void CompareRecords();
    int StageOf(int who) const;
    bool IsInHangar(int who) const;
    static Sheet Read(const std::string& text);
    static bool Agree(const std::string& one, const std::string& other);
    void Report(const std::string& what);

    std::string _mode;
    std::vector<Event> _script;
    size_t _next = 0;
    double _nextSince = 0, _lastLife = 0;
    std::map<int, double> _away;      // until when
    std::set<int> _gone;              // for good
    std::set<int> _comeHome;          // though before the others, or with no result
    std::map<int, double> _backSince; // of those who take part
    std::map<std::pair<int, std::string>, MissedShots> _missedShots;
    std::map<std::pair<int, std::string>, std::pair<std::string, std::string>> _hulls; // at the last look, for both
    std::map<std::pair<int, std::string>, Difference> _differences;
    std::string _found;
    double _lastLook = 0, _fightSince = 0, _lastSilence = 0;
    int _secondsLoading = 0;
    GamesTogether _games;
};
