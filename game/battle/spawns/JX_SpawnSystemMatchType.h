// One spawn layout of a level, made for one round type. Team rounds take their points from the children of the root
// that are named "TeamA…" and "TeamB…"; missions list theirs in the template, one list a wave; all other rounds take
// every child. Queries name a list by its position; one beyond the last means the last.
#pragma once

#include "engine/core/Transform.h"
#include "sharedlogic/tables/TableEnums.h"

struct JX_SpawnPoint : Referable {
    int32_t team = 0;
    Ref<engine::Transform> point; // a vessel spawns at its position, with its rotation
};

struct IndexedSpawnPointsList : Referable {
    int32_t index = 0;
    List<Ref<JX_SpawnPoint>> SpawnPoints;
};

// How the kinds of rounds differ in spawning.
struct SpawnRules {
    bool hasSides = false;      // each team has points of its own
    bool listsAreGiven = false; // by the template
    bool hidden = false;        // rock should lie between the player and the point
    bool nearest = false;       // the free point nearest to the player is taken, whatever index the plug-in gave
    bool enemiesFar = false;    // but enemies take the farthest one, since a patrol has to find the player first

    static SpawnRules Of(S::RoundType round);
};

class JX_SpawnSystemMatchType : public Referable {
public:
    Ref<engine::Transform> _spawnRoot;
    S::RoundType _gameType = S::RoundType::NONE;
    List<Ref<IndexedSpawnPointsList>> IndexedSpawnPoints;

    void Setup(int32_t randomSeed); // the seed decides which side belongs to which team

    List<Ref<JX_SpawnPoint>> GetSpawnPoints(int playerTeam, int spawnPointsListIndex) const;
    // Points that nobody occupies; when there are none, less suitable ones. Empty only for an empty list.
    List<Ref<engine::Transform>> GetVacantSpawnPoints(int playerTeam, int spawnPointsListIndex) const;
    Ref<engine::Transform> GetRandomSpawnPoint(int playerTeam, int spawnPointsListIndex) const;
    bool ShouldUseRaycastBasedSpawning() const { return SpawnRules::Of(_gameType).hidden; }
    IndexedSpawnPointsList& ListZero() const; // the first one with the index 0

private:
    void ProcessChildForTeam(engine::Transform& child, int32_t randomSeed);
    const List<Ref<JX_SpawnPoint>>& PointsAt(int position) const;
};
