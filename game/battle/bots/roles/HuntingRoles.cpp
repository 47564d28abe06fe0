/*
 * Turns the choice of a vessel into a point to move to and a target for the driver. Each
 * GetMovementTarget picks a vessel by sight, knowledge or mission and hands it to Attack or
 * Accompany, which set the driver's target and the behaviour's priority and return a position. A
 * zero vector stands for no vessel.
 */
#include "game/battle/bots/roles/HuntingRoles.h"

#include "game/battle/bots/BotBehaviour.h"
#include "game/battle/modes/missions/WaveBasedGameMode.h"
#include "game/battle/player/PlayerController.h"
#include "game/battle/vessels/ShipBase.h"

DATA(BotMovementBehaviourKiller, BASE(BotMovementBehaviour))
DATA(BotMovementBehaviourCrazyKiller, BASE(BotMovementBehaviour))
DATA(BotMovementBehaviourEscort, BASE(BotMovementBehaviour))
DATA(BotMovementBehaviourGuard, BASE(BotMovementBehaviour))

Ref<ShipBase> BotMovementBehaviourHunter::AnyEnemy(PlayerController& player) {
    if (Ref<ShipBase> seen = SeenTarget(player)) return seen;
    if (Ref<ShipBase> known = KnownTarget(player)) return known;
    return FirstLivingEnemy(player);
}

Ref<ShipBase> BotMovementBehaviourHunter::SpecialShip() {
    auto special = PlayerController::FindPlayerController(WaveBasedGameMode::GetSpecialShipPhotonViewId());
    return special ? special->Ship() : Ref<ShipBase>();
}

Vec3 BotMovementBehaviourHunter::Attack(BotBehaviour& driver, const Ref<ShipBase>& vessel) {
    // An empty vessel is stored too, so that no earlier target lingers.
    driver.Target = vessel;
    _behaviourPrioritet = vessel ? BehaviourPrioritet::Attack : BehaviourPrioritet::Movement;
    return vessel ? vessel->Place().Position() : Vec3();
}

Vec3 BotMovementBehaviourHunter::Accompany(BotBehaviour& driver, const Ref<ShipBase>& vessel, float below) {
    driver.Target = vessel;
    _behaviourPrioritet = BehaviourPrioritet::Movement;
    // The drop is taken off only for a real vessel: a zero vector lowered by 200 would no longer
    // read as none.
    return vessel ? GetSteadyPositionAround(vessel->Place().Position()) - Vec3(0, below, 0) : Vec3();
}

Vec3 BotMovementBehaviourKiller::GetMovementTarget(BotBehaviour& driver) {
    return OrWander(Attack(driver, AnyEnemy(driver.Player())), driver);
}

Vec3 BotMovementBehaviourCrazyKiller::GetMovementTarget(BotBehaviour& driver) {
    Vec3 enemy = Attack(driver, AnyEnemy(driver.Player()));
    // Attack has to run first, as it has just set or cleared the target that tells here whether
    // the enemy's position is real.
    return GetSteadyPositionAround(driver.Target ? enemy : driver.Place().Position());
}

Vec3 BotMovementBehaviourEscort::GetMovementTarget(BotBehaviour& driver) {
    Ref<ShipBase> enemy = AnyEnemy(driver.Player());
    return OrWander(enemy ? Attack(driver, enemy) : Accompany(driver, SpecialShip(), 200), driver);
}

Vec3 BotMovementBehaviourGuard::GetMovementTarget(BotBehaviour& driver) {
    // Only sight makes it attack. An enemy that AnyEnemy supplies below is approached with
    // Movement priority instead.
    if (Ref<ShipBase> seen = SeenTarget(driver.Player())) return OrWander(Attack(driver, seen), driver);
    Ref<ShipBase> special = SpecialShip();
    return OrWander(Accompany(driver, special ? special : AnyEnemy(driver.Player()), 100), driver);
}
