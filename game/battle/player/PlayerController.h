// A participant of a battle: one root object ("PlayerVK") for each vessel, on every client. It is the local player
// (`GlobalPlayer`), the copy of another client's player, or a bot, which the master client simulates. The vessel itself
// is a child, built anew for each life, so `Ship()` is empty before the first spawn and must not be kept.
//
// The sources are split by subject: PlayerController.cpp (identity), PlayerStartUp, PlayerSpawn, PlayerNetwork,
// PlayerDamage, PlayerKills, PlayerScores, PlayerFiring and PlayerBotWeapons.
#pragma once

#include "battlerules/CustomProperties.h"
#include "engine/core/Layers.h"
#include "engine/templates/Pool.h"
#include "game/battle/player/KillType.h"
#include "game/battle/player/SlotInfo.h"
#include "game/battle/player/StatusType.h"
#include "game/battle/player/Stopwatch.h"
#include "game/net/rooms/NetworkView.h"
#include "game/net/rooms/RegistredPunBehaviour.h"

#include <optional>

class AimingHelper;
class AttackSectorDisplay;
class BotBehaviour;
class BotPlayerScores;
class BrawlStatsHolder;
class CapturePoint;
class ConsumableModuleBuff;
class DefaultAimingSystem;
class FatigueBuff;
class GuidedWeaponAimingSystem;
class HealthBar;
class JX_SpawnSystem;
struct Node;
class PlayerAttackerController;
class PlayerCamera;
class PlayerEquipment;
class PlayerInput;
class PlayerMovement;
class PlayerStatusController;
class PlayerTargetableSearcher;
class PlayerTargetingController;
class PlayerVisibilityController;
class PointForGrab;
class RadialSonarController;
class ShipBase;
class ShipHardpointSystem;
class ShipSubsystemConsumableModule;
class ShipSubsystemBase;
class UICompassBehaviour;
class UIDamageEffect;
class UIPlayerControls;
class UIPlayerShipHud;
class UIPlayerTargetingHud;
class UpdateProvider;
enum class MiniAchivements : int32_t;
namespace engine {
class Body;
class Image;
} // namespace engine
namespace S {
struct BotPresetDef;
struct RuzivevedOtats;
struct WeaponDef;
enum class BotMovementType : int32_t;
} // namespace S

class PlayerController : public RegistredPunBehaviour, public IObserved {
public:
    // ---- all participants
    static inline List<Ref<PlayerController>> PlayerList;                  // in the order of their creation
    static inline Ref<PlayerController> GlobalPlayer;                      // the local player's, from its start on
    static inline Event<const Ref<PlayerController>&> GlobalOnPlayerSpawn; // once its health bar exists
    static inline Event<const Ref<PlayerController>&> GlobalOnPlayerDead;
    static inline Event<const Ref<PlayerController>&> GlobalOnPlayerDestroy;    // a bot without lives leaves
    static inline Event<const Ref<PlayerController>&> GlobalOnLocalDeathReport; // on the client that simulates it
    static inline Event<> _spawnedShipsChanged;
    static Ref<PlayerController> FindPlayerController(int viewId);
    static Ref<PlayerController> FindPlayerControllerByOwnerId(int ownerId); // never a bot
    template <class T> static bool IsNull(const Ref<T>& object) { return !object; }

    Event<> OnPlayerSpawn;
    Event<> OnPlayerDead;

    // ---- who it is
    const Ref<NetworkView>& View() const { return _view; }
    int ViewId() const { return _view->ViewId(); }
    bool IsMine() const { return _view->IsMine(); } // this client simulates it
    // Whose vessel it is, also while the master steers it: that player's properties hold its boat and scores. Of a bot
    // the master; none without a room.
    const rooms::Player* Captain() const;
    bool IsBot() const;
    bool IsMyBot() const { return _isMyBot; } // `CheckIsMyBot` as of this frame
    bool CheckIsMyBot() const;                // simulated here as a bot, also in place of a lost player
    bool IsGlobalPlayer() const;
    bool IsMyPlayer() const;
    bool DisconnectedPlayer() const; // its player is away and the master steers it
    bool OwnerTransfered() const { return _ownerTransfered; }
    bool WaitingForReconnect() const { return _waitingForReconnect; }
    bool IsOwningThisBoat() const;
    int GetTeam() const;                              // -1: not known yet
    std::optional<bool> IsAllyForLocalPlayer() const; // none until the local player has a team
    bool IsAllyForViewId(int viewId) const;
    int OfflineViewID = 0; // of a bot that the tutorial made; set it before the first callback

    // ---- how it is
    int LivesCount() const { return _livesCount; }
    bool IsSpawned() const { return _isSpawned; }
    bool IsDead() const;     // also without a vessel
    bool IsAttacked() const; // hit within the last ten seconds
    bool IsNoticed() const { return true; }
    int GetHealth() const;
    float GetHealthProcent() const; // 0 to 1
    float GetHealPercent() const;   // what a running repair will make of it
    bool IsInvulnerable() const { return _isInvulnerable; }
    void SetInvulnerable(bool invulnerable);
    bool isHighlighted = false; // takes more damage

    // ---- its parts
    const Ref<ShipBase>& Ship() const { return _ship; }
    const Ref<ShipHardpointSystem>& HardpointSystem() const { return _hardpointSystem; }
    const Ref<::HealthBar>& HealthBar() const { return _healthBar; }
    const String& SubmarineId() const { return _submarineId; }
    const S::RuzivevedOtats& CurrentRuzivevedOtats() const;
    const Ref<PlayerMovement>& Movement() const { return _movement; }
    const Ref<PlayerMovement>& GetPlayerMovement() const { return _movement; }
    const Ref<PlayerEquipment>& Equipment() const { return _equipment; }
    const Ref<engine::Body>& Rigidbody() const { return _rigidbody; }
    const Ref<BotBehaviour>& CurrentBotBehaviour() const { return _botBehaviour; }
    const Ref<PlayerTargetableSearcher>& TargetableSearcher() const { return _searcher; }
    const Ref<::PlayerTargetingController>& PlayerTargetingController() const { return _targetingController; }
    const Ref<PlayerVisibilityController>& VisibilityController() const { return _visibilityController; }
    const Ref<PlayerAttackerController>& AttackerController() const { return _attackerController; }
    const Ref<::AimingHelper>& AimingHelper() const { return _aimingHelper; }
    const Ref<::PlayerStatusController>& PlayerStatusController() const { return _statusController; }
    const Ref<ConsumableModuleBuff>& ModuleBuff() const { return _moduleBuff; } // there once a vessel is
    const Ref<RadialSonarController>& RadialSonar() const { return _radialSonar; }
    const Ref<GuidedWeaponAimingSystem>& GetAimingSystem() const { return _guidedWeaponAimingSystem; }
    Ref<JX_SpawnSystem> SpawnSystem() const;
    Ref<UpdateProvider> UpdateProviderLink() const;
    Ref<engine::Object> GetUiBehaviourObj() const;
    // Only the local player has these; the last two from its first spawn on.
    const Ref<UIPlayerShipHud>& GetHud() const { return _shipHud; }
    Ref<UIPlayerTargetingHud> GetTargetingHud() const;
    const Ref<FatigueBuff>& fatigueReward() const { return _fatigueReward; }
    const Ref<::BrawlStatsHolder>& BrawlStatsHolder() const { return _brawlStatsHolder; }

    // ---- into the battle and out of it
    void FinishInitialization(int team, int spawnPoint); // begins the first spawn
    void SyncEquipment();
    void SetPlayerShip(const String& submarineId, int shipId, const Map<String, int>& moduleItems);
    void SetStats(const S::RuzivevedOtats& stats);
    void SetStartHealth(int healthValue);
    void SetCustomization(const String& colorId, const String& decalId);
    const String& ColorId() const { return _colorId; }
    const String& DecalId() const { return _decalId; }
    bool CustomizationLoaded() const { return _customizationLoaded; }
    void OpenObserver(float timer); // the next vessel spawns after so many seconds
    void ForceRespawn();
    bool IsReadyToSpawn() const;
    const Ref<engine::Transform>& GetSpawnPoint() const { return _spawnPoint; } // of the present vessel, or none
    void SpectatePreviousShip();
    void SpectateNextShip();
    void ExitMatch();

    // ---- as a bot
    const Ref<S::BotPresetDef>& BotPreset() const { return _botPresetDef; }
    void SetBotPreset(const Ref<S::BotPresetDef>& preset);
    void SetBotMovementType(S::BotMovementType typeFromDefs);
    void BotTurretExternalShoot(); // offline: the turrets fire straight ahead

    // ---- over a lost connection
    void LooseViewOwnership();
    void RevokeViewOwnership(bool regainControl);
    void SetLocalPlayerState(); // tells the room who has this vessel, and its lives
    void SyncLocalPlayerState();
    static void SyncPlayerStates();
    VelkarisPlugin::DataTypes::PlayerState GetPlayerState(int viewId);
    void WriteState(rooms::StreamWriter& state) override;
    void ReadState(rooms::StreamReader& state) override;

    // ---- firing. A subsystem's id is that of its hardpoint. It fires in the frame after the call, then its copies.
    void OnUseTurret(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized, bool isBurstShot);
    void UseSubsystemById(int16_t subsystemId);
    void DetachModuleById(int16_t subsystemId); // the tubes go back to their own torpedoes
    void OnTurretUsed();                        // a weapon reports each shot
    void BeginAiming(int16_t subsystemId);
    void StopAiming(bool isBurstShot); // fires
    bool IsAiming() const { return _isAiming; }
    bool IsAimMode() const { return _aimMode; }
    Vec3 GetTargetPoint() const;
    void SetAimingSpeedScale(float scale);
    void NotifyWeaponChanged(const Ref<ShipSubsystemBase>& subsystem);
    void NotifyTargetChanged();
    void OnTriggerAiming(bool isAiming); // aim mode
    bool AuxWeaponEnabled() const { return _auxWeaponsEnabled; }
    void SetAuxWeaponState(bool enabled); // only until the battle tutorial is done
    void SetHighlighted(float damageMult, int time);
    float GetInterceptDelta() const { return _interceptDelta; }
    bool IsTargetVisible(const Ref<ShipBase>& target) const;               // casts a line now
    bool CheckPlayerVisibility(const Ref<PlayerController>& player) const; // as of the last half second or so

    // ---- hits and kills
    // The shooter's copy of this hull was hit: tells everybody. `enemyViewId` is negative when nobody shot.
    void OnHit(float damageAmount, int16_t weaponId, int16_t projectileId, Vec3 damagePoint, int originViewId,
               int enemyViewId, bool damageFromMainWeapon, bool isCritical, bool isAOE);
    void OnEnemyHited(float dmgValue); // on the shooter
    void DamageLocallyEffect(int16_t weaponId, int16_t projectileId, int enemyViewId, bool isReconnect);
    void AddBattleLog(int actorViewId, int victimViewId, int weaponId);
    void AddVisibilityChangeMessage(const Ref<PlayerController>& attacker, const Ref<PlayerController>& target,
                                    int reason, int weapon);
    void PlayGrabEffect(int point);

    // ---- the score sheet, which every client can read. Where `player` is none, the local one is meant.
    int GetFrags() const;
    int GetDeaths() const;
    int GetAssists() const;
    float GetTotalDamageDealt() const;
    float GetTotalDamageTaken() const;
    float GetTimeCapturePoint() const;
    float GetAccuracy() const; // hits by shots
    int GetRank() const;
    int GetSubmarineLevel(const rooms::Player* player = nullptr) const;
    const String& GetNickName() const;
    String GetShipName() const;
    const String& GetShipID() const;
    template <class T> T GetCustomProperty(CustomProperties property, const rooms::Player* player, T defaultVal) const {
        return _rooms->IsOffline() ? T{} : FindScore(property, player).Or(defaultVal);
    }
    void AddHashtableScore(CustomProperties property, int value, const rooms::Player* player = nullptr);
    void AddHashtableScore(CustomProperties property, float value, const rooms::Player* player = nullptr);
    void SetHashtableValue(CustomProperties property, int value, const rooms::Player* player = nullptr);
    void SetHashtableScore(CustomProperties propery, const rooms::Value& value); // of the local player
    static bool SlotsInitialized(const rooms::Player& player);
    bool IsCustomPropertiesInited() const;
    SlotInfo GetCurrentSlotInfo() const;

    const Ref<CapturePoint>& CurrentCapturePoint() const { return _currentCapturePoint; }
    const Ref<PointForGrab>& CurrentGrabPoint() const { return _currentGrabPoint; }
    void SetCurrentControlPoint(const Ref<CapturePoint>& capturePoint); // none: it left
    void SetCurrentGrabPoint(const Ref<PointForGrab>& grabPoint);

    // ---- the local player's quests: counted here, and handed over when the battle is left
    void IncrementQuestPool(const String& questId, int increment);
    void IncrementCpQuest();
    void IncrementStatusQuest(StatusType statusType, bool apply); // inflicted, or cured
    void CreditStatus(StatusType inflicted); // to whoever plays this one; the victim's client alone knows
    void SendQuestPoolToSL();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnCollisionEnter(const engine::Collision& collision) override;
    void OnDisconnected() override;
    void OnActivityChanged(rooms::Player& player) override;
    void OnMasterChanged(rooms::Player& master) override;
    void OnOwnerChanged(rooms::View& view, int now, int before) override;

private:
    class BotWeapons; // when a bot fires and uses its modules
    struct Services;
    using Arguments = List<rooms::Value>;

    // ---- identity
    rooms::Room* Room() const { return _rooms->LastRoom(); }
    bool IsMaster() const;
    bool KeepsBotScores() const { return IsBot() && !DisconnectedPlayer(); }
    bool IsTutorialVessel() const;
    bool HasSonar() const;
    bool IsOffline() const { return _rooms->IsOffline(); }

    // ---- start-up
    engine::Routine StartCr();
    engine::Routine Initialize();
    void BecomeGlobalPlayer();
    void NameObject();
    bool ResumeAfterReconnect();
    void ReportToPlugin();
    void SetUpHud();
    void CreateModuleBuff(const Map<String, int>& moduleItems);

    // ---- spawning
    void SetHp(int hpValue);
    void SetStartHp(int hpValue);
    void SpawnPlayer();
    void SetShouldBotShipBeSpawned(bool value);
    void ShouldBotShipBeSpawned(bool value); // on every copy
    S::RuzivevedOtats StatsOfVessel() const;
    void SetUpAiming();
    void ApplyHp(int hpValue);
    engine::Routine OnceBuilt(void (PlayerController::*set)(int), int hpValue);
    engine::Routine OnShipInstantiated();
    engine::Routine SpawnPlayerCr();
    void PlaceAtSpawnPoint();
    void EnterPlayAsGlobalPlayer();
    engine::Routine AnnounceSpawn();
    void OnPlayerSpawned();
    void StartPendingSpawn(engine::Routine wait);
    engine::Routine Respawn(float delay);
    engine::Routine WaitAndSpawnNextBotShip(float time);
    void SpawnBotShip();

    // ---- ownership
    void SyncBoat();
    void SpawnShipAfterDisconnect(Vec3 position, Quat rotation);
    engine::Routine SpawnShipAfterDisconnectCr(Vec3 position, Quat rotation);
    void TransferView(int actor);
    void TakeOver();
    bool HasSunkHereAlone(int streamedHealth);
    void CatchUp(int streamedHealth);
    void AdoptPublishedLives();

    // ---- damage and death
    void DealDamage(float damageAmount, int targetViewId, int sourceViewId);
    void Hit(float damageAmount, int16_t weaponId, int16_t projectileId, Vec3 damagePoint, int targetViewId,
             int enemyViewId, bool isCritical, bool isAOE);
    engine::Routine Hit_cr(float damageAmount, int16_t weaponId, int16_t projectileId, Vec3 damagePoint,
                           int enemyViewId, bool isCritical, bool isAOE);
    void RunDeathSequence(int16_t weaponId, int16_t projectileId, int enemyViewId, bool isReconnect);
    void OnDeath();
    engine::Routine OnDeathCr();
    void ShowKiller(const Ref<PlayerController>& attacker, int16_t projectileId);
    void RaiseDeathEvent();
    void ReportDeathToPlugin();
    void RegisterSplash(Vec3 position, float Intensity);

    // ---- kills
    void OnEvent(uint8_t eventcode, const rooms::Value& content, int senderid);
    engine::Routine OnEventCr(uint8_t eventcode, rooms::PropertyTable content, bool wasMine);
    void RaiseEvent(uint8_t code, int& counter, const rooms::PropertyTable& content);
    void CountStatistic(const char* counter) const;
    void ProcessKill(int senderViewId, SlotInfo slotInfo);
    void MarkKillProcessed(int shipId);
    void DispatchKillRewards(int16_t weaponId, int enemyViewID, int16_t projectileId);
    void SendKillEvent(const Arguments& killedArgs, KillType killType, int killerViewId, int16_t weaponId,
                       int16_t projectileId);
    void AddKill(const Arguments& args, KillType killType, int16_t weaponId, int victimViewId, int16_t projectileId);
    void AddKillReward(const String& victimName, int victimShipClass, KillType killType);
    void OnKillEvent(const String& victimName, int rewardSoftValue, int rewardExpiriencesValue, int ctpRewardValue,
                     KillType killType);
    void ShowKillMessage(const Arguments& ids, const String& unused);
    void ShowVisibilityChangeMessage(const Arguments& ids, const String& unused);

    // ---- scores and quests
    rooms::Value FindScore(CustomProperties property, const rooms::Player* player) const; // null: none
    template <class T, class Combine>
    void ModifyHashtableScore(CustomProperties property, T value, Combine modFunc, const rooms::Player* player);
    void LoadHashtables();
    float ScoreOf(CustomProperties property) const;
    void IncrementBoatQuests(const String& prefix, const String& shipId);
    void IncrementKillQuest(const Ref<S::WeaponDef>& weaponDef, const Ref<PlayerController>& victimPlayer);
    void CountStatus(int inflicted);
    void IncrementMiniAchievementQuest(MiniAchivements achievementId);

    // ---- each frame, and firing
    void UpdateGlobalPlayer();
    void UpdateVisibility();
    void UpdateClosestNode();
    void UpdateCameraBasedComponents();
    void UpdateFireAngleDisplay();
    void UpdateAiSubsystems();
    void RepeatFire(const Ref<ShipSubsystemBase>& subsystem);
    engine::Routine FireCr(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized);
    void UseAt(ShipSubsystemBase& subsystem, Vec3 targetPoint, float aimTimeNormalized);
    void LoadShot(int loaded); // the module whose torpedo it fires next, or -1
    Ref<ShipSubsystemConsumableModule> ModuleAt(int subsystemId) const;
    void OpenFire(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized);
    engine::Routine OpenFireCr(int16_t subsystemId, Vec3 targetPoint, float aimTimeNormalized,
                               std::optional<int> loaded);
    struct Load {
        List<int32_t> charges; // by hardpoint
        int loaded;            // a hardpoint, or -1
    };
    Load CurrentLoad() const;
    engine::Routine TakeLoad(List<int32_t> charges, int loaded);
    void TellLoad() const;
    void SetLoad(const List<int32_t>& charges, int loaded); // by hardpoint; which of them the tubes fire, or -1
    void DetachModule(int16_t subsystemId);
    engine::Routine DetachModuleCr(int16_t subsystemId);
    void UseSubsystem(int16_t subsystemId);
    engine::Routine UseSubsystemCr(int16_t subsystemId);
    Ref<ShipSubsystemBase> RequireSubsystem(int16_t subsystemId) const;

    // Set in the template.
    Ref<::PlayerTargetingController> _targetingController;
    Ref<DefaultAimingSystem> _aimingSystem;
    Ref<GuidedWeaponAimingSystem> _guidedWeaponAimingSystem;
    Ref<RadialSonarController> _radialSonar;
    Ref<AttackSectorDisplay> _attackSectorDisplay;
    Ref<UICompassBehaviour> _compass;
    Ref<engine::Object> MinimapMarker;
    Ref<engine::Image> _minimapMarkerBoatTypeSprite;
    String InvulVFX = ""; // in the pool "Particles"
    engine::LayerSet blockVisionLayers;

    Ref<Services> _services;
    Ref<NetworkView> _view;
    Ref<PlayerInput> _input;
    Ref<PlayerMovement> _movement;
    Ref<PlayerEquipment> _equipment;
    Ref<PlayerCamera> _camera;
    Ref<PlayerTargetableSearcher> _searcher;
    Ref<BotBehaviour> _botBehaviour;
    Ref<engine::Body> _rigidbody;
    Ref<PlayerVisibilityController> _visibilityController;
    Ref<PlayerAttackerController> _attackerController;
    Ref<::AimingHelper> _aimingHelper;
    Ref<::PlayerStatusController> _statusController;
    Ref<ConsumableModuleBuff> _moduleBuff;
    Ref<FatigueBuff> _fatigueReward;
    Ref<::BrawlStatsHolder> _brawlStatsHolder;
    Ref<UIPlayerControls> _inputs;
    Ref<UIPlayerShipHud> _shipHud;
    Ref<UIDamageEffect> _damageHud;

    // Asked many times a frame, and final once known.
    mutable std::optional<bool> _isBot;
    mutable int _cachedTeam = -1, _cachedRank = -1, _cachedSubmarineLevel = -1;
    mutable String _cachedShipName = "", _cachedSubmarineId = "";
    mutable std::optional<rooms::Player> _captain; // still readable after that player has left
    bool _isMyBot = false;

    int _owner = 0; // actor
    VelkarisPlugin::DataTypes::PlayerState _playerStateCached;
    bool _ownerTransfered = false, _waitingForReconnect = false;
    float _doubtfulSince = 0;         // this copy has sunk, and its owner's vessel seems to sail on
    bool _mayHaveMissedCalls = false; // this client was away, and the next stream update tells how the vessel is
    bool startCrCalled = false, isFirstFinishInitialization = false, destroyed = false;

    int _livesCount = 0;
    int initialSpawnPoint = -1;
    Ref<engine::Transform> _spawnPoint;
    bool _isSpawned = false, _shouldBotShipBeSpawned = false;
    engine::Running _pendingSpawn;

    Ref<ShipBase> _ship;
    Ref<ShipHardpointSystem> _hardpointSystem;
    Ref<::HealthBar> _healthBar;
    String _submarineId = "", _colorId = "", _decalId = "";
    bool _customizationLoaded = false;
    int _announcedHp = 0; // by the owner, who alone knows the upgrades; it comes before the vessel is built here
    bool _isInvulnerable = false;
    engine::Pooled _invulVFX;

    bool _isDeathTriggered = false;
    bool _isAnnounced = true; // the present vessel, to all that listen
    int _killerViewId = 0;
    int16_t weaponIdCached = 0, projectileIdCached = 0; // of the last hit on the living vessel
    int enemyViewIdCached = 0;
    float angularDragSaved = 0;
    std::optional<float> _lastAttackTime;
    float _highligtDamageMultiplier = 1;
    engine::Running _highlightTimer;
    Map<int, List<SlotInfo>> unprocessedKills; // by victim; kept by the global player, in case it becomes the master

    Ref<CapturePoint> _currentCapturePoint;
    Ref<PointForGrab> _currentGrabPoint;
    Stopwatch _pointStopwatch, _pointForGrabStopwatch;
    Map<String, int> _incrementedQuestsPool;

    std::vector<Ref<PlayerController>> _visibilityofTargets; // those in sight
    float _lastVisibilityUpdateTime = 0, _lastUdpateNodesAccessibilityTime = 0;
    Node* closestNode = nullptr;
    bool switchUpdate = false; // bot weapons and sight take turns
    bool lastAutopilotState = false;
    Vec3 _lastRealPosition;
    float _interceptDelta = 0;
    bool _aimMode = false, _isAiming = false, _auxWeaponsEnabled = true;
    float _aimActiveTime = 0;
    int _lastSendSeconds = 0;
    int16_t _aimingSubsystemId = 0;
    std::optional<int> _nextLoad; // what the owner fires next
    Vec3 BotLastFirePoint;
    Ref<S::BotPresetDef> _botPresetDef;
    Ref<BotWeapons> _botWeapons;
};
