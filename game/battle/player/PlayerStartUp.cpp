// How a participant enters the battle and leaves it. The local player and this client's bots publish their equipment
// and report to the plug-in; copies only wait until their owner has.
#include "engine/physics/Body.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/widgets/Image.h"
#include "game/analytics/BrawlStatsHolder.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/hud/controls/UIPlayerControls.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/scores/MiniAchievementsController.h"
#include "game/battle/hud/ship/UICompassBehaviour.h"
#include "game/battle/hud/ship/UIDamageEffect.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/ConsumableModuleBuff.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/player/PlayerShipSlots.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/battle/sonar/PlayerVisibilityController.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/targeting/AttackSectorDisplay.h"
#include "game/battle/targeting/PlayerAttackerController.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/targeting/PlayerTargetingController.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/TutorialManager.h"

using namespace participants;

namespace {

constexpr Vec3 OutsideTheArena{9999, 9999, 9999};

// Gives one life in a mission round, to players and bots alike, and to a bot in survival. In other
// rounds it is 3, or 4 when premium is active: a player without premium starts a mission with 1
// and an ordinary round with 3.
int LivesAtStart(bool isBot, bool hasPremium) {
    if (IsMissionRound(Utilities::GetRoundType()) || (isBot && IsRound(S::RoundType::TQ_SURVIVAL))) return 1;
    return hasPremium ? 4 : 3;
}

} // namespace

// Looks up the components and builds the controllers that belong to this participant. The services
// have to come first, because the count of lives already asks them for the premium state and the
// time.
void PlayerController::OnCreated() {
    _services = New<Services>();
    _view = Find<NetworkView>();
    _input = Find<PlayerInput>();
    _movement = Find<PlayerMovement>();
    _equipment = Find<PlayerEquipment>();
    _camera = Find<PlayerCamera>();
    _searcher = Find<PlayerTargetableSearcher>();
    _botBehaviour = Find<BotBehaviour>();
    _rigidbody = Find<engine::Body>();
    _livesCount = LivesAtStart(IsBot(), _services->premium->IsPremiumActive(_services->sharedTime->Now()));

    _targetingController->SetOwner(this);
    _attackerController = New<PlayerAttackerController>();
    _visibilityController = New<PlayerVisibilityController>();
    _visibilityController->SetPlayerController(this);
    _aimingHelper = New<::AimingHelper>();
    _aimingHelper->Initialize(this);
    _statusController = New<::PlayerStatusController>();
    _statusController->SetPlayerController(this);

    _rooms->OnEvent.Subscribe(this, &PlayerController::OnEvent); // cached events may follow before the start
    OnPlayerSpawn.Subscribe(this, &PlayerController::OnPlayerSpawned);
    MiniAchievementsController::AchievementRecieved.Subscribe(this, &PlayerController::IncrementMiniAchievementQuest);
    _isMyBot = CheckIsMyBot();
    PlayerList.Add(this);
    if (_view->Data().Contains("bot")) Place().SetPosition(OutsideTheArena);
}

void PlayerController::OnEnabled() {
    CameraTargetingControl::OnCameraTargetingLateUpdate.Subscribe(this, &PlayerController::UpdateCameraBasedComponents);
}

void PlayerController::OnDisabled() {
    PlayerList.Remove(this);
    CameraTargetingControl::OnCameraTargetingLateUpdate.Unsubscribe(this);
    // The buff is made only in FinishInitialization, so an object disabled earlier has none to
    // unsubscribe from.
    if (_moduleBuff) _moduleBuff->onMainFireAngleOverride.Unsubscribe(this);
    SendQuestPoolToSL();
}

void PlayerController::OnDestroyed() {
    destroyed = true;
    _invulVFX.Return();
    // Another object may have become the global player by now, so the reference is cleared only
    // while it still points here.
    if (GlobalPlayer.TryGet() == this) GlobalPlayer = nullptr;
    // The field is emptied before OnDestroy runs, so anything that looks at it during that call
    // finds null.
    if (auto figures = std::exchange(_brawlStatsHolder, nullptr)) figures->OnDestroy();
}

void PlayerController::OnStarted() {
    // The transfer needs the local player's view, so it is skipped while there is no GlobalPlayer.
    // It is requested ahead of StartCr, which asks who owns the object.
    if (IsTutorialVessel() && IsBot() && GlobalPlayer) TransferView(GlobalPlayer->_view->OwnerId());
    RegistredPunBehaviour::OnStarted();
    StartRoutine(StartCr());
    if (!IsGlobalPlayer()) return;
    CameraControl::Instance->Find<CameraTargetingControl>()->SetTargetableSearcher(_searcher);
    SetHashtableValue(CustomProperties::SUBMARINE_LEVEL,
                      _services->fleet->SubmarineLevel(_services->fleet->GetActiveSubmarine()));
}

// Brings the participant up in one of two ways. The local player and this client's bots start
// Initialize as a separate routine, so the last steps here do not wait for the room or the spawn
// system. A copy goes on only once its captain's slots are initialized. Either way startCrCalled
// is set after the branch.
engine::Routine PlayerController::StartCr() {
    while (!MultiplayerBehaviour::Instance()) co_await engine::EndOfFrame();
    // ResumeAfterReconnect clears this flag only later, from Initialize, so a local player who
    // comes back after a lost connection does not load the hashtables here.
    if (!MultiplayerBehaviour::Instance()->disconnected) LoadHashtables();
    if (!_isMyBot) co_await engine::Until([this] { return IsCustomPropertiesInited(); });

    if (IsGlobalPlayer()) BecomeGlobalPlayer();
    if (IsGlobalPlayer() || _isMyBot) {
        StartRoutine(Initialize());
    } else {
        co_await engine::Until([this] { return Captain() && SlotsInitialized(*Captain()); });
        if (!_ship && !IsBot() && GetCurrentSlotInfo().spawned) { // the call that says so came before this copy
            co_await SpawnPlayerCr();
            _mayHaveMissedCalls = true; // it may have sunk since
        }
    }

    _input->Init();
    startCrCalled = true;
    if (!IsOffline()) NameObject();
    if (HasSonar()) _radialSonar->Owner().SetActive(true);
    if (IsGlobalPlayer()) _attackSectorDisplay->Owner().SetActive(true);
    // A copy hears the role from its owner, and must not talk over it.
    if (IsMine()) SetBotMovementType(S::BotMovementType::Killer);
}

// Claims GlobalPlayer, sets up the HUD and makes sure that a slot is published. Slots that are
// already initialized are kept; otherwise one is filled with the ship id stored in the
// preferences. Copies in StartCr wait on the same SlotsInitialized test.
void PlayerController::BecomeGlobalPlayer() {
    GlobalPlayer = this;
    ContainerHolder::Get().Resolve<RewardTracker>(); // the first battle makes it
    SetUpHud();
    if (!SlotsInitialized(*MultiplayerUtilities::LocalPlayer())) {
        SlotInfo slot{.shipId = PlayerPrefsExtended::GetInt(ShipSlotReference::KeyOf(0))};
        SetHashtableScore(CustomProperties::SLOT, slot.ToLong());
        // The equipment is loaded here for the fresh slot and once more from Initialize, when the
        // room is ready.
        SyncEquipment();
    }
    SetHashtableScore(CustomProperties::SHIP_SLOTS_COUNT, 1);
}

void PlayerController::SetUpHud() {
    const Ref<engine::Object>& panel = UIPanelsBehaviour::Instance->GetPanel("Player")->panelGameObject;
    // The search takes in inactive children, so the widgets are found even while parts of the
    // panel are switched off.
    _inputs = panel->Find<UIPlayerControls>(engine::Down, engine::AlsoInactive);
    _inputs->SetPlayerInput(_input, _movement, ControlsUtilities::ControlsPresetId(),
                            ControlsUtilities::AimButtonPresetId());
    CameraControl::Instance->SetPlayer(this);
    _shipHud = panel->Find<UIPlayerShipHud>(engine::Down, engine::AlsoInactive);
    _shipHud->Setup(this, _searcher);
    _damageHud = panel->Find<UIDamageEffect>(engine::Down, engine::AlsoInactive);
    _damageHud->SetPlayer(this);
    _minimapMarkerBoatTypeSprite->Find<engine::Canvas>()->SetOrder(1); // above the marks of its mates
}

void PlayerController::NameObject() {
    // An OfflineViewID other than 0 takes precedence: with 7 the bot's name is looked up under 7,
    // with 0 under ViewId().
    if (KeepsBotScores())
        Owner().SetName(MultiplayerUtilities::GetBotName(OfflineViewID != 0 ? OfflineViewID : ViewId()) + " (Bot)");
    else
        Owner().SetName(GetNickName() + (IsGlobalPlayer() ? " (GlobalPlayer)" : ""));
}

void PlayerController::SyncEquipment() { _equipment->LoadEquipmentsMP(); }

// Prepares a participant that this client runs. It first waits for the room, the spawn system and
// the game mode, because the steps below use them without waiting again. Those who do not finish
// their initialization at the end of this routine only get as far as the registration.
engine::Routine PlayerController::Initialize() {
    co_await engine::Until(MultiplayerUtilities::RoomIsReady);
    co_await engine::Until([this] { return SpawnSystem() && SpawnSystem()->IsInitialized() && _services->gameMode; });
    co_await engine::NextFrame();
    SyncEquipment();
    // A resumed match skips everything below, so the player is not registered as loaded a second
    // time.
    if (IsGlobalPlayer() && ResumeAfterReconnect()) co_return;
    ShouldBotShipBeSpawned(true);

    bool botHoldsUpMatch =
        _isMyBot && !IsRound(S::RoundType::TQ_SURVIVAL) && !IsOffline() && !TutorialManager::NeedTutorial;
    if (IsGlobalPlayer() || botHoldsUpMatch)
        if (auto mode = _services->gameMode.Lock().As<IGameMode>()) mode->CallRegisterPlayerLoaded();

    // Only a bot under the plug-in takes its team and spawn point here, from the first two entries
    // of its view's data. A tutorial vessel does not read them and gets team 0 and spawn point -1.
    if (!IsBot() || !_services->config->VelkarisUsePhotonPlugin) co_return;
    const List<rooms::Value>& data = _view->Data();
    if (IsTutorialVessel())
        FinishInitialization(0, -1);
    else
        FinishInitialization(data[0].As<int>(), data[1].As<int>());
}

// The connection was lost before this object was ready. False when there is no running match to go on with.
bool PlayerController::ResumeAfterReconnect() {
    Ref<MultiplayerBehaviour> battle = MultiplayerBehaviour::Instance();
    // The exchange stands first in the condition, so the flag is cleared even if the match has not
    // started. The caller then carries on with a normal start.
    if (!std::exchange(battle->disconnected, false) || !_services->gameMode->gameStarted) return false;
    int shipCode = PropertyOf(Captain(), CustomProperties::SHIPUNIEUQECODE).Or(-1);
    // The ship returns to its saved position only if a life is left and its code is among the
    // spawned ships. With 2 lives but an unlisted code, the player gets the observer view with the
    // saved timer instead. A missing property counts as code -1.
    if (_livesCount > 0 && battle->spawnedShips.Contains(shipCode))
        _view->Call("SpawnShipAfterDisconnect", rooms::Receivers::All, battle->shipPositionOnDisconnect,
                    battle->shipRotationOnDisconnect);
    else
        OpenObserver(battle->observerTicksTimer);
    return true;
}

// Settles the team, schedules the first spawn and reports to the plug-in. For a copy of another
// player it stores the cached team and stops there.
void PlayerController::FinishInitialization(int team, int spawnPoint) {
    _cachedTeam = team;
    if (!IsMine() && !IsBot()) return;
    initialSpawnPoint = spawnPoint;
    // In a mission the published team is -1 while _cachedTeam keeps the given one: team 1 is
    // cached as 1 and published as -1.
    int publishedTeam = IsRound(S::RoundType::TQ_MISSION) ? -1 : team;
    CreateModuleBuff(_equipment->LoadModuleItemIds());

    if (IsGlobalPlayer()) {
        SetHashtableScore(CustomProperties::TEAM, publishedTeam);
        OpenObserver(FirstSpawnDelay);
    } else {
        Log::Info("FinishInitialization");
        auto scores = MultiplayerUtilities::GetBotPlayerScores(ViewId());
        // There may be no scores for this view yet, and they are written back only when the team
        // really changes.
        if (_isMyBot && scores && scores->team != publishedTeam) {
            scores->team = static_cast<int16_t>(publishedTeam);
            MultiplayerUtilities::SetBotPlayerScores(ViewId(), *scores);
        }
        StartPendingSpawn(WaitAndSpawnNextBotShip(FirstSpawnDelay));
    }
    if (IsMine()) AddBattleLog(ViewId(), ViewId(), -1);
    ReportToPlugin();
    isFirstFinishInitialization = true;
}

// A bot goes out with actor number 0 and a null PlayerGuid, so its view id is what identifies it.
// The slot report is sent whatever the configuration says, the lives only when the plug-in is in
// use.
void PlayerController::ReportToPlugin() {
    bool isPlayer = IsGlobalPlayer();
    PhotonServerUtils::Send(
        &PluginMessage::ReportShipSlots,
        {.PhotonViewId = ViewId(),
         .Team = GetTeam(),
         .ActorNr = isPlayer ? MultiplayerUtilities::LocalPlayer()->Actor() : 0,
         .PlayerGuid = isPlayer ? _services->requestQueue->PlayerId().ToByteArray() : Bytes(nullptr)});
    if (IsMine()) {
        _owner = _view->OwnerId();
        SetLocalPlayerState();
    }
    if (_services->config->VelkarisUsePhotonPlugin)
        PhotonServerUtils::Send(&PluginMessage::ReportLivesCount,
                                {.PhotonViewId = ViewId(), .Team = GetTeam(), .Lives = _livesCount});
}

void PlayerController::CreateModuleBuff(const Map<String, int>& moduleItems) {
    // A repeated call keeps the first buff, so the fire angle handler is not subscribed twice.
    // Only the keys of the map are used.
    if (_moduleBuff) return;
    _moduleBuff = New<ConsumableModuleBuff>(moduleItems.Keys());
    _moduleBuff->onMainFireAngleOverride.Subscribe(this, &PlayerController::UpdateFireAngleDisplay);
}
