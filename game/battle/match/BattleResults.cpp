/*
 * Keeps the stored records of battles up to date. A record is settled by the battle's own end, by
 * the room closing once the end time has passed, or, when neither comes in time, by chance. The
 * two report methods look it up by match id and announce the change through Report.
 */
#include "game/battle/match/BattleResults.h"

#include "base/Json.h"
#include "engine/maths/Random.h"
#include "game/core/SavedData.h"
#include "game/services/gameserver/SharedTime.h"
#include "sharedlogic/modules/BattleResultsModule.h"

COMPONENT(BattleResults, FIELD(_debug))

const List<Ref<S::BattleResult>>& BattleResults::AllResults() const { return _battleResultsModule->Results(); }

bool BattleResults::MatchWasFinished(S::BattleResult& match) const {
    DateTime now = _sharedTime->Now(), end(match.EndTimestamp);
    if (now > end && match.RoomClosed) match.Finished = true;
    // Until _maximumMatchDuration after the end time the stored flag is the answer; only later is
    // the match closed by force.
    if (match.Finished || now <= end + _maximumMatchDuration) return match.Finished;
    match.Finished = match.RoomClosed = true;
    // A draw of 0.7 is a win, one of 0.3 a loss.
    match.Win = engine::Random::Shared().Range(0.f, 1.f) > 0.5f;
    Log::Error("Something went wrong with match, used random to decide who won");
    return true;
}

void BattleResults::Claim(S::BattleResult& result) const {
    result.Claimed = true;
    SavedData::Instance()->SaveNow();
}

void BattleResults::OnBattleFinished(const String& matchId, bool win) {
    Ref<S::BattleResult> result = FindUnfinished(matchId);
    // Also null for a match already finished, so a repeated report changes nothing.
    if (!result) return;
    result->Win = win;
    result->Finished = result->Claimed = true;
    Report(result);
}

void BattleResults::OnRoomClosed(const String& matchId, bool win) {
    Ref<S::BattleResult> result = FindUnfinished(matchId);
    if (!result || result->RoomClosed) return;
    result->Win = win;
    // Finished stays unset here; MatchWasFinished sets it once the end time has passed.
    result->RoomClosed = true;
    Report(result);
}

Ref<S::BattleResult> BattleResults::FindUnfinished(const String& matchId) const {
    if (AllResults().IsNull()) return nullptr;
    for (const Ref<S::BattleResult>& result : AllResults())
        if (result->MatchId == matchId) return result->Finished ? nullptr : result;
    return nullptr;
}

void BattleResults::Report(const Ref<S::BattleResult>& changed) {
    OnMatchResultReceived(changed);
    if (_debug) Log::Info("Battle results dump: {}", Json::Write(AllResults(), {.indented = true}));
}
