/*
 * Keeps one battle result as JSON under a single storage key, so a later one replaces it, and
 * hands a leftover to the player's state by command.
 */
#include "game/battle/match/EndedBattle.h"

#include "base/Container.h"
#include "base/Json.h"
#include "game/services/storage/IStorage.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace EndedBattle {

static constexpr const char* Key = "EndedBattle";

void Keep(const S::BattleResult& result) { Service<IStorage>()->SetString(Key, Json::Write(result)); }
void Forget() { Service<IStorage>()->SetString(Key, ""); }

void RegisterLeft() {
    String left = Service<IStorage>()->GetString(Key, "");
    if (left.IsNullOrEmpty()) return;
    try {
        SharedLogicCommand::BattleResultsModule::RegisterResult(Json::Read<Ref<S::BattleResult>>(left.View()));
    } catch (const FormatError& error) {
        Log::Warning("The last battle's result cannot be read: {}", error.what());
    }
    // Also reached after unreadable text, which would otherwise fail again at each call.
    Forget();
}

} // namespace EndedBattle
