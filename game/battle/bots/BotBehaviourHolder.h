// The designers' settings of the bots, in assets/config/BotBehaviourHolder.xml: a record for each role, and by the
// player's level how bots choose targets and switch roles. Everybody gets copies. Templates refer to it by name:
//
//     <BotBehaviour botBehaviourHolder="BotBehaviourHolder"/>
#pragma once

#include "engine/core/Types.h"
#include "sharedlogic/tables/TableEnums.h"

class BotMovementBehaviour;
class BotMovementBehaviourSwitcher;
class BotTargetSelectBehaviour;

// Both ends included; written "1-4".
struct PlayerLvlRange {
    int MinLvl = 0, MaxLvl = 0;
    bool Holds(int level) const { return MinLvl <= level && level <= MaxLvl; }
    bool operator==(const PlayerLvlRange&) const = default;
};
template <> struct std::hash<PlayerLvlRange> {
    size_t operator()(const PlayerLvlRange& range) const {
        return static_cast<size_t>(range.MinLvl * 256 + range.MaxLvl);
    }
};
namespace engine {
ENGINE_TEXT_FORM(PlayerLvlRange)
}

class BotBehaviourHolder {
public:
    // Each gives none when there is no entry. Of several ranges that hold a level the first counts.
    Ref<BotMovementBehaviour> GetMovementBehaviourByType(S::BotMovementType role) const;
    Ref<BotMovementBehaviourSwitcher> GetMovementBehaviourSwitcher() const; // for the local player's level
    Ref<BotTargetSelectBehaviour> GetTargetSelectBehaviour(int playerLvl) const;

private:
    Map<S::BotMovementType, Ref<BotMovementBehaviour>> _movementBehaviours;
    Map<PlayerLvlRange, Ref<BotTargetSelectBehaviour>> _targetSelectBehaviours;
    Map<PlayerLvlRange, Ref<BotMovementBehaviourSwitcher>> _movementBehaviourSwitchers;
};
