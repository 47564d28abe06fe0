// A real team battle in which nobody does anything unless a test says so: the bots neither steer nor fire, and the
// player faces one of them in open water, far from the level's rocks.
//
//     StillBattle battle;
//     std::vector<ProjectileDamage> hits = battle.Volley(battle.me, battle.enemy);
#pragma once

#include "game/battle/player/PlayerController.h"
#include "game/battle/subsystems/ShipSubsystemBase.h"
#include "game/battle/weapons/DamageBase.h"
#include "game/start/SteppedGame.h"
#include "game/ui/play/QuickBattle.h"

class StillBattle {
public:
    static constexpr int16_t Tubes = 0, Turret = 1, SpareSlot = 9;

    // `inHangar` runs before the battle starts.
    explicit StillBattle(QuickBattle battle = {}, const std::function<void()>& inHangar = {});
    ~StillBattle();

    void Run(float seconds) { game.App().Run(seconds); }
    void Calm(const Ref<PlayerController>& bot); // again after it respawned
    void Face(float distance = 200);             // both at rest, whole, and bow to bow
    static Ref<ShipSubsystemBase> Subsystem(const Ref<PlayerController>& player, int slot);
    void Use(const String& moduleId, int16_t slot = SpareSlot); // puts one on the player's boat, and uses it
    // Waits for the reload, fires with a lock, and gives what the target took.
    std::vector<ProjectileDamage> Volley(const Ref<PlayerController>& shooter, const Ref<PlayerController>& target,
                                         int16_t slot = Tubes);
    // A hit as if from a projectile, by a share of the hull's maximum.
    void Hit(const Ref<PlayerController>& shooter, const Ref<PlayerController>& target, float share);

    SteppedGame game;
    Ref<PlayerController> me, enemy;
    std::vector<Ref<PlayerController>> mates, enemies; // the bots; `enemy` is the first
};
