/*
 * Answers which round is being played, keeps the list of targets of the scene, pauses a mission
 * and picks a team for a joining player. The round type comes from the battle object offline and
 * from the room's properties online.
 */
#include "game/battle/match/GameMode.h"

#include "engine/core/Time.h"
#include "engine/sound/Sound.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/match/TeamHolder.h"
#include "game/battle/targeting/Targetable.h"
#include "game/core/CoroutineUtil.h"
#include "game/core/Utilities.h"

COMPONENT(GameMode, FIELD(InGame))

void GameMode::OnCreated() { instance = this; }

void GameMode::OnStarted() {
    // Read at the end of the frame, so that a round type set by other objects while they start is
    // still taken in.
    CoroutineUtil::WaitForEndFrame(*this, [] { Utilities::SetRoundType(GetCurrentMode()); });
}

const Map<GameTypeMode, int>& GameMode::LevelRequirements() {
    static const Map<GameTypeMode, int> levels{{GameTypeMode::CAMPAIGN, 1},
                                               {GameTypeMode::CTP, 5},
                                               {GameTypeMode::EVENT, 2},
                                               {GameTypeMode::SURVIVAL, 1},
                                               {GameTypeMode::TDM, 2}};
    return levels;
}

RoundType GameMode::GetCurrentMode() {
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    if (battle && MultiplayerUtilities::IsOffline()) return battle->GameMode;
    rooms::Room* room = MultiplayerUtilities::CurrentRoom();
    const rooms::Value* round = room ? room->Properties().Find(ConnectAndJoinRandom::qiRoundType) : nullptr;
    return round ? round->Or(RoundType::NONE) : RoundType::NONE;
}

void GameMode::AddTarget(const Ref<Targetable>& target) {
    // Keeps the list free of doubles when a target reports itself twice.
    if (std::ranges::find(Targets, target) == Targets.end()) Targets.push_back(target);
}

void GameMode::RemoveTarget(const Ref<Targetable>& target) { std::erase(Targets, target); }

Ref<Targetable> GameMode::FindTargetByGameObject(const Ref<engine::Object>& target) const {
    for (const Ref<Targetable>& known : Targets)
        if (known && &known->Owner() == target.TryGet()) return known;
    return nullptr;
}

void GameMode::TQ_Pause(bool pause) {
    // Other rounds are left running; this also holds for lifting the pause, which sets the time
    // scale to 1.
    if (GetCurrentMode() != RoundType::TQ_MISSION) return;
    TQ_PauseGame = pause ? 1 : 0;
    engine::Time::Scale = pause ? 0.f : 1.f;
    engine::Sound::PauseAll(pause);
}

// The player who asks has no team yet and so counts for team 0.
int GameMode::GetBestTeam() {
    rooms::Room* room = MultiplayerUtilities::CurrentRoom();
    if (!room) return 0;
    if (TeamHolder::Instance() && room->Properties().GetOr("tournament", false).Or(false)) {
        Log::Error("Team is: {}", TeamHolder::Instance()->Team());
        return TeamHolder::Instance()->Team();
    }
    // Only teams 0 and 1 are counted, which also keeps the index inside the array.
    int members[2]{};
    for (const rooms::Player& player : room->Players())
        if (int team = player.Properties().GetOr(EnumText(CustomProperties::TEAM), 0).Or(0); team == 0 || team == 1)
            members[team]++;
    Log::Info("TEAM CALCULATION #1: {}", members[0]);
    Log::Info("TEAM CALCULATION #2: {}", members[1]);
    // The 1 taken off is the asking player. With 3 and 2 counted, the others stand 2 to 2 and the
    // answer is 0; with 4 and 2 they stand 3 to 2 and it is 1.
    return members[0] - 1 > members[1] ? 1 : 0;
}
