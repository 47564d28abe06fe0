// Completes stored results of past matches from the older server message "BattleResultMessage", and can settle a match
// of which no word ever came. It changes the records in place, without a command, so a server that replays commands
// must not send that message; ours sends "MatchEnd".
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"
#include "engine/core/Behaviour.h"

class BattleResultsModule;
class SharedTime;
namespace S {
struct BattleResult;
}

class BattleResults : public engine::Behaviour {
public:
    static constexpr int MaxResultsToStore = 5;

    Event<const Ref<S::BattleResult>&> OnMatchResultReceived;

    const List<Ref<S::BattleResult>>& AllResults() const;
    bool MatchWasFinished(S::BattleResult& match) const; // tosses a coin once the match is long over
    void Claim(S::BattleResult& result) const;
    void OnBattleFinished(const String& matchId, bool win);
    void OnRoomClosed(const String& matchId, bool win);

private:
    Ref<S::BattleResult> FindUnfinished(const String& matchId) const;
    void Report(const Ref<S::BattleResult>& changed);

    bool _debug = true;
    TimeSpan _maximumMatchDuration{0, 10, 0};
    Service<SharedTime> _sharedTime;
    Service<BattleResultsModule> _battleResultsModule;
};
