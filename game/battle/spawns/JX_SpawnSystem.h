// Tells every vessel of a battle where it spawns. Once the room is there it picks one of the level's layouts for the
// round type by the room's seed, so that all clients agree on points and sides; wait for `IsInitialized`. A dead player
// may step through the own team's points.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/battle/spawns/JX_SpawnSystemMatchType.h"

class CameraTargetingControl;

class JX_SpawnSystem : public engine::Behaviour {
public:
    static inline Ref<JX_SpawnSystem> Instance;
    static constexpr float SpawnPointRadius = 25; // a point with a vessel nearer than this is occupied
    static constexpr int TutorialSpawnIndex = 999;

    List<Ref<JX_SpawnSystemMatchType>> GameTypes;

    bool IsInitialized() const { return !!_currentSpawnMatchType; }
    const Ref<JX_SpawnSystemMatchType>& CurrentSpawnMatchType() const { return _currentSpawnMatchType; }
    void SetCurrentSpawnMatchType(Ref<JX_SpawnSystemMatchType> layout) { _currentSpawnMatchType = std::move(layout); }
    void SetupCurrentGameSpawns(int32_t randomSeed);

    Ref<engine::Transform> GetRandomSpawnPoint(int playerTeam, int spawnPointsListIndex) const; // throws without any
    Ref<engine::Transform> GetSelectedOrRandomSpawnPoint(int playerTeam, int spawnPointsListIndex) const;
    // Survival and missions ignore the id. One that names no point gives a random one.
    Ref<engine::Transform> GetSpawnPointById(int playerTeam, int spawnPointId, int spawnPointsListIndex) const;

    // Among the points of the player's team; a negative id is the last. The camera shows the view from there, and
    // follows nobody until `Reset` or until the player watches a mate.
    void SelectSpawnPoint(int id);
    void NextSpawnPoint() { SelectSpawnPoint(currentSpawnPoint + 1); }
    void PrevSpawnPoint() { SelectSpawnPoint(currentSpawnPoint - 1); }
    void Reset();
    int CurrentSpawnPoint() const { return currentSpawnPoint; } // -1: none is selected

    void DistributeSpawnPoints(); // for level designers: puts each layout's marks on a ring, facing its middle

protected:
    void OnCreated() override { Instance = this; }
    void OnStarted() override { StartRoutine(SetUpWhenRoomIsReady()); }

private:
    engine::Routine SetUpWhenRoomIsReady();
    List<Ref<JX_SpawnSystemMatchType>> LayoutsOfThisRound() const;
    void LookAlong(const engine::Transform& mark) const;

    Ref<CameraTargetingControl> gameCameraControl; // optional
    Ref<JX_SpawnSystemMatchType> _currentSpawnMatchType;
    Ref<engine::Transform> _tutorialSpawnPoint; // optional
    float _distanceFromCenter = 200;
    int currentSpawnPoint = -1;
};
