/*
 * Starts a team battle, waits until everybody is there, and then silences it: the bots are sorted
 * into mates and enemies and stripped of what makes them act, and the player is set opposite the
 * first enemy. After that, damage comes about through Volley, which fires a real weapon and
 * collects the hits, or through Hit, which hurts the hull directly. Time passes only while these
 * methods or the test run the game.
 */
#include "tests/game/battle/StillBattle.h"

#include "engine/physics/Body.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/player/PlayerEquipment.h"
#include "game/battle/player/PlayerStatusController.h"
#include "game/battle/subsystems/ShipTurret.h"
#include "game/battle/targeting/GuidedWeaponAimingSystem.h"
#include "game/battle/targeting/PlayerTargetableSearcher.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/ShipHardpointSystem.h"
#include "game/battle/weapons/Weapon.h"

StillBattle::StillBattle(QuickBattle battle, const std::function<void()>& inHangar) {
    if (inHangar) inHangar();
    QuickBattle::Start(battle);
    // All eight must be invulnerable at the same moment. After 90 seconds without that, the
    // constructor throws.
    auto allAreThere = [] {
        const auto& all = PlayerController::PlayerList;
        return all.Count() == 8 && std::ranges::all_of(all, [](const auto& one) { return one->IsInvulnerable(); });
    };
    if (!game.Until(allAreThere, 90)) throw Error("the battle did not begin");
    me = PlayerController::GlobalPlayer;
    // A static switch that outlives this battle, which is why the destructor turns it on again.
    GuidedWeaponAimingSystem::AuxAutoFireEnabled = false;
    me->PlayerStatusController()->ClearAllStatuses();
    for (const Ref<PlayerController>& one : PlayerController::PlayerList) {
        if (one == me) continue;
        (one->GetTeam() == me->GetTeam() ? mates : enemies).push_back(one);
        Calm(one);
    }
    // Has to be chosen before Face, which moves `enemy`.
    enemy = enemies.front();
    Face();
}

StillBattle::~StillBattle() { GuidedWeaponAimingSystem::AuxAutoFireEnabled = true; }

void StillBattle::Calm(const Ref<PlayerController>& bot) {
    bot->StopRoutines(); // it may have just decided to use a module
    Ref<PlayerInput> input = bot->Find<PlayerInput>();
    input->SetEnabled(false);
    input->OnBotChangeMovementStrafe(0);
    input->OnBotChangeMovementUp(0);
    bot->Movement()->ResetMovement();
    bot->TargetableSearcher()->SetEnabled(false);
    bot->TargetableSearcher()->BotVisibleTarget = nullptr;
    bot->TargetableSearcher()->CurrentTarget = nullptr; // or its tubes stay locked on whom it saw last
    bot->PlayerStatusController()->ClearAllStatuses();
    // Slots 0 and 1, tubes and turret, stay so that Volley can also fire from a bot; those from 2
    // on are emptied.
    for (const Ref<ShipHardpoint>& mount : bot->HardpointSystem()->Hardpoints())
        if (mount->GetSubsystemId() > Turret) mount->ClearSubsystem();
}

// The player stands at z = 0 with yaw 0 and the enemy at z = `distance` with yaw 180. Speeds are
// cleared after the teleport, so neither drifts off. The other bots stay where they are.
void StillBattle::Face(float distance) {
    auto put = [](PlayerController& player, float z, float yaw) {
        player.Movement()->ResetMovement();
        player.Rigidbody()->Teleport({5000, -120, z}, Quat::Euler({0, yaw, 0}));
        player.Rigidbody()->SetVelocity({});
        player.Rigidbody()->SetAngularVelocity({});
        player.PlayerStatusController()->ClearAllStatuses();
        player.Ship()->Fireable()->ResetHealth();
    };
    put(*me, 0, 0);
    put(*enemy, distance, 180);
    CameraTargetingControl::Instance->Reset(0);
    Run(0.5f);
}

Ref<ShipSubsystemBase> StillBattle::Subsystem(const Ref<PlayerController>& player, int slot) {
    return player->HardpointSystem()->GetHardpointById(slot)->GetCurrentSubsystem();
}

// Frames pass between fitting and using, so that the module is in place, and again before the
// caller looks at its effect.
void StillBattle::Use(const String& moduleId, int16_t slot) {
    me->Equipment()->SetItemToSlot(moduleId, 1, slot);
    game.App().Frames(2);
    me->UseSubsystemById(slot);
    game.App().Frames(2);
}

// The slot must hold a ShipTurret. An empty result means that no projectile hurt the target in
// time.
std::vector<ProjectileDamage> StillBattle::Volley(const Ref<PlayerController>& shooter,
                                                  const Ref<PlayerController>& target, int16_t slot) {
    Ref<Weapon> weapon = Subsystem(shooter, slot).As<ShipTurret>()->WeaponRef;
    if (!game.Until([&] { return weapon->HasAmmo(); }, 30)) throw Error("it does not reload");
    std::vector<ProjectileDamage> hits;
    // The event is shared by all ships, hence the filter. The type is checked before the cast, and
    // the listener must be removed because it writes to a local list.
    int listener = FireableBase::ShipDamage.Subscribe([&](Ref<PlayerController> hit, const DamageBase& damage) {
        if (hit == target && damage.TypeOfDamage == DamageType::Projectile)
            hits.push_back(static_cast<const ProjectileDamage&>(damage));
    });
    shooter->OnUseTurret(slot, target->Place().Position(), 1, false);
    // Time for a flight at 70 units a second and 2 seconds more: about 4.9 seconds at a distance
    // of 200.
    Run(2 + Distance(shooter->Place().Position(), target->Place().Position()) / 70);
    FireableBase::ShipDamage.Unsubscribe(listener);
    return hits;
}

void StillBattle::Hit(const Ref<PlayerController>& shooter, const Ref<PlayerController>& target, float share) {
    FireableBase& hull = *target->Ship()->Fireable();
    // A share of the maximum, not of what is left, rounded up: half of 1001 is 501.
    float amount = std::ceil(share * static_cast<float>(hull.HealthMax));
    hull.Damage({amount, 0, 0, shooter, 0, 1, shooter->ViewId(), target->Place().Position()}, false, true);
    game.App().Frames(2);
}
