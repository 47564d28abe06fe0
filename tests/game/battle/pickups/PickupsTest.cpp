#include "engine/physics/Body.h"
#include "engine/render/MeshRenderer.h"
#include "engine/templates/Templates.h"
#include "game/battle/pickups/ShieldBase.h"
#include "game/battle/pickups/StealthPickupObject.h"
#include "game/battle/vessels/FireableBase.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

TEST(Pickups, OnlyAnAllowedSideCollectsAndOnlyOnce) {
    StillBattle battle;
    Vec3 place(5000, -120, 600);
    auto crate = engine::Templates::FromText(
                     fmt::format(R"(<object name="Crate" layer="Triggers">
        <SphereCollider isTrigger="true" radius="20"/><StealthPickupObject {}="false"/><TeamScoreAdder/>
        <OnPickUpObjectDisabler disablingObjects="#Model"/><object name="Model"/></object>)",
                                 battle.me->GetTeam() == 0 ? "oppositeTeamCanPick" : "masterTeamCanPick"))
                     ->Copy({.position = place});
    std::vector<Ref<PlayerController>> collectors;
    crate->Find<StealthPickupObject>()->ObjectPickedUpByPlayer.Subscribe([&](auto& one) { collectors.push_back(one); });
    for (const Ref<PlayerController>& visitor : {battle.enemy, battle.me, battle.mates[0]}) {
        visitor->Rigidbody()->Teleport(place);
        battle.Run(0.1f);
        battle.Face();
    }
    EXPECT_EQ(collectors, std::vector{battle.me});
    EXPECT_FALSE(crate->ChildNamed("Model")->IsActive());
}

TEST(Shields, TakeTorpedoesGoDownAndComeBack) {
    StillBattle battle;
    battle.Face(300);
    auto shield = engine::Templates::FromText(R"(<object name="Shield" layer="ShipLayer" pos="5000,-120,150">
        <SphereCollider radius="40"/><FireableBase healthMax="100"/><ShieldBase ShieldVisualMesh="#Field" RechargingTime="20"/>
        <object name="Field" scale="80,80,80"><MeshHolder mesh="sphere"/><MeshRenderer material="forcefield"/><Forcefield forceField="#."/></object>
        </object>)")
                      ->Copy()
                      ->Find<ShieldBase>();
    battle.Run(0.1f);
    EXPECT_TRUE(shield->IsOn());
    battle.Volley(battle.me, battle.enemy);
    EXPECT_FALSE(shield->IsOn());
    battle.Run(20);
    EXPECT_TRUE(shield->IsOn());
    EXPECT_EQ(shield->Fireable()->Health(), 100);
}
