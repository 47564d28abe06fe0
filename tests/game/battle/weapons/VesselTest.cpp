/*
 * Checks what damage does to a hull and what a player sees of it. The first tests put a lone
 * component into a headless app and follow its health, its list of damage dealers or its material
 * over time. The others use a whole battle, in which hits light fires and at last turn the boat
 * into a sinking wreck, and in which health bars fade, stack and hide according to where boats and
 * camera are. Results build up over frames, so each step runs the clock before it reads, and the
 * order of hits, waits and checks matters.
 */
#include "engine/core/Scenes.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/battle/vessels/bars/HealthBar.h"
#include "game/battle/vessels/bars/HealthBarView.h"
#include "game/battle/vessels/visuals/ShipBurningDeath.h"
#include "game/core/Utilities.h"
#include "game/scenery/look/ParticleShipMeshAndMaterialSetter.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

TEST(Hull, RegeneratesOnceAndForgetsHealedDamage) {
    engine::Headless app;
    Ref<FireableBase> hull =
        engine::Templates::FromText(R"(<object><FireableBase regenerationEnable="true"/></object>)")
            ->Copy()
            ->Find<FireableBase>();
    app.Frames(2);
    // Fractions are cut off: 3000 + 200 + 900 + 500 = 4600 is lost. The hit from view -1 counts
    // against health but enters no dealer's account.
    for (auto [value, view] : {std::pair(3000.7f, 1), {200.f, 2}, {900.f, 3}, {500.f, -1}})
        hull->DamageLocally({.Value = value, .SourceViewId = view});
    app.Run(1);
    // The 1000 healed are shared by three dealers, 333 each. The first keeps 2667 and the third
    // 567, while the second's 200 is used up and it leaves the list, so two remain.
    EXPECT_EQ(hull->Health(), 20000 - 4600 + 1000);
    std::vector<DamageDealerData> dealers = hull->GetDamageDealersData();
    ASSERT_EQ(dealers.size(), 2u);
    EXPECT_EQ(dealers[0].DamageDone, 3000 - 333);

    // Far beyond what an integer can hold; health must still end at exactly 0. Neither setting
    // health nor two seconds of regeneration may then revive the hull.
    hull->DamageLocally({.Value = 1e30f});
    hull->SetHealth(500);
    app.Run(2);
    EXPECT_TRUE(hull->IsDead());
    EXPECT_EQ(hull->Health(), 0);
}

TEST(Hull, BurnsAwayAndGetsItsPaintBack) {
    engine::Headless app;
    Ref<engine::Object> boat = engine::Templates::FromText(R"(<object><MeshRenderer material="boat"/>
        <ShipBurningDeath shipBurningMaterial="boat_burning" burningParts="#" burningSpeed="2"/></object>)")
                                   ->Copy();
    // A reference to the renderer's own slot, not a copy, so it shows whichever material the boat
    // wears at each check below.
    const Ref<engine::Material>& worn = boat->Find<engine::MeshRenderer>()->SharedMaterial;
    app.Frames(1);
    boat->Find<ShipBurningDeath>()->LaunchBurn();
    app.Run(0.25f);
    // Speed 2 for 0.25 s gives 0.5; the tolerance leaves room for whole frames.
    EXPECT_NEAR(worn->Get<float>("_DissolvePower"), 0.5, 0.15);
    boat->Find<ShipBurningDeath>()->ResetBurn();
    app.Run(1);
    EXPECT_EQ(worn, engine::Material::Named("boat"));
}

TEST(Vessel, BurnsByItsDamageAndSinksAsAWreck) {
    StillBattle battle;
    Ref<ShipBase> ship = battle.enemy->Ship();
    // Counts the fires that are playing now; a child that is there but stopped adds 0.
    auto burning = [&] {
        int fires = 0;
        for (engine::Transform* fire : ship->Fireable()->CriticalSfxObject->Place().Children())
            fires += fire->Find<engine::ParticleSystem>()->IsPlaying();
        return fires;
    };
    // Each hit takes 0.3 of the hull and lights one more fire: 0.3, 0.6 and 0.9 give one, two and
    // three. The fourth hit below brings the sum to 1.2 and sinks the boat.
    for (int fires = 0; fires < 3; fires++) {
        EXPECT_EQ(burning(), fires);
        battle.Hit(battle.me, battle.enemy, 0.3f);
    }
    EXPECT_EQ(burning(), 3);

    float depth = ship->Place().Position().y;
    battle.Hit(battle.me, battle.enemy, 0.3f);
    battle.Run(8);
    Ref<engine::ParticleSystem> wreck =
        engine::Scenes::Find<ParticleShipMeshAndMaterialSetter>()->Find<engine::ParticleSystem>();
    // The wreck is a single particle drawn with the ship's own hull mesh, which is why the ship's
    // visual must be hidden by then.
    EXPECT_EQ(wreck->mesh, ship->ShipHull->Mesh());
    EXPECT_EQ(wreck->Particles().size(), 1u);
    EXPECT_LT(wreck->Place().Position().y, depth - 60);
    EXPECT_FALSE(ship->VisualMesh->Owner().IsActive());
    EXPECT_EQ(burning(), 0);
    battle.Run(3);
    EXPECT_FALSE(engine::Scenes::Find<ParticleShipMeshAndMaterialSetter>());
}

TEST(Vessel, BarsShowForMatesAlwaysAndForEnemiesOnRequest) {
    StillBattle battle;
    auto opacity = [](const Ref<PlayerController>& player) {
        return player->HealthBar()->HealthbarInstance->Find<engine::CanvasGroup>()->Alpha();
    };
    battle.Face(-505); // behind the player, who would else take it as a target
    battle.Run(13);
    EXPECT_EQ(opacity(battle.enemy), 0);
    EXPECT_GT(opacity(battle.mates[0]), 0);

    // Asked for 2 s: the enemy's bar is up after 1 s and gone after 3, while the player's own bar
    // stays hidden despite the request.
    for (const Ref<PlayerController>& player : {battle.me, battle.enemy}) player->Ship()->SetStatusBarVisible(true, 2);
    battle.Run(1);
    EXPECT_EQ(opacity(battle.me), 0);
    EXPECT_NEAR(opacity(battle.enemy), 0.865, 0.01);
    engine::Object& view = battle.enemy->HealthBar()->HealthbarInstance->Owner();
    EXPECT_EQ(view.ChildNamed("Close/Distance")->Find<engine::Text>()->GetText(), "1.0 km");
    EXPECT_TRUE(view.ChildNamed("Arrow")->IsActive());
    battle.Run(2);
    EXPECT_EQ(opacity(battle.enemy), 0);
}

TEST(Vessel, BarsInOneLineOfSightKeepClearOfEachOther) {
    StillBattle battle;
    battle.Face(-600);
    Vec3 place(5000, -100, 100);
    // The step adds up, so the mates stand in a row, at (5016, -100, 135), (5032, -100, 170) and
    // so on, and their bars would overlap on screen.
    for (const Ref<PlayerController>& mate : battle.mates)
        mate->Rigidbody()->Teleport(place += Vec3(16, 0, 35), Quat::Euler({0, 90, 0}));
    for (const Ref<PlayerController>& mate : battle.mates) mate->Rigidbody()->SetKinematic(true);
    battle.Run(2);
    float below = 0;
    for (const Ref<PlayerController>& mate : {battle.mates[0], battle.mates[1]}) { // a third one hides
        const Ref<engine::UiTransform>& view = mate->HealthBar()->HealthbarInstance;
        float height = view->Position().y * 1080 / engine::Screen::Size().y;
        // Heights are scaled to a screen 1080 high. The exchange hands back the height before and
        // stores this one, so with the first bar at 300 the second must lie above 312.
        EXPECT_GT(height - std::exchange(below, height), 12);
        EXPECT_EQ(view->Owner().ChildNamed("Close/Captain")->IsActive(), mate == battle.mates[0]);
    }

    auto bar = [&](int mate) { return battle.mates[mate]->HealthBar()->HealthbarInstance; };
    bar(0)->Find<HealthBarView>()->SetBoss(true);
    battle.Run(1);
    EXPECT_GT(bar(1)->Position().y, bar(0)->Owner().ChildNamed("Close/Boss")->Place().Position().y + 12);
}

TEST(Vessel, ABoatBehindAnotherHullHasNoBar) {
    StillBattle battle;
    battle.Face(-600);
    Vec3 eye = Utilities::GetCamera()->Place().Position(), near(5000, -120, 150);
    auto opacityWith = [&](Vec3 place, Vec3 other) {
        for (auto [mate, at] : {std::pair(0, other), std::pair(1, place)}) {
            battle.mates[mate]->Rigidbody()->SetKinematic(true);
            battle.mates[mate]->Rigidbody()->Teleport(at, Quat::Euler({0, mate == 0 ? 90.f : 0.f, 0}));
        }
        battle.Run(2);
        return battle.mates[1]->HealthBar()->HealthbarInstance->Find<engine::CanvasGroup>()->Alpha();
    };
    // On the same ray from the camera as the near point but three times as far, so a hull at the
    // near point covers it. Moving 100 to the side leaves that ray.
    Vec3 behind = eye + (near - eye) * 3;
    EXPECT_EQ(opacityWith(behind, near), 0);
    EXPECT_GT(opacityWith(behind + Vec3(100, 0, 0), near), 0);
    EXPECT_GT(opacityWith(behind, eye + (near - eye).Normalized() * 30), 0)
        << "one sees through a hull that is so near";
}
