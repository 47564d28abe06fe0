// Who a participant is, and how its vessel is.
#include "game/battle/player/PlayerController.h"

#include "engine/ui/widgets/Image.h"
#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/cameras/PlayerCamera.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/hud/ship/UICompassBehaviour.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/match/MultiplayerBehaviour.h"
#include "game/battle/match/MultiplayerUtilities.h"
#include "game/battle/player/PlayerServices.h"
#include "game/battle/sonar/RadialSonarController.h"
#include "game/battle/spawns/JX_SpawnSystem.h"
#include "game/battle/targeting/AttackSectorDisplay.h"
#include "game/battle/targeting/DefaultAimingSystem.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/targeting/PlayerTargetingController.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/core/TutorialManager.h"
#include "game/core/UpdateProvider.h"
#include "game/core/switches/UiBotController.h"
#include "game/net/rooms/Remote.h"

COMPONENT(PlayerController, FIELD(_targetingController), FIELD(_aimingSystem), FIELD(_guidedWeaponAimingSystem),
          FIELD(_radialSonar), FIELD(_attackSectorDisplay), FIELD(_compass), FIELD(MinimapMarker),
          FIELD(_minimapMarkerBoatTypeSprite), FIELD(InvulVFX), FIELD(OfflineViewID), FIELD(blockVisionLayers),
          REMOTE(SetHp), REMOTE(SetStartHp), REMOTE(SpawnPlayer), REMOTE(SetShouldBotShipBeSpawned), REMOTE(SyncBoat),
          REMOTE(SpawnShipAfterDisconnect), REMOTE(DealDamage), REMOTE(Hit), REMOTE(OnDeath), REMOTE(RegisterSplash),
          REMOTE(ShowKillMessage), REMOTE(ShowVisibilityChangeMessage), REMOTE(LoadShot), REMOTE(OpenFire),
          REMOTE(UseSubsystem), REMOTE(DetachModule), REMOTE(SetLoad), REMOTE(CountStatus))

using namespace participants;

Ref<PlayerController> PlayerController::FindPlayerController(int viewId) {
    return PlayerList.Find([&](const auto& player) { return player->ViewId() == viewId; });
}

Ref<PlayerController> PlayerController::FindPlayerControllerByOwnerId(int ownerId) {
    // The master owns the views of bots as well, so without the second check its actor number
    // could find one of its bots.
    return PlayerList.Find([&](const auto& player) { return player->_view->OwnerId() == ownerId && !player->IsBot(); });
}

// ---- Identity

const rooms::Player* PlayerController::Captain() const {
    // A view's id tells who created it: if ViewsPerPlayer were 1000, id 2001 would lead to player
    // 2. The creator stays the same when the view passes to the master, unlike the owner, who
    // serves as the fallback.
    if (!_captain && Room())
        if (const rooms::Player* creator = Room()->FindPlayer(ViewId() / rooms::ViewsPerPlayer)) _captain = *creator;
    return _captain ? &*_captain : _view->OwnerPlayer();
}

// The answers for tutorial and offline vessels are worked out on each call. In a room the list of
// bot ids decides; without one, being someone other than GlobalPlayer does. Either of these two
// answers is kept for good.
bool PlayerController::IsBot() const {
    if (_isBot) return *_isBot;
    if (OfflineViewID != 0) return true;
    if (IsOffline()) return false;
    if (Room()) {
        List<int32_t> bots = MultiplayerUtilities::GetBotIds();
        _isBot = bots && bots.Contains(ViewId());
    } else {
        _isBot = GlobalPlayer && GlobalPlayer.TryGet() != this;
    }
    return *_isBot;
}

bool PlayerController::CheckIsMyBot() const {
    // Online, a vessel simulated here counts as a bot's also when its player has gone, so that the
    // master's AI takes it over.
    return IsOffline() ? IsBot() : IsMine() && (IsBot() || DisconnectedPlayer());
}

bool PlayerController::IsGlobalPlayer() const {
    // Once GlobalPlayer is set, identity alone decides. The line below serves the time before
    // that, during start-up.
    if (GlobalPlayer) return GlobalPlayer.TryGet() == this;
    return _view && IsMine() && !IsBot() && !DisconnectedPlayer();
}

bool PlayerController::IsMyPlayer() const {
    return IsMine() && (!IsBot() || UiBotController::EnableAiControlForPlayer);
}

bool PlayerController::DisconnectedPlayer() const {
    // A transferred vessel counts as disconnected before any look at the room, whoever its owner
    // is now.
    if (_ownerTransfered) return true;
    const rooms::Player* owner = IsBot() || !Room() ? nullptr : Room()->FindPlayer(_view->OwnerId());
    if (!owner) return false;
    // Either sign is enough: the room reports the player as inactive, or the player's properties
    // carry the DISCONNECTED mark.
    return !owner->IsActive() || owner->Properties().GetOr(CustomPropertiesStrings::DISCONNECTED, false).Or(false);
}

bool PlayerController::IsMaster() const { return MultiplayerUtilities::IsMasterClient(); }

bool PlayerController::IsOwningThisBoat() const {
    const rooms::Player* me = MultiplayerUtilities::LocalPlayer();
    return me && _owner == me->Actor();
}

bool PlayerController::IsTutorialVessel() const { return TutorialManager::NeedTutorial || OfflineViewID != 0; }

// The guards of a stealth mission listen for the player.
bool PlayerController::HasSonar() const { return IsGlobalPlayer() || IsRound(S::RoundType::SP_STEALTH); }

// The source of the team depends on the kind of participant: offline the local player is 1 and the
// others 0; a player's team is read from the captain's properties, so it survives a change of
// owner; a bot's comes from the bot scores.
int PlayerController::GetTeam() const {
    // Here -1 stands for unknown, so a team that couldn't be found is looked up again on the next
    // call.
    if (_cachedTeam != -1) return _cachedTeam;
    if (IsOffline()) return _cachedTeam = IsGlobalPlayer() ? 1 : 0;
    if (!KeepsBotScores()) return _cachedTeam = PropertyOf(Captain(), CustomProperties::TEAM).Or(-1);
    // This 0 isn't cached, so that the bot scores can still decide once there is a room.
    if (!Room()) return 0;
    if (auto scores = MultiplayerUtilities::GetBotPlayerScores(ViewId())) _cachedTeam = scores->team;
    return _cachedTeam;
}

std::optional<bool> PlayerController::IsAllyForLocalPlayer() const {
    int localTeam;
    if (!PropertyOf(MultiplayerUtilities::LocalPlayer(), CustomProperties::TEAM).To(localTeam)) return std::nullopt;
    return GetTeam() == localTeam;
}

bool PlayerController::IsAllyForViewId(int viewId) const {
    // The local player's team serves as a sign that teams are known; the comparison below is with
    // this participant's team.
    if (PropertyOf(MultiplayerUtilities::LocalPlayer(), CustomProperties::TEAM).IsNull()) return false;
    Ref<PlayerController> other = FindPlayerController(viewId);
    return other && other->GetTeam() == GetTeam();
}

// ---- The vessel and the other parts

bool PlayerController::IsDead() const { return !_ship || _ship->IsDead(); }
bool PlayerController::IsAttacked() const { return _lastAttackTime && engine::Time::Game - *_lastAttackTime < 10; }
int PlayerController::GetHealth() const { return _ship ? _ship->Fireable()->Health() : 0; }
float PlayerController::GetHealthProcent() const { return _ship ? _ship->Fireable()->CurrHPNormalized : 0; }
float PlayerController::GetHealPercent() const { return _ship ? _ship->Fireable()->ForecastedHealthPercent() : 0; }

const S::RuzivevedOtats& PlayerController::CurrentRuzivevedOtats() const {
    // The result is a reference, so the neutral stats must outlive the call; hence the static.
    static const S::RuzivevedOtats neutral;
    return _ship ? _ship->Stats() : neutral;
}

Ref<JX_SpawnSystem> PlayerController::SpawnSystem() const { return JX_SpawnSystem::Instance; }

Ref<UpdateProvider> PlayerController::UpdateProviderLink() const {
    return ContainerHolder::Get().Resolve<UpdateProvider>();
}

Ref<engine::Object> PlayerController::GetUiBehaviourObj() const {
    return UIPanelsBehaviour::Instance ? &UIPanelsBehaviour::Instance->Owner() : nullptr;
}

Ref<UIPlayerTargetingHud> PlayerController::GetTargetingHud() const {
    return _shipHud ? _shipHud->GetGuidedWeaponTargetingHud() : nullptr;
}

void PlayerController::SpectatePreviousShip() { _camera->SpectatePreviousShip(); }
void PlayerController::SpectateNextShip() { _camera->SpectateNextShip(); }

// ---- Its role as a bot, which is also that of the player's autopilot

void PlayerController::SetBotPreset(const Ref<S::BotPresetDef>& preset) {
    _botPresetDef = preset;
    // The preset's behaviour is a proposal, which the type of round may overrule.
    SetBotMovementType(preset->move_behavior);
}

// The role from the definitions counts for bots in the two point modes. Elsewhere the round
// decides, or, by default, the mix of roles among the team's bots. For the local player this sets
// the autopilot's role.
void PlayerController::SetBotMovementType(S::BotMovementType typeFromDefs) {
    using enum S::BotMovementType;
    auto byTeam = [this] {
        int allies = 0, killers = 0;
        for (const Ref<PlayerController>& other : PlayerList) {
            if (!other->IsBot() || other->GetTeam() != GetTeam()) continue;
            allies++;
            killers += other->_botBehaviour->BotMovementType() == Killer;
        }
        // The half is an integer division. With 6 allied bots it is 3, so 1 or 2 killers make this
        // one a CrazyKiller, while none, or 3 and more, make it a Killer. With fewer than 4 allies
        // the half is at most 1 and the result is Killer.
        return killers > 0 && killers < allies / 2 ? CrazyKiller : Killer;
    };
    bool isPlayer = IsGlobalPlayer();
    S::BotMovementType role;
    switch (Utilities::GetRoundType()) {
    case S::RoundType::CAPTURE_THE_POINT:
    case S::RoundType::MP_GRABPOINTS: role = isPlayer ? Pusher : typeFromDefs; break;
    case S::RoundType::SP_ESCORT: role = Escort; break;
    case S::RoundType::SP_GUARD: role = isPlayer ? Killer : Guard; break;
    case S::RoundType::SP_STEALTH: role = isPlayer ? Killer : StealthByPath; break;
    default: role = isPlayer ? Killer : byTeam();
    }
    _botBehaviour->ChangeBotMovementType(role);
    Log::Info("PlayerController for {} : SetBotMovementType -> {}", Owner().Name(), EnumText(role));
}

void PlayerController::ExitMatch() {
    // Before the battle has started, or without a game mode, this does nothing.
    if (_services->gameMode && _services->gameMode->gameStarted)
        _services->gameMode->ExitMatch(MultiplayerBehaviour::Instance()->LeavingIsALoss(), false);
}
