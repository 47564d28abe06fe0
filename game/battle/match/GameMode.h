// Marks a scene as a running battle, and says which round type it is. Not to be confused with the modes, which derive
// from GameModeBase. It also keeps the player level that each family of play asks for.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"
#include "game/core/RoundType.h"

class Targetable;

class GameMode : public engine::Behaviour {
public:
    static inline Ref<GameMode> instance; // empty outside a battle
    static const Map<GameTypeMode, int>& LevelRequirements();
    static RoundType GetCurrentMode(); // NONE outside a room

    bool InGame = true; // the HUD refreshes its score table
    std::vector<Ref<Targetable>> Targets;
    int TQ_PauseGame = 0;

    void InGameMode(bool mode) { InGame = mode; }
    bool GetInGameMode() const { return InGame; }
    void AddTarget(const Ref<Targetable>& target);
    void RemoveTarget(const Ref<Targetable>& target);
    Ref<Targetable> FindTargetByGameObject(const Ref<engine::Object>& target) const;
    void TQ_Pause(bool pause); // time and sound; only in TQ_MISSION
    static int GetBestTeam();

protected:
    void OnCreated() override;
    void OnStarted() override;
};
