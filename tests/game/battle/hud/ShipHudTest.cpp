/*
 * Drives the ship's battle display by looking, pressing keys and taking hits, then reads named
 * parts of the screen. The battle tests each start a HudBattle of their own and let game time run
 * before they look, since the display catches up with the battle over time. The two tests at the
 * end need no battle: they put a single template into a headless app and drive its component
 * directly.
 */
#include "engine/render/Screen.h"
#include "engine/ui/layout/UiTransform.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/hud/ship/TorpedoCamRawImageHolder.h"
#include "game/battle/hud/ship/UIBulletReloading.h"
#include "game/battle/hud/ship/UICrosshairReloading.h"
#include "game/battle/hud/ship/UIPlayerShipHud.h"
#include "game/battle/hud/ship/UIPlayerTargetingHud.h"
#include "game/battle/targeting/AimingHelper.h"
#include "game/battle/vessels/ShipBase.h"
#include "tests/game/TemplateField.h"
#include "tests/game/battle/hud/HudBattle.h"

#include <gmock/gmock.h>

namespace {

using engine::Image;

// Both steps are checked at their exact edges, which are inclusive. With a maximum of 1000 the
// fill has its plain colour at 610, a warning colour from 600 down to 310, and another at 300,
// where the danger mark and the weak-hull overlay come on as well.
TEST(ShipHud, TheHullWarnsAsItFails) {
    HudBattle battle;
    FireableBase& hull = *battle.me->Ship()->Fireable();
    hull.HealthMax = 1000;
    auto barAt = [&](int health) {
        hull.SetHealth(health);
        battle.Run(0.1f);
        EXPECT_EQ(battle.Print("Hull/Number"), fmt::format("{}/1000\n", health));
        EXPECT_EQ(battle.Visible("Hull/Danger"), health <= 300);
        EXPECT_EQ(battle.Part<Image>("Player/Damage/Weak").Enabled(), health <= 300);
        return battle.Part<Image>("Player/Hull/Bar/Fill").Colour();
    };
    EXPECT_EQ(barAt(610), Colour());
    Colour warning = barAt(600);
    EXPECT_NE(warning, Colour());
    EXPECT_EQ(barAt(310), warning);
    EXPECT_NE(barAt(300), warning);
}

TEST(ShipHud, AHitLightsTheEdgeOnTheAttackersSideAndFades) {
    HudBattle battle;
    const std::tuple<float, const char*, float> cases[] = {// where the player looks, the edge, the arrow's turn
                                                           {90, "Left", 90},
                                                           {-90, "Right", 270},
                                                           {180, "Around", 180}};
    // Looking to -90 puts the attacker on the right and the arrow at 270, which is -90 + 360.
    for (auto [yaw, lit, turn] : cases) {
        battle.LookTowards(yaw);
        battle.Hit(battle.enemy, battle.me, 0.01f);
        battle.Run(0.2f);
        for (std::string edge : {"Left", "Right", "Above", "Below", "Around"})
            EXPECT_EQ(battle.Part<Image>("Player/Damage/" + edge).Colour().a > 0, edge == lit) << yaw << edge;
        EXPECT_NEAR(battle.Part<engine::Transform>("Player/Damage/Bearing").LocalEuler().z, turn, 5);
        // The edge has to fade before the next case, which expects the other four to be dark.
        battle.Run(2);
    }
}

TEST(ShipHud, ACriticalNumberThatIsCutShortLeavesItsTextAsItWas) {
    HudBattle battle;
    // Returns 0 when there is no number or when its text is not 12, which is 12.9 with the
    // fraction cut off. ReturnAll takes the text back in the middle of its show, so the player's
    // second hit must find size 52 again and not whatever size the first was cut off at.
    auto sizeOfNumber = [&](const Ref<PlayerController>& shooter) {
        ProjectileDamage hit;
        hit.SourcePlayerController = shooter;
        hit.Value = 12.9f, hit.IsCritical = hit.IsAOE = true;
        FireableBase::ShipDamage(battle.enemy, hit);
        Ref<engine::Text> text = battle.Part<engine::Transform>("Player/Numbers").Find<engine::Text>(engine::Down);
        float size = text && text->GetText() == "12" ? text->Size() : 0;
        engine::Pool::Of("UI").ReturnAll();
        return size;
    };
    EXPECT_EQ(sizeOfNumber(battle.mates[0]), 0);
    EXPECT_EQ(sizeOfNumber(battle.me), 52);
    EXPECT_EQ(sizeOfNumber(battle.me), 52);
}

TEST(ShipHud, TheNumbersOfOneSalvoStandBelowEachOther) {
    HudBattle battle;
    ProjectileDamage hit;
    hit.SourcePlayerController = battle.me;
    hit.Value = 1234, hit.IsCritical = hit.IsAOE = true;
    // The pause follows the hit: the first two land at the same moment, the third 0.1 seconds
    // later, and the positions are read 0.3 seconds after that.
    for (float pause : {0.f, 0.1f, 0.3f}) {
        FireableBase::ShipDamage(battle.enemy, hit);
        battle.Run(pause);
    }
    auto numbers = battle.Part<engine::Transform>("Player/Numbers").Owner().All<engine::Text>(engine::Down);
    ASSERT_EQ(numbers.size(), 3u);
    // Text sizes are given for a screen 1080 high, so size 52 on a screen 540 high makes a line of
    // 26.
    const float line = numbers[0]->Size() * engine::Screen::Size().y / 1080;
    for (int i : {0, 1}) EXPECT_GT(numbers[i]->Place().Position().y - numbers[i + 1]->Place().Position().y, line - 2);
}

TEST(ShipHud, ATargetIsKeptForAMomentAfterThePlayerLooksAway) {
    HudBattle battle;
    Ref<UIPlayerTargetingHud> targeting = battle.me->GetTargetingHud();
    Ref<PlayerController> other = battle.enemies[1];
    battle.PutInSight(other, {200, 0, 0});
    ASSERT_TRUE(battle.game.Until([&] { return battle.me->GetHud()->TargetLocked; }, 5));
    EXPECT_EQ(targeting->CurrentTarget(), battle.enemy);
    EXPECT_TRUE(battle.Visible("Guided/Frame/Lock"));

    // The lock goes at once when the view turns, but the target is held a while longer and passes
    // to the enemy now in view within 1.5 seconds.
    battle.LookTowards(90);
    EXPECT_EQ(targeting->CurrentTarget(), battle.enemy);
    EXPECT_FALSE(battle.me->GetHud()->TargetLocked);
    battle.Run(1.5f);
    EXPECT_EQ(targeting->CurrentTarget(), other);

    battle.LookTowards(-90);
    battle.Run(1.5f);
    EXPECT_FALSE(targeting->CurrentTarget());
    EXPECT_FALSE(battle.Visible("Guided/Frame"));
}

TEST(ShipHud, TheAimingFrameReachesOutToThePredictedHit) {
    HudBattle battle;
    battle.Play("key MouseRight\nadvance 1.5");
    Ref<UIPlayerTargetingHud> targeting = battle.me->GetTargetingHud();
    // Both parts are copies of the Bounds child, hung under the same owner as Frame and stored in
    // the named field, where the targeting code finds them.
    auto add = [&](const char* field) -> engine::UiTransform& {
        auto part = targeting->Owner().ChildNamed("Bounds")->Copy({.parent = &targeting->Owner()});
        return engine::UiTransform::Of(*(TemplateField<Ref<engine::Object>>(*targeting, field) = part));
    };
    engine::UiTransform &aiming = add("activeTargetAimingRect"), &marker = add("aimPredictionMarker");
    engine::UiTransform& frame = engine::UiTransform::Of(*targeting->Owner().ChildNamed("Frame"));
    battle.PutInSight(battle.mates[0], {-60, 0, 200}); // stands for the point ahead of a target that sails left
    battle.me->AimingHelper()->SetTarget(battle.mates[0]);
    battle.Run(0.1f);

    auto right = [](engine::UiTransform& rect) { return rect.ToWorld(Vec3(rect.Rect().Max(), 0)).x; };
    EXPECT_TRUE(aiming.Owner().IsActive() && marker.Owner().IsActive());
    // The predicted point lies left of the target, so the aiming rectangle has to start at the
    // marker and end at the frame's right edge.
    EXPECT_LT(marker.Position().x, frame.Position().x - 20);
    EXPECT_NEAR(aiming.Position().x, marker.Position().x, 1);
    EXPECT_NEAR(right(aiming), right(frame), 1);

    battle.LookTowards(90);
    battle.Run(1.5f);
    EXPECT_FALSE(aiming.Owner().IsActive() || marker.Owner().IsActive());
}

TEST(ShipHud, AimModeWarnsOfACollisionAndEndsWithTheBoat) {
    HudBattle battle;
    Ref<UIPlayerShipHud> hud = battle.me->GetHud();
    battle.Face();
    battle.Play("key MouseRight\nwait Player/Heading\nkey W\nkey W\nwait Player/Collision");
    EXPECT_TRUE(hud->IsAiming());

    // The hit sinks the boat in aim mode. The player's own flag is checked soon after the killer
    // is shown, the display's once the new boat is there; then a single press must turn aiming on.
    battle.Hit(battle.enemy, battle.me, 2);
    battle.Play("wait UIObserver/Killer\nadvance 2");
    EXPECT_NEAR(Utilities::GetCamera()->fieldOfView, 50, 0.5f); // the mates are not watched through a telescope
    EXPECT_FALSE(battle.me->IsAimMode());
    battle.Play("wait Player/Hull 20\nadvance 1");
    EXPECT_FALSE(hud->IsAiming());
    EXPECT_FALSE(battle.Visible("Crosshair/Scale"));
    battle.Play("key MouseRight\nadvance 0.1\nwait Crosshair/Scale");
    EXPECT_TRUE(hud->IsAiming()); // both records of the mode are in step again

    hud->InstantiateBoatAvatar(battle.me->Ship());
    hud->NotifyWasSpotted();
    battle.Play("wait Heading/Avatar/Boat\nwait Hull/Spotted");
}

TEST(ShipHud, AClosedTorpedoViewComesBackWithTheNextTorpedo) {
    engine::Headless app;
    auto view = app.Make("hud/ship/TorpedoView")->Find<TorpedoCamRawImageHolder>();
    auto showsWith = [&](int cameras) {
        TorpedoCamRawImageHolder::SetActiveProjectileCams(cameras);
        app.Frames(2);
        return view->Owner().ChildNamed("Window")->IsActive();
    };
    EXPECT_TRUE(showsWith(2));
    // Hiding outlasts the fall from 2 cameras to 1. The rise from 1 to 2 means a new torpedo and
    // opens the window again. A count of -1 is stored as 0.
    view->Hide();
    EXPECT_FALSE(showsWith(1));
    EXPECT_TRUE(showsWith(2));
    EXPECT_FALSE(showsWith(-1));
    EXPECT_EQ(TorpedoCamRawImageHolder::ActiveProjectileCams(), 0);
}

TEST(ShipHud, SingleShotsShareTheCrosshairsArc) {
    engine::Headless app;
    auto arc = app.Make("hud/ship/ReloadArc")->Find<UICrosshairReloading>();
    arc->CreateBullets(3, S::WeaponShootHandleType::INDIVIDUAL);
    const float progress[] = {1, 0.5f};
    arc->UpdateReloadBar(progress);

    auto bullets = arc->All<UIBulletReloading>(engine::Down);
    ASSERT_EQ(bullets.size(), 3u);
    // Three shots share the 74 degrees from 53 to 127: arcs of 23.33 with gaps of 2, so the starts
    // lie 25.33 apart. The half-loaded second shot fills 11.67. The third has no entry in progress
    // and stays full.
    const float starts[] = {53, 78.33f, 103.67f}, degrees[] = {23.33f, 11.67f, 23.33f};
    for (size_t i = 0; i < 3; i++) {
        EXPECT_NEAR(360 - bullets[i]->Place().LocalEuler().z, starts[i], 0.01);
        EXPECT_NEAR(bullets[i]->ReloadImage->Fill() * 360, degrees[i], 0.01);
    }
    EXPECT_EQ(bullets[1]->ReloadImage->Colour(), bullets[1]->ReloadColor);
}

} // namespace
