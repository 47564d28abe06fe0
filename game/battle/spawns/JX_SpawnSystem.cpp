#include "game/battle/spawns/JX_SpawnSystem.h"

#include "engine/maths/Maths.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/spawns/SeededRandom.h"
#include "game/core/Utilities.h"

COMPONENT(JX_SpawnSystem, FIELD(gameCameraControl), FIELD(GameTypes), FIELD(_tutorialSpawnPoint),
          FIELD(_distanceFromCenter), HANDLER(NextSpawnPoint), HANDLER(PrevSpawnPoint), HANDLER(DistributeSpawnPoints))

engine::Routine JX_SpawnSystem::SetUpWhenRoomIsReady() {
    if (!MultiplayerUtilities::IsOffline()) {
        // A mission's scene, and the layout in it, comes some frames after the level.
        while (!MultiplayerUtilities::RoomIsReady() ||
               !MultiplayerUtilities::RoomProperties().Has(ConnectAndJoinRandom::qiRoundType) ||
               LayoutsOfThisRound().IsEmpty())
            co_await engine::NextFrame();
        Log::Info(EnumText(GameMode::GetCurrentMode()));
    }
    const rooms::PropertyTable& room = MultiplayerUtilities::RoomProperties();
    SetupCurrentGameSpawns(room ? room.GetOr(ConnectAndJoinRandom::RandomSeedKey, 0).Or(0) : 0);
}

List<Ref<JX_SpawnSystemMatchType>> JX_SpawnSystem::LayoutsOfThisRound() const {
    List<Ref<JX_SpawnSystemMatchType>> layouts = GameTypes.Copy();
    layouts.RemoveAll([round = GameMode::GetCurrentMode()](const auto& layout) { return layout->_gameType != round; });
    return layouts;
}

void JX_SpawnSystem::SetupCurrentGameSpawns(int32_t randomSeed) {
    List<Ref<JX_SpawnSystemMatchType>> layouts = LayoutsOfThisRound();
    if (layouts.IsEmpty())
        throw NullError(fmt::format("Game type not founded: {}", static_cast<int>(GameMode::GetCurrentMode())));
    _currentSpawnMatchType = layouts[SeededRandom(randomSeed).Next(0, layouts.Count())];
    _currentSpawnMatchType->Setup(randomSeed);
}

Ref<engine::Transform> JX_SpawnSystem::GetRandomSpawnPoint(int playerTeam, int spawnPointsListIndex) const {
    Ref<engine::Transform> point = _currentSpawnMatchType->GetRandomSpawnPoint(playerTeam, spawnPointsListIndex);
    if (!point) throw NullError(fmt::format("Spawn point is null: {}", playerTeam));
    return point;
}

Ref<engine::Transform> JX_SpawnSystem::GetSelectedOrRandomSpawnPoint(int playerTeam, int spawnPointsListIndex) const {
    SpawnRules rules = SpawnRules::Of(_currentSpawnMatchType->_gameType);
    if (!rules.hasSides && !rules.nearest) playerTeam = 0;
    return currentSpawnPoint == -1 ? GetRandomSpawnPoint(playerTeam, spawnPointsListIndex)
                                   : GetSpawnPointById(playerTeam, currentSpawnPoint, 0);
}

Ref<engine::Transform> JX_SpawnSystem::GetSpawnPointById(int playerTeam, int spawnPointId,
                                                         int spawnPointsListIndex) const {
    if (spawnPointId == TutorialSpawnIndex && _tutorialSpawnPoint) return _tutorialSpawnPoint;
    if (!SpawnRules::Of(Utilities::GetRoundType()).nearest) {
        List<Ref<JX_SpawnPoint>> points = _currentSpawnMatchType->GetSpawnPoints(playerTeam, spawnPointsListIndex);
        if (spawnPointId >= 0 && spawnPointId < points.Count()) return points[spawnPointId]->point;
    }
    return GetRandomSpawnPoint(playerTeam, spawnPointsListIndex);
}

void JX_SpawnSystem::SelectSpawnPoint(int id) {
    int team = PlayerController::GlobalPlayer->GetTeam();
    auto count = std::ranges::count(_currentSpawnMatchType->ListZero().SpawnPoints, team,
                                    [](const Ref<JX_SpawnPoint>& spawn) { return spawn->team; });
    if (id < 0) id = static_cast<int>(count) - 1;
    currentSpawnPoint = id < count ? id : 0;
    PlayerController::GlobalPlayer->Find<PlayerCamera>()->StopSpectating();
    if (count > 0) LookAlong(*GetSpawnPointById(team, currentSpawnPoint, 0));
}

// As the player will see the water from there.
void JX_SpawnSystem::LookAlong(const engine::Transform& mark) const {
    constexpr Vec3 Pivot{0, 12, 0}; // above the boat
    if (!gameCameraControl) return;
    gameCameraControl->Place().SetPosition(mark.Position() + Pivot);
    gameCameraControl->Reset(mark.Euler().y);
}

void JX_SpawnSystem::Reset() {
    currentSpawnPoint = -1;
    if (gameCameraControl) gameCameraControl->SetStatus(true);
}

void JX_SpawnSystem::DistributeSpawnPoints() {
    for (const Ref<JX_SpawnSystemMatchType>& layout : GameTypes) {
        int count = layout->_spawnRoot->ChildCount();
        for (int i = 0; i < count; ++i) {
            engine::Transform& mark = layout->_spawnRoot->Child(i);
            float angle = 360 / static_cast<float>(count) * static_cast<float>(i);
            Vec3 position = Quat::Euler(Vec3(0, angle, 0)) * Vec3::Forward() * _distanceFromCenter;
            position.y = mark.LocalPosition().y;
            mark.SetLocalPosition(position);
            mark.SetForward(-position.Normalized());
        }
    }
}
