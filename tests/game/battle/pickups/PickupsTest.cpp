/*
 * Tries pickups and shields on objects built from template text. The first two tests place them in
 * a StillBattle, where vessels are moved onto a crate or fire a volley at a shield, and time is
 * run on to see the result. The last needs no battle: it reads the glow of a force field from its
 * material properties after a hit and after a mouse click.
 */
#include "engine/core/Headless.h"
#include "engine/input/InputFeed.h"
#include "engine/physics/Body.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Screen.h"
#include "engine/templates/Templates.h"
#include "game/battle/pickups/Forcefield.h"
#include "game/battle/pickups/ShieldBase.h"
#include "game/battle/pickups/StealthPickupObject.h"
#include "game/battle/vessels/FireableBase.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

TEST(Pickups, OnlyAnAllowedSideCollectsAndOnlyOnce) {
    StillBattle battle;
    Vec3 place(5000, -120, 600);
    // The attribute set to false depends on the player's team, so that it is the enemy who is
    // barred whichever side the player was given.
    auto crate = engine::Templates::FromText(
                     fmt::format(R"(<object name="Crate" layer="Triggers">
        <SphereCollider isTrigger="true" radius="20"/><StealthPickupObject {}="false"/><TeamScoreAdder/>
        <OnPickUpObjectDisabler disablingObjects="#Model"/><object name="Model"/></object>)",
                                 battle.me->GetTeam() == 0 ? "oppositeTeamCanPick" : "masterTeamCanPick"))
                     ->Copy({.position = place});
    std::vector<Ref<PlayerController>> collectors;
    crate->Find<StealthPickupObject>()->ObjectPickedUpByPlayer.Subscribe([&](auto& one) { collectors.push_back(one); });
    // The order matters. The barred enemy comes first and must leave the crate whole, the player
    // then collects it, and the mate, who is on the permitted side, comes too late.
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
    // The shield stands at 150, half the distance passed to Face, so the torpedoes meet it on
    // their way.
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
    // As long as RechargingTime, after which the shield must be on again with its full 100 health.
    battle.Run(20);
    EXPECT_TRUE(shield->IsOn());
    EXPECT_EQ(shield->Fireable()->Health(), 100);
}

TEST(Shields, LightUpWhereTheyAreHitAndFade) {
    engine::Headless app;
    engine::Templates::FromText(R"(<object tags="MainCamera" pos="0,0,-50"><Camera/></object>)")->Copy();
    auto field = engine::Templates::FromText(R"(<object><SphereCollider radius="10"/><MeshHolder mesh="sphere"/>
        <MeshRenderer material="forcefield"/><Forcefield forceField="#."/><FireableBase healthMax="100"/>
        <ShieldBase ShieldVisualMesh="#."/></object>)")
                     ->Copy();
    auto mask = [&] { return field->Find<engine::MeshRenderer>()->Properties.Get<Vec4>("_Pos_a"); };
    // Time for the glow to settle at its resting strength of 0.5 in w; the hit then lifts it to 1.
    app.Run(3);
    EXPECT_NEAR(mask().w, 0.5f, 0.01f);
    field->Find<ShieldBase>()->Damage({10, 0, 0, nullptr, 0, 0, -1, {}});
    EXPECT_EQ(mask(), Vec4(0, 1, 0, 1));

    // The camera looks from z = -50 through the middle of the screen, so the ray meets the sphere
    // of radius 10 at its near side, z = -10. The frame in between lets the engine take in the
    // mouse before OnMouseHit reads it.
    engine::InputFeed::MouseMove(engine::Screen::Size() / 2);
    engine::InputFeed::MouseButton(0, true);
    app.Frames();
    field->Find<Forcefield>()->OnMouseHit();
    EXPECT_NEAR(mask().z, -10, 0.1f);
}
