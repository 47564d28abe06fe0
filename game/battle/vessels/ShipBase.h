// A vessel: the component at the root of each boat in the world. In a battle it belongs to a participant and holds the
// boat's row and stats, its weapons' targets and firing sector, and shows its death. In the hangar it is a display boat
// that wears the player's emblem, paint and decal, and puts them on anew whenever they change.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/render/MeshRenderer.h"
#include "engine/templates/Pool.h"
#include "game/battle/vessels/CameraSettings.h"
#include "game/battle/vessels/FireableBase.h"
#include "sharedlogic/modules/ConsumableModule.h"
#include "sharedlogic/tables/BattleTables.h"

class CustomizationModule;
class HealthBar;
class PlayerController;
class PseudoDefinitions;
class ShipAnimation;
class ShipEngine;
class ShipHardpointSystem;
class ShipSubsystemBase;
class ShipTurret;
class ShipVisibility;
class ShipVisualController;
class TexturesDatabase;
class Weapon;

ENUM_HERE(VesselSizeClass, None = -1, Fighter = 0, Corvete = 1, Frigate = 2, Capital = 3, Support = 4, SuperCapital = 5,
          Platforms = 6, Building = 7)
ENUM_HERE(ShipBattleMovementType, FIGHTER, CAPITAL, CORVETE, FRIGATE)

class ShipBase : public engine::Behaviour {
public:
    using ShipSizeClass = VesselSizeClass;
    using ShipDisplaySizeClass = S::ShipDisplaySizeClass;
    static constexpr float TargetSearchingDelay = 2;

    Event<const RuzivevedOtats&> OnStatsSet; // before the two top speeds change

    // ---- Set in the template, or by `VesselRig`
    ShipSizeClass ShipClass = ShipSizeClass::Frigate;
    ShipBattleMovementType ShipBattleMovement = ShipBattleMovementType::FRIGATE;
    Ref<engine::Transform> VisualMesh; // the visible model
    Ref<engine::MeshRenderer> ShipHull;
    Ref<engine::MeshRenderer> EmblemMesh;   // the surface with the emblem, or none
    Ref<engine::Collider> optimizeCollider; // for distances and the frame on the screen
    Ref<::ShipAnimation> ShipAnimation;     // or none
    Ref<::ShipEngine> ShipEngine;
    Ref<::ShipVisibility> ShipVisibility;
    Ref<engine::Object> Chunk; // a template of debris, or none
    String DeathSfx = "";      // in the pool of particles
    Map<CamPresetId, CameraSettings> CameraSettingsPresets;
    float ShipDreifSensivity = 0.4f; // degrees by which the model sways
    float MovementXBodyRotationAngleMax = 30, MovementXBodyRotationSmooth = 0.65f;
    bool CheckAllDamages = false;         // sounds the alarm for a failing hull
    float ChackAllDamagesSystemTime = 10; // seconds between two alarms

    // ---- Written by others
    String ShipID = "";                                // of its row in the tables; by the constructor of vessels
    float MovementXRotate = 0, MovementXRotateRef = 0; // the model's pitch and its speed; by the movement
    std::vector<Ref<ShipTurret>> ShipTurrets;          // all weapons, the torpedo tubes too
    std::vector<Ref<ShipSubsystemBase>> ShipSubsystems;
    bool IsOnline = true; // hands its target to the turrets

    // ---- Only for reading
    Ref<PlayerController> playerController; // none in the hangar
    Ref<S::ShipDef> ShipDef;
    Ref<Weapon> MainWeapon;
    Ref<ShipBase> Target;
    float MaxHorizontalSpeed = 0, MaxVerticalSpeed = 0;
    bool IsDeath = false; // its death was shown; `IsDead` is the hull's word

    // ---- Identity and stats
    const String& DisplayName(); // in the player's language
    String ScreenName() const { return ShipDef ? ShipDef->Prefab : String(""); }
    int TeamId() const;
    ShipDisplaySizeClass ShipDisplayClass() const { return _shipDisplayClass; }
    const RuzivevedOtats& Stats() const { return _stats; }
    void SetStats(const RuzivevedOtats& stats);
    const Ref<FireableBase>& Fireable() const;
    bool IsDead() const { return Fireable()->IsDead(); }
    std::vector<String> GetDefaultEquimpent();
    float MaxSpeed() const { return Vec2(MaxHorizontalSpeed, MaxVerticalSpeed).Length(); }
    float GetSpeed() const;
    float GetInterceptSpeed() const;
    float GetRotationSpeedMax() const { return _movementOrientEnginePowerMax; }
    void Movement_SetShipPosition(Vec3 position);
    float CalculateSizeReach();
    float CalculateSizeReachByDisplayClass();

    // ---- Life, driven by the participant
    void SetPlayerController(const Ref<PlayerController>& player);
    void Initialize();
    void Respawn();
    void Death(); // once a life
    void Damage_OnDeath() { Death(); }
    void Damage_OnDamage(float dmg);
    void ReloadAllSubsystems();

    // ---- Weapons and targets
    void SetMainWeapon(const Ref<ShipSubsystemBase>& turret);
    void SetTarget(const Ref<ShipBase>& target);
    void SetTurretsTargets(const Ref<ShipBase>& target);
    void SearchTargetsRepeating();
    void UpdateOnEnable() { SearchTargetsRepeating(); }
    bool IsBattleMode() const { return _isBattleMode; }
    void SetIsBattleMode(bool on);
    bool TargetInFireRange(const Ref<ShipBase>& target, float weaponFireRange) const;
    bool TargetInMinimumFireRange(const Ref<ShipBase>& target);
    float MinimumWeaponRange(); // infinite without weapons
    float MainWeaponRange() const;
    float MinDistanceToShip(Vec3 worldPoint) const;
    std::span<engine::Transform* const> GetPrimaryFirePoints() const;
    std::span<engine::Transform* const> GetSecondaryFirePoints() const;
    float GetFiringSectorAngle() const;
    float GetFiringSectorRotation() const;
    bool IsValidFiringDirection(Vec3 direction) const { return IsValidFiringDirection(MainWeapon, direction); }
    bool IsValidFiringDirection(const Ref<Weapon>& weapon, Vec3 direction) const;
    float GetSignedAimingAngle(Vec3 direction) const; // from the bow, positive to starboard
    void SetTurretsVisible(bool visible);
    void RemoveAllTurrets();
    void RemoveTurretAt(int index);

    // ---- Colliders
    const std::vector<Ref<engine::Collider>>& ShipColliders();
    void SetShipColliders(bool enabled);
    bool ColliderIsDeckhouse(const Ref<engine::Collider>& collider) const;
    Rect CalculateScreenRect() const; // pixels from the upper left

    // ---- Health bar
    void SetStatusBarVisible(bool show, float showBarTime);
    void SetForceHealthBar(bool force);
    void RemoveStatusBar();

    // ---- Looks
    void SetVisible(bool visible); // to some camera
    void SetVisualsVisible(bool visible);
    void SetShipBodyVisible(bool visible);
    void SetCastReciveShadowsState(bool shadows);
    void SetFollowed(bool followed); // by the camera, before which all other boats thin out
    void SwitchOffCamMesh();
    void SetShipEmblem(const String& id); // empty text for none
    void SetEmblemVisible(bool visible);  // never without a picture
    void UpdateShipEmblem();              // the one that the active boat carries
    void RestoreEmblem();                 // the same, but only in the hangar
    void SetColor(const String& colorId);
    void SetDecal(const String& decalId);

    // ---- Cues for the crew's voices, which the game does not have
    void OnTargetLocked() {}
    void OnSubsystemUsed(const String& /*usingVox*/) {}
    void InitalizeSpeechSystem() {}

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnFrame() override;

private:
    friend class VesselRig;

    void InstantiateStatusBar();
    void TryToCombineWeapons();
    engine::Routine PutOutFires();
    engine::Routine UpdateStatusBarColor();
    engine::Routine WaitForCustomizationLoaded();
    engine::Routine DressOwnBoat();
    void ShowWreck();
    void Drift();
    void NoticeWatchers();
    void DriveVisuals();
    void OnGlobalPlayerTorpedoTargetChanged(const Ref<ShipBase>& target);
    void OnModuleEquiped(const String& id, ModuleSlotType slot);
    void OnModuleGone(const String& id, ModuleSlotType slot);
    void FollowCustomization();
    void Dress();

    // Set in the template.
    std::vector<Ref<engine::Collider>> _deckhouseColliders;
    Ref<engine::MeshRenderer> _torpedoCamMesh, _torpedoCamMesh_tail; // what a torpedo's camera sees; or none
    Ref<ShipVisualController> _visualController;
    Ref<engine::Transform> _primaryWeaponFirePointsRoot, _secondaryWeaponFirePointsRoot;

    Service<PseudoDefinitions> _defs;
    Service<ConsumableModule> _consumableModule;
    Service<CustomizationModule> _customizationModule;
    Service<TexturesDatabase> _texturesDatabase;
    String _cachedDisplayName = "";
    RuzivevedOtats _stats;
    mutable Ref<FireableBase> _fireable;
    std::vector<Ref<engine::Collider>> _shipColliders;
    Ref<ShipHardpointSystem> _hardpointSystem;
    Ref<HealthBar> _shipHealthBar;
    engine::Pooled _deathSfxReference;
    engine::Running _targetSearch;
    ShipDisplaySizeClass _shipDisplayClass = ShipDisplaySizeClass::Frigate;
    float _minimumWeaponRange = 0; // 0: not known yet
    float _sizeReachMultiplier = 1;
    float _movementOrientEnginePowerMax = 0;
    float _lastDamageCheck = 0;
    bool _isBattleMode = false;
    bool _isFollowed = false;
    bool _IsVisible = false; // to a camera or a participant
};
