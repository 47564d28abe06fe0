/*
 * Picks a target at intervals and passes it on to the vessel. OnFrame chooses between the pass for
 * the local player, which follows the targeting display, and the one for bots, which asks a
 * selection behaviour; both end in UpdateVehicleTargetibles, which advances the lock and informs
 * the ship. On copies ReadState fills the same CurrentTarget from a streamed view id. The bot's
 * level is settled on the first selection and kept along with the behaviour.
 */
#include "game/battle/targeting/PlayerTargetableSearcher.h"

#include "engine/maths/Maths.h"
#include "engine/maths/Smooth.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/bots/BotBehaviourHolder.h"
#include "game/battle/bots/BotTargetSelectBehaviour.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/match/GameMode.h"
#include "game/battle/modes/missions/MissionGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/targeting/Targetable.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/Utilities.h"
#include "game/core/switches/UiBotController.h"
#include "game/net/rooms/Remote.h"
#include "sharedlogic/tables/BattleDefs.h"

using engine::Time;

// ---- the record

void VehicelTargetibles::Setup(const Ref<ShipBase>& vehicle, const Ref<Targetable>& target, float lockSpeed) {
    Vehicle = vehicle;
    Target = target;
    _lockSpeed = lockSpeed;
}

// The exchange lets only the call that completes the lock start the flash; later calls with a full
// share find Locked already set.
void VehicelTargetibles::SetLockProcess(float share) {
    _lockProcess = engine::Clamp01(share);
    if (_lockProcess == 1 && !std::exchange(Locked, true)) _targetHLightning = 1;
}

// With a lock speed of 0.1, a frame of 0.02 s adds 0.1 * 100 * 0.02 = 0.2 to the progress. A speed
// of 0 leaves it where it is. The flash falls from 1 by 5 per second, so it lasts about 0.2 s.
void VehicelTargetibles::Update() {
    _lockProcessSmooth = engine::Smooth(_lockProcessSmooth, _lockProcess, _lockProcessRef, _lockSpeed * 10);
    if (!Locked) SetLockProcess(_lockProcess + _lockSpeed * 100 * Time::Delta);
    if (Locked && _targetHLightning > 0) _targetHLightning -= 5 * Time::Delta;
}

// ---- the search

const Ref<PlayerController>& PlayerTargetableSearcher::Player() const {
    // Looked up on first use and then kept, which is why the field is mutable.
    if (!_playerController) _playerController = Find<PlayerController>();
    return _playerController;
}

bool PlayerTargetableSearcher::HasTarget() const {
    return CurrentTarget && CurrentTarget->Target && !CurrentTarget->Target->Player()->IsDead();
}

void PlayerTargetableSearcher::OnStarted() {
    if (_autoDisableTargetingOnNonGlobalPlayer && !Player()->IsMine()) Targeting = false;
}

void PlayerTargetableSearcher::OnFrame() {
    constexpr float ShortestPause = 0.2f; // a little less than from one update slot to the next
    const PlayerController& player = *Player();
    // The time is noted only when a pass really runs, so a frame turned down by ShouldUpdate does
    // not start the pause anew.
    if (Time::Game - _lastVisibilityUpdateTime <= ShortestPause || !player.CurrentBotBehaviour()->ShouldUpdate())
        return;
    _lastVisibilityUpdateTime = Time::Game;
    // A local player handed over to the AI takes the second branch and is treated like a bot.
    if (player.IsGlobalPlayer() && !UiBotController::EnableAiControlForPlayer)
        Vehicle_TargetibleControl();
    else if ((player.IsMyBot() || player.IsGlobalPlayer()) && !player.IsDead() && !_rooms->IsOffline())
        AiTargetControl();
}

void PlayerTargetableSearcher::Vehicle_TargetibleControl() {
    const PlayerController& player = *Player();
    if (!player.Ship() || (!Targeting && !player.IsMine())) return;
    if (!GameMode::instance) return Log::Error("Gamemode is null");
    _anyTargetLocked = false;
    // Cleared before the search, so that when no living enemy matches the framed one,
    // UpdateVehicleTargetibles takes the target away from the vessel too.
    CurrentTarget = nullptr;
    const Ref<PlayerController>& framed = player.GetTargetingHud()->CurrentTarget();
    for (const Ref<Targetable>& enemy : Targetable::GetAllLiveTargets(player.GetTeam())) {
        if (!enemy || enemy->Player() != framed || framed->IsDead()) continue;
        CurrentTarget = New<VehicelTargetibles>();
        CurrentTarget->Setup(framed->Ship(), enemy, LockSpeed);
    }
    UpdateVehicleTargetibles();
}

// Enemies out of sight are considered only when none is visible. If nothing is picked,
// CurrentTarget keeps the earlier choice, and HasTarget turns that down once it is dead.
void PlayerTargetableSearcher::AiTargetControl() {
    PlayerController& bot = *Player();
    _visibleTargets.clear();
    _invisibleTargets.clear();
    for (const Ref<Targetable>& enemy : Targetable::GetAllLiveTargets(bot.GetTeam()))
        if (enemy) (bot.CheckPlayerVisibility(enemy->Player()) ? _visibleTargets : _invisibleTargets).push_back(enemy);

    bool seesAny = !_visibleTargets.empty();
    const std::vector<Ref<Targetable>>& candidates = seesAny ? _visibleTargets : _invisibleTargets;
    // This call creates the behaviour on first use, so it has to come before
    // _botTargetSelectBehaviour is used in the next line.
    if (!candidates.empty() && BotTargetSelectBehaviour())
        if (Ref<Targetable> pick = _botTargetSelectBehaviour->SelectAttackTarget(candidates, bot)) {
            BotTarget = _vt->Vehicle = pick->Player()->Ship();
            BotVisibleTarget = seesAny ? BotTarget : nullptr;
            _vt->Target = pick;
            CurrentTarget = _vt;
        }
    UpdateVehicleTargetibles();
}

void PlayerTargetableSearcher::UpdateVehicleTargetibles() {
    bool exists = CurrentTarget && CurrentTarget->Target && CurrentTarget->Vehicle;
    if (exists) CurrentTarget->Update();
    bool locked = exists && CurrentTarget->Locked;
    // The exchange stores the new state and returns the old one, so OnTargetLock runs on the
    // change from unlocked to locked and not while the lock lasts.
    if (!std::exchange(_anyTargetLocked, locked) && locked) OnTargetLock();
    if (const Ref<ShipBase>& ship = Player()->Ship()) ship->SetTarget(exists ? CurrentTarget->Vehicle : nullptr);
}

void PlayerTargetableSearcher::OnTargetLock() {
    if (Player()->IsGlobalPlayer() && Player()->Ship()) Player()->Ship()->OnTargetLocked();
}

// ---- how well a bot fights

const Ref<BotTargetSelectBehaviour>& PlayerTargetableSearcher::BotTargetSelectBehaviour() {
    if (_botTargetSelectBehaviour) return _botTargetSelectBehaviour;
    // Levels start at 1, so 0 means that none has been chosen yet.
    if (_overrideLevel < 1) _overrideLevel = ChooseBotLevel();
    return _botTargetSelectBehaviour = _botBehaviourHolder->GetTargetSelectBehaviour(_overrideLevel);
}

// Also sets OverrideBotsLogic as a side effect. A bot allied with a single human of level 4 gets
// level 25; with two humans connected it gets PlayerLevel. A positive level from the mission wins
// over both.
int PlayerTargetableSearcher::ChooseBotLevel() {
    constexpr int BeginnersBelow = 5, LevelOfTheirAllies = 25;
    int humans = 0;
    for (const Ref<PlayerController>& one : PlayerController::PlayerList)
        humans += !one->IsBot() && !one->DisconnectedPlayer();
    // An alliance that is not yet known counts as none.
    OverrideBotsLogic = humans == 1 && Player()->IsBot() && Player()->IsAllyForLocalPlayer().value_or(false) &&
                        Utilities::GetPlayerLevel() < BeginnersBelow;
    int level = PlayerLevel();
    if (OverrideBotsLogic) level = LevelOfTheirAllies;

    S::RoundType round = Utilities::GetRoundType();
    const auto& mission = MissionGameMode::CurrentMissionVariationDef();
    // The range test relies on the mission types standing together in the enum, from SP_ESCORT to
    // SP_STEALTH.
    bool inMission = round >= S::RoundType::SP_ESCORT && round <= S::RoundType::SP_STEALTH && mission;
    return inMission && mission->PlayerLvlOverride > 0 ? mission->PlayerLvlOverride : level;
}

int PlayerTargetableSearcher::PlayerLevel() {
    // A level of 1 doubles as "not known yet", so the lookup is repeated until something else is
    // stored. Online only the master sends its level; the others return 1 until
    // SetPlayerLevelForBots has been called on them.
    if (_playerLevel != 1) return _playerLevel;
    if (_rooms->IsOffline())
        _playerLevel = Utilities::GetPlayerLevel();
    else if (rooms::Room* room = _rooms->CurrentRoom(); room && room->Master() == room->Me())
        Player()->View()->Call("SetPlayerLevelForBots", rooms::Receivers::All, Utilities::GetPlayerLevel());
    return _playerLevel;
}

// ---- copies

void PlayerTargetableSearcher::WriteState(rooms::StreamWriter& state) {
    // 0 stands for no target; ReadState takes anything below 1 that way. Both sides must keep the
    // same type and order.
    state.Write<int32_t>(HasTarget() ? CurrentTarget->Target->Player()->ViewId() : 0);
}

void PlayerTargetableSearcher::ReadState(rooms::StreamReader& state) {
    int viewId = state.Read<int32_t>();
    Ref<PlayerController> target = viewId < 1 ? nullptr : PlayerController::FindPlayerController(viewId);
    CurrentTarget = target ? _vt : nullptr;
    if (!target) return;
    // A lock speed of 0, so Update does not advance the lock on a copy.
    _vt->Setup(target->Ship(), target->Find<Targetable>(), 0);
    if (const Ref<ShipBase>& ship = Player()->Ship()) ship->SetTarget(target->Ship());
}

// ---- sight

bool PlayerTargetableSearcher::IsTargetableOccluded(Vec3 origin, Vec3 target) {
    return !engine::Physics::Line(origin, target, engine::Layers::Of("Foreground"), engine::Triggers::Ignore);
}

Vec2 PlayerTargetableSearcher::CalculateScreenDirection(const engine::Camera& camera, Vec3 cameraDirection,
                                                        Vec3 worldPosition) {
    // A negative product means the point lies behind the camera, where its projection would be
    // misleading.
    if (Dot(cameraDirection, worldPosition - camera.Place().Position()) < 0)
        return {std::numeric_limits<float>::max(), 0};
    return camera.WorldToScreen(worldPosition).XY() - engine::Screen::Size() / 2;
}

COMPONENT(PlayerTargetableSearcher, FIELD(Targeting), FIELD(_autoDisableTargetingOnNonGlobalPlayer), FIELD(LockSpeed),
          FIELD(_botBehaviourHolder), REMOTE(SetPlayerLevelForBots))
