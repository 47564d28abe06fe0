/*
 * Keeps battle results in the database from Add until MarkApplied, and Waiting turns the unapplied
 * ones into inbox messages, oldest first. Has still finds a result after it was applied, since
 * rows are flagged and not deleted.
 */
#include "server/game/Matches.h"

#include "base/DateTime.h"
#include "base/MessagePack.h"

namespace server {

static constexpr TimeSpan LastWithin(0, 0, 3);

// The same match may be added again: the row is then replaced, unless it was already applied, in
// which case the conflict clause leaves it untouched.
void Matches::Add(const Guid& player, const S::MatchEnd& end, bool isLast) {
    DateTime from = isLast ? DateTime::UtcNow() : DateTime::UtcNow() + LastWithin;
    _db.Run(
        "insert into matches (id, player, message, result, time) values (?, ?, ?, ?, ?) on conflict (player, id) do "
        "update set message = excluded.message, result = excluded.result, time = excluded.time where applied = 0",
        end.MatchId, player, MessagePack::Write(end), static_cast<int>(end.Result), from.Ticks());
}
bool Matches::Has(const Guid& player, const String& match, MatchResult result) {
    return _db
        .Ask("select 1 from matches where player = ? and id = ? and result = ?", player, match,
             static_cast<int>(result))
        .Next();
}
void Matches::MarkApplied(const Guid& player, const String& match) {
    _db.Run("update matches set applied = 1 where player = ? and id = ?", player, match);
}

// Hides results due within the next three seconds. One added at 12:00:00 that is not the last is
// due at 12:00:03: hidden at 12:00:01, handed out from 12:00:03. A time further ahead than that is
// not hidden, so a clock set back does not hold a result up for long.
List<Ref<S::ServerMessage>> Matches::Waiting(const Guid& player) {
    List<Ref<S::ServerMessage>> messages;
    DateTime now = DateTime::UtcNow();
    for (Rows rows = _db.Ask("select message from matches where player = ? and applied = 0 and not (time > ? and "
                             "time <= ?) order by time",
                             player, now.Ticks(), (now + LastWithin).Ticks());
         rows.Next();)
        messages.Add(New<S::ServerMessage>({.Data = rows.Get<Bytes>(0), .MessageType = "MatchEnd"}));
    return messages;
}

} // namespace server
