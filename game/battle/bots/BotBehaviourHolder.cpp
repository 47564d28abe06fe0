/*
 * Holds the templates for bot behaviour: movement by role, target selection and role switching by
 * range of levels. The getters hand out copies, so a bot can change its record without touching
 * the template, and an empty reference where nothing fits, which callers must handle.
 */
#include "game/battle/bots/BotBehaviourHolder.h"

#include "game/battle/bots/BotMovementBehaviour.h"
#include "game/battle/bots/BotMovementBehaviourSwitcher.h"
#include "game/battle/bots/BotTargetSelectBehaviour.h"
#include "game/core/Utilities.h"

DATA(BotBehaviourHolder, FIELD(_movementBehaviours), FIELD(_targetSelectBehaviours), FIELD(_movementBehaviourSwitchers))
DATA(BotMovementBehaviourSwitcher)
DATA(BotTargetSelectBehaviour)

PlayerLvlRange engine::TextForm<PlayerLvlRange>::Read(std::string_view text) {
    // The first dash divides: "1-4" gives 1 and 4, and a text without a dash throws.
    size_t dash = text.find('-');
    if (dash == text.npos) throw FormatError(fmt::format("expected levels such as 1-4, found \"{}\"", text));
    return {TextForm<int>::Read(text.substr(0, dash)), TextForm<int>::Read(text.substr(dash + 1))};
}

// Must stay the inverse of Read.
std::string engine::TextForm<PlayerLvlRange>::Write(const PlayerLvlRange& value) {
    return fmt::format("{}-{}", value.MinLvl, value.MaxLvl);
}

namespace {

template <class T> Ref<T> CopyForLevel(const Map<PlayerLvlRange, Ref<T>>& records, int level) {
    // Where ranges overlap, the first in the map's order wins.
    for (const auto& entry : records)
        if (entry.key.Holds(level)) return entry.value->ShallowCopy();
    return {};
}

} // namespace

Ref<BotMovementBehaviour> BotBehaviourHolder::GetMovementBehaviourByType(S::BotMovementType role) const {
    // A role without a record gives an empty reference, for which BotBehaviour substitutes a plain
    // behaviour.
    const Ref<BotMovementBehaviour>* record = _movementBehaviours.Find(role);
    return record ? (*record)->ShallowCopy() : Ref<BotMovementBehaviour>();
}

Ref<BotMovementBehaviourSwitcher> BotBehaviourHolder::GetMovementBehaviourSwitcher() const {
    return CopyForLevel(_movementBehaviourSwitchers, Utilities::GetPlayerLevel());
}

Ref<BotTargetSelectBehaviour> BotBehaviourHolder::GetTargetSelectBehaviour(int playerLvl) const {
    return CopyForLevel(_targetSelectBehaviours, playerLvl);
}
