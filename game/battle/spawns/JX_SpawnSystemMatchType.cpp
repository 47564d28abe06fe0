#include "game/battle/spawns/JX_SpawnSystemMatchType.h"

#include "engine/maths/Random.h"
#include "engine/physics/Physics.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/spawns/SeededRandom.h"

DATA(JX_SpawnPoint, FIELD(team), FIELD(point))
DATA(IndexedSpawnPointsList, FIELD(index), FIELD(SpawnPoints))
DATA(JX_SpawnSystemMatchType, FIELD(_spawnRoot), FIELD(_gameType), FIELD(IndexedSpawnPoints))

namespace {
Ref<JX_SpawnPoint> MakeSpawnPoint(int team, engine::Transform& mark) {
    auto point = New<JX_SpawnPoint>();
    point->team = team;
    point->point = &mark;
    return point;
}

bool IsOccupied(const JX_SpawnPoint& spawn, bool alsoByWrecks) {
    return PlayerController::PlayerList.Any([&](const Ref<PlayerController>& vessel) {
        return (alsoByWrecks || !vessel->IsDead()) &&
               Distance(vessel->Place().Position(), spawn.point->Position()) < JX_SpawnSystem::SpawnPointRadius;
    });
}

bool IsHiddenFromPlayer(const engine::Transform& mark) {
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    return !player || engine::Physics::Line(player->Place().Position(), mark.Position(),
                                            engine::Layers::Of("Foreground"), engine::Triggers::Ignore);
}

// From near the surface a player may see every point. A wave then keeps out of torpedo range, if it can.
void DropPointsBeforePlayersEyes(List<Ref<engine::Transform>>& points) {
    constexpr float TorpedoRange = 620;
    auto isBeforeEyes = [player = PlayerController::GlobalPlayer->Place().Position()](const auto& mark) {
        return Distance(mark->Position(), player) < TorpedoRange && !IsHiddenFromPlayer(*mark);
    };
    if (!std::ranges::all_of(points, isBeforeEyes)) points.RemoveAll(isBeforeEyes);
}
} // namespace

SpawnRules SpawnRules::Of(S::RoundType round) {
    using enum S::RoundType;
    switch (round) {
    case TQ_TEAMDEATHMATCH:
    case CAPTURE_THE_POINT:
    case MP_GRABPOINTS: return {.hasSides = true};
    case TQ_SURVIVAL: return {.hidden = true, .nearest = true};
    case SP_ESCORT:
    case SP_GUARD:
    case SP_SKIRMISH:
    case SP_BOSSFIGHT: return {.listsAreGiven = true, .hidden = true, .nearest = true};
    case SP_STEALTH: return {.listsAreGiven = true, .nearest = true, .enemiesFar = true};
    default: return {};
    }
}

void JX_SpawnSystemMatchType::Setup(int32_t randomSeed) {
    if (IndexedSpawnPoints.IsEmpty()) IndexedSpawnPoints.Add(New<IndexedSpawnPointsList>());
    _spawnRoot->Owner().SetActive(true);
    SpawnRules rules = SpawnRules::Of(_gameType);
    if (rules.listsAreGiven) return;
    List<Ref<JX_SpawnPoint>> children;
    for (engine::Transform* child : _spawnRoot->Children()) {
        if (rules.hasSides)
            ProcessChildForTeam(*child, randomSeed);
        else
            children.Add(MakeSpawnPoint(0, *child));
    }
    if (!children.IsEmpty()) ListZero().SpawnPoints = children;
}

void JX_SpawnSystemMatchType::ProcessChildForTeam(engine::Transform& child, int32_t randomSeed) {
    int teamA = SeededRandom(randomSeed).Next() % 2;
    const String& name = child.Owner().Name();
    if (name.Contains("TeamA"))
        ListZero().SpawnPoints.Add(MakeSpawnPoint(teamA, child));
    else if (name.Contains("TeamB"))
        ListZero().SpawnPoints.Add(MakeSpawnPoint(1 - teamA, child));
}

IndexedSpawnPointsList& JX_SpawnSystemMatchType::ListZero() const {
    return *IndexedSpawnPoints.Find([](const auto& list) { return list->index == 0; });
}

const List<Ref<JX_SpawnPoint>>& JX_SpawnSystemMatchType::PointsAt(int position) const {
    return IndexedSpawnPoints[std::min(std::max(position, 0), IndexedSpawnPoints.Count() - 1)]->SpawnPoints;
}

List<Ref<JX_SpawnPoint>> JX_SpawnSystemMatchType::GetSpawnPoints(int playerTeam, int spawnPointsListIndex) const {
    List<Ref<JX_SpawnPoint>> points = PointsAt(spawnPointsListIndex).Copy();
    points.RemoveAll([&](const Ref<JX_SpawnPoint>& spawn) { return spawn->team != playerTeam; });
    return points;
}

List<Ref<engine::Transform>> JX_SpawnSystemMatchType::GetVacantSpawnPoints(int playerTeam,
                                                                           int spawnPointsListIndex) const {
    SpawnRules rules = SpawnRules::Of(_gameType);
    List<Ref<engine::Transform>> kept;
    auto keepIfNoneYet = [&](auto suits) {
        if (!kept.IsEmpty()) return;
        for (const Ref<JX_SpawnPoint>& spawn : PointsAt(spawnPointsListIndex))
            if (suits(*spawn)) kept.Add(spawn->point);
    };
    keepIfNoneYet([&](const JX_SpawnPoint& spawn) {
        return (!rules.hasSides || spawn.team == playerTeam) && !IsOccupied(spawn, false) &&
               (!rules.hidden || IsHiddenFromPlayer(*spawn.point));
    });
    keepIfNoneYet(
        [&](const JX_SpawnPoint& spawn) { return rules.hidden ? !IsOccupied(spawn, true) : spawn.team == playerTeam; });
    keepIfNoneYet([](const JX_SpawnPoint&) { return true; });
    return kept;
}

Ref<engine::Transform> JX_SpawnSystemMatchType::GetRandomSpawnPoint(int playerTeam, int spawnPointsListIndex) const {
    List<Ref<engine::Transform>> vacant = GetVacantSpawnPoints(playerTeam, spawnPointsListIndex);
    if (vacant.IsEmpty()) return nullptr;
    const Ref<PlayerController>& player = PlayerController::GlobalPlayer;
    SpawnRules rules = SpawnRules::Of(_gameType);
    if (!player || !rules.nearest) return vacant[engine::Random::Shared().Range(0, vacant.Count())];
    bool isEnemy = playerTeam != player->GetTeam();
    if (isEnemy && rules.hidden) DropPointsBeforePlayersEyes(vacant);
    std::ranges::stable_sort(vacant, {}, [&](const Ref<engine::Transform>& point) {
        return Distance(point->Position(), player->Place().Position());
    });
    // A mission's first wave may be there before the player, whose start it must leave free.
    bool isReserved = !player->IsSpawned() && player->GetDeaths() == 0 && isEnemy;
    if (isEnemy && rules.enemiesFar && spawnPointsListIndex > 0) return vacant.Last();
    return vacant[isReserved && vacant.Count() > 1 ? 1 : 0];
}
