// Props, effects and controls of older levels.
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/input/InputFeed.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/battle/controls/PlayerInput.h"
#include "game/battle/controls/PlayerMovement.h"
#include "game/battle/controls/SimpleJoystick.h"
#include "game/battle/vessels/FireableBase.h"
#include "game/battle/vessels/ShipBase.h"
#include "game/legacy/battle/MovementControll.h"
#include "game/legacy/battle/ReplaceMaterials.h"
#include "game/legacy/battle/ScoreUiTableElement.h"
#include "game/legacy/battle/TargetHighlight.h"
#include "game/legacy/battle/VisualizeSpawn.h"
#include "game/legacy/battle/World2Screen.h"
#include "game/legacy/battle/ZYV_Hyperspace.h"
#include "tests/game/battle/StillBattle.h"

#include <gtest/gtest.h>

namespace olderBattle {

// Parses the markup and returns a copy of it. Tests that give the copy a parent or position, or
// want the template itself, call FromText directly.
Ref<engine::Object> Make(const char* xml) { return engine::Templates::FromText(xml)->Copy(); }

TEST(OlderBattle, PropsDoTheirOneThing) {
    using Thing = const Ref<engine::Object>&;
    // A row holds the markup placed inside an object, the seconds to run, and a check without
    // captures, so that it fits a plain function pointer. The check can be handed an empty Ref, as
    // the timed one expects: its object is gone after 1.2 seconds. The first two rows belong
    // together: the object drifts about 1.5 along z in 2 seconds, and the Mine, with a Rock in
    // that path, must have vanished.
    const struct {
        const char* components;
        float seconds;
        bool (*holds)(Thing);
    } cases[] = {
        {R"(<SelfDistructionObject/>)", 2, [](Thing o) { return std::abs(o->Place().Position().z - 1.5f) < 0.1f; }},
        {R"(<object name="Mine" pos="0,900,0"><Body useGravity="false"/><SphereCollider/><SelfDistructionObject/></object>
            <object name="Rock" pos="0,900,1.5"><BoxCollider/></object>)",
         2, [](Thing o) { return !o->ChildNamed("Mine"); }},
        {R"(<DestroyByTime time="1"/>)", 1.2f, [](Thing o) { return !o; }},
        {R"(<MeshRenderer/><ToggleRender duration="1" repeat="true" repeatTime="-3"/>)", 4.5f,
         [](Thing o) { return !o->Find<engine::MeshRenderer>()->Enabled(); }},
        {R"(<MeshRenderer material="glow"/><AnimatedTrailRender speed="0.255"/>)", 2,
         [](Thing o) { return o->Find<engine::MeshRenderer>()->Material()->TextureOffset() == Vec2(0, 0.25f); }},
        {R"(<MeshRenderer material="glow"/><MoveTexture/>)", 1,
         [](Thing o) { return o->Find<engine::MeshRenderer>()->Material()->TextureOffset().y > 0; }},
        {R"(<LineRenderer/><Circle xradius="9"/>)", 0.1f,
         [](Thing o) { return o->Find<engine::Renderer>()->WorldBounds().half.x > 8; }},
        {R"(<CopyMeshCollider filter="#" collider="#"/><MeshHolder/><MeshCollider/>
            <object name="LevelCollider"><MeshCollider mesh="cube"/></object>)",
         0.1f, [](Thing o) { return o->Find<engine::MeshHolder>()->SharedMesh == engine::Mesh::Named("cube"); }},
        {R"(<MeshRenderer material="boat"/><ReplaceMaterials desktop="glow"/>)", 0.1f,
         [](Thing o) {
             // A reference to the renderer's own field, so it shows the new material once
             // ReplaceFor has run. For the same reason the comparison with "boat" has to be made
             // and kept before that call.
             const Ref<engine::Material>& worn = o->Find<engine::MeshRenderer>()->SharedMaterial;
             bool keptHere = worn == engine::Material::Named("boat");
             o->Find<ReplaceMaterials>()->ReplaceFor(2);
             return keptHere && worn == engine::Material::Named("glow");
         }},
    };
    engine::Headless app;
    for (const auto& one : cases) {
        // The formatted string is a temporary, but it lives until the end of this full expression,
        // so the pointer stays valid throughout Make.
        Ref<engine::Object> object = Make(Format("<object>{}</object>", one.components).Std().c_str());
        app.Run(one.seconds);
        EXPECT_TRUE(one.holds(object)) << one.components;
    }
}

TEST(OlderBattle, PropsStopAndReturnThePlayer) {
    StillBattle battle;
    auto props =
        Make(R"(<object pos="40,-100,70"><PlayerStopper/><ReturnPlayerToPoint returnPoint="#"/><DisableOnMobile/>
        <CleanUpParticles toRemove="Splash"/>
        <object name="Sparks"><ParticleSystem material="spark" rate="50"/></object>
        <ParticleSystemPlayer particleSystem="#Sparks"/></object>)");
    // The ship is given thrust first, so that a speed of 0 later on is the work of StopPlayer and
    // not of a ship that never moved.
    battle.me->Movement()->SetThrusterValue(1);
    // Send must answer 1 for each name, so a handler that no longer matches its component fails
    // here and not in some later check.
    for (const char* handler : {"StopPlayer", "ReturnPlayer", "PlayParticles"}) EXPECT_EQ(props->Send(handler), 1);
    battle.Run(1.5f);
    EXPECT_EQ(battle.me->Movement()->GetNormalizedShipSpeed(), 0);
    EXPECT_LT(Distance(battle.me->Place().Position(), props->Place().Position()), 5);
    EXPECT_FALSE(props->Find<engine::ParticleSystem>(engine::Down)->Particles().empty());
    // DisableOnMobile sits on the same object and must leave it active in this app.
    EXPECT_TRUE(props->IsActive());

    engine::Scenes::LoadNow("Planets", engine::LoadMode::Add);
    battle.game.App().Frames();
    auto unloader = Make("<object><SceneUnloader/></object>");
    // The unloader is hung under a root of the added scene, which makes Planets the scene to
    // unload. A frame is run before looking, as the unloading need not be finished when Send
    // returns.
    unloader->Place().SetParent(engine::Scenes::Named("Planets")->Roots().front());
    unloader->Send("UnloadScene");
    battle.game.App().Frames();
    EXPECT_FALSE(engine::Scenes::Named("Planets"));
}

TEST(OlderBattle, EffectsTakeTheHullsShapeAndRestAfterAHit) {
    StillBattle battle;
    // The copy hangs below the player's ship, where the setter can find a hull. The markup names
    // no shape, so a shapeMesh later on must have come from there.
    auto smoke =
        engine::Templates::FromText(
            R"(<object><ParticleSystem material="spark" atDeath="#Puff" collides="true" gravity="5" life="9,9" rate="1" hits="Default"/>
        <ParticleSystemSkinnedMeshRendererSetter/><DisableSubEmmittersAfterCollision particleSystem="#"/>
        <object name="Puff"><ParticleSystem material="spark" rate="0"/></object></object>)")
            ->Copy({.parent = &battle.me->Ship()->Owner()});
    auto particles = smoke->Find<engine::ParticleSystem>();
    battle.Run(1.5f);
    EXPECT_TRUE(particles->shapeMesh);
    EXPECT_TRUE(particles->atDeath);
    // The floor is added only now, so that atDeath could be seen intact before. Its top lies at
    // -155, 5 above its centre, and the particles need time to fall on it. Hence the wait for the
    // event, for at most 10 seconds, where a fixed run might be too short.
    Make(R"(<object pos="5000,-160,0"><BoxCollider size="2000,10,2000"/></object>)");
    battle.game.Until([&] { return !particles->atDeath; }, 10);
    EXPECT_FALSE(particles->atDeath);
    // The collision took the effect at death away, but it was kept somewhere: this handler puts it
    // back.
    smoke->Send("EnableSubEmitters");
    EXPECT_TRUE(particles->atDeath);
}

TEST(OlderBattle, ATutorialCanAllowOneAxisOfTheJoystick) {
    StillBattle battle;
    Ref<MovementControll> tutor = engine::Object::Create("Tutor")->Add<MovementControll>();
    const PlayerInput& input = *battle.me->Find<PlayerInput>();
    // Pushes the stick diagonally, so that both axes would answer if they were allowed. The axes
    // are read while the finger is still down, because letting go ends the push. The short run
    // after that lets the stick come to rest before the next use.
    auto pushStick = [&] {
        Vec2 middle = engine::Scenes::Find<SimpleJoystick>()->Place().Position().XY();
        engine::InputFeed::Touch(1, engine::TouchPhase::Began, middle);
        engine::InputFeed::Touch(1, engine::TouchPhase::Moved, middle + Vec2(200, 200));
        battle.Run(0.2f);
        Vec2 axes(input.GetMovementStrafe(), input.GetMovementUp());
        engine::InputFeed::Touch(1, engine::TouchPhase::Ended, middle);
        battle.Run(0.1f);
        return axes;
    };
    // The same diagonal push gives (1, 0) here and (0, 1) under the other setting, so the tutor
    // suppresses one axis and leaves the other at full strength.
    tutor->ResetControlsAllowRotationOnly();
    EXPECT_EQ(pushStick(), Vec2(1, 0));
    tutor->ResetControlsAllowAscentAndDiveOnly();
    EXPECT_EQ(pushStick(), Vec2(0, 1));
}

TEST(OlderBattle, ADraggedMapTiltsWithinItsLimits) {
    engine::Headless app(1920, 1080);
    auto root =
        engine::Templates::FromText(
            R"(<object><Canvas/><CanvasScaler/><Raycaster/><object name="Map" rect="centre 10x10"/><object name="Glass" rect="stretch"><Image/>
        <MapDragger content="#../Map" minRotationX="-5" maxRotationX="5" minRotationZ="-20" maxRotationZ="20"/></object></object>)")
            ->Copy();
    app.Frames();
    app.Drag("Glass", "by 300,500");
    app.Run(1.1f);
    // Angles are read in the range from 0 to 360, so 353.5 stands for -6.5, well within the limit
    // of 20 either way. The tilt about x would go further, but stops at its limit of 5.
    Vec3 tilt = root->ChildNamed("Map")->Place().LocalEuler();
    EXPECT_NEAR(tilt.x, 5, 0.01f);
    EXPECT_NEAR(tilt.z, 353.5f, 1);
}

TEST(OlderBattle, ADialFollowsItsSliderAndTakesAColour) {
    engine::Headless app;
    auto hud = engine::Templates::FromText(R"(<object name="Hud"><Canvas/><Slider value="0.25"/><UIAdditionalSystem/>
        <UIAngleBySliderSetter rotatingObject="#Dial" minAngle="0" maxAngle="80"/>
        <UISameSolorSetter sourceImage="#Icon" destinationImages="#Dial"/>
        <object name="Icon"><Image colour="red"/></object><object name="Dial"><Image/></object></object>)")
                   ->Copy();
    app.Frames();
    // The slider stands at a quarter of the way from 0 to 80, which is 20 degrees.
    EXPECT_NEAR(hud->ChildNamed("Dial")->Place().LocalEuler().z, 20, 0.01);
    // The Dial has no colour in the markup, so it can match the red Icon only by taking over its
    // colour.
    EXPECT_EQ(hud->ChildNamed("Dial")->Find<engine::Image>()->Colour(),
              hud->ChildNamed("Icon")->Find<engine::Image>()->Colour());
}

TEST(OlderBattle, APlainRowGreysOutWhoLeft) {
    engine::Headless app;
    // One text serves all four number fields, since the test looks only at the colours and the
    // name.
    auto row = engine::Templates::FromText(R"(
        <object name="Row"><Image/>
          <ScoreUiTableElement rowBackground="#" rankText="#Figure" fragScoreTextField="#Figure" deathScoreTextField="#Figure"
                               assistsScoreTextField="#Figure" nicknameTextField="#Name" otherPlayersColor="blue"/>
          <object name="Figure"><Text/></object><object name="Name"><Text/></object>
        </object>)")
                   ->Copy()
                   ->Find<ScoreUiTableElement>();
    // The name contains a size tag, which the field has to show as plain text, so its markup must
    // be off. Nothing says that the row is the player's own, so it gets the colour of the others,
    // and the name turns grey for having left.
    row->SetScores({.name = "<size=900>x", .leftGame = true});
    EXPECT_EQ(row->rowBackground->Colour(), row->otherPlayersColor);
    EXPECT_EQ(row->nicknameTextField->Colour(), Colour(0.5f, 0.5f, 0.5f));
    EXPECT_FALSE(row->nicknameTextField->Markup());
}

TEST(OlderBattle, HyperspacePlaysOneSoundAtATime) {
    engine::Headless app;
    // Returns the template and not a copy. The clip can therefore be fetched from it while no
    // player is in the scene, which the first call below relies on.
    auto source = [](const char* sound) {
        String xml = Format(R"(<object name="Sound"><AudioSource clip="{}"/><ZYV_Hyperspace/></object>)", sound);
        return engine::Templates::FromText(xml.View(), sound);
    };
    auto first = source("battle_win")->Find<engine::AudioSource>()->clip;
    ZYV_Hyperspace::HyperspacePlay(first); // nobody is there
    auto player = source("battle_lose")->Copy()->Find<engine::AudioSource>();
    auto second = player->clip;
    // The copy starts with the other clip, so finding the first one at the end shows that this
    // call took effect, and that the next one, coming while the sound still plays, was ignored.
    ZYV_Hyperspace::HyperspacePlay(first);
    ZYV_Hyperspace::HyperspacePlay(second);
    EXPECT_EQ(player->clip, first);
}

TEST(OlderBattle, SpawnPointsWearTheirRoundsColour) {
    engine::Headless app;
    auto level = engine::Templates::FromText(R"(<object name="Level">
        <JX_SpawnSystem><list field="GameTypes"><item gameType="TQ_TEAMDEATHMATCH" spawnRoot="#Marks"/></list></JX_SpawnSystem>
        <object name="Marks"><object name="TeamA1"><VisualizeSpawn/></object></object></object>)");
    // The mark is looked up inside the template. There it lies below the spawn root listed for a
    // team round, and its colour is red.
    Ref<VisualizeSpawn> mark = level->Find<VisualizeSpawn>(engine::Down);
    EXPECT_EQ(mark->MarkColour(), Colour(1, 0, 0, 1));
    // Copied on its own, the mark has no spawn system around it and falls back to cyan.
    Ref<engine::Object> loose = mark->Owner().Copy();
    app.Frames(); // draws it
    EXPECT_EQ(loose->Find<VisualizeSpawn>()->MarkColour(), Colour(0, 1, 1, 1));
}

TEST(OlderBattle, AHighlightFadesInAndGivesTheMaterialBack) {
    engine::Headless app;
    auto hull = engine::Templates::FromText(R"(<object name="Hull"><MeshRenderer material="sector_avatar"/>
        <TargetHighlight highlightMaterial="boat_highlight" targetRenderers="#."/></object>)")
                    ->Copy()
                    ->Find<engine::Renderer>();
    // Remembered before anything is highlighted, to be compared by identity afterwards. An equal
    // copy of the material would not do.
    Ref<engine::Material> own = hull->SharedMaterial;
    app.Frames(1);
    hull->Find<TargetHighlight>()->SetTarget(true);
    // The run is longer than the fade, so the highlight has reached its full alpha of 1.
    app.Run(0.6f);
    EXPECT_EQ(hull->SharedMaterial->Get<float>("_Alpha"), 1);
    hull->Find<TargetHighlight>()->SetTarget(false);
    app.Run(0.3f);
    // Half-way through the fade out the highlight is still worn. The renderer's own material
    // returns only when the fade is over, somewhere between 0.3 and 0.6 seconds after the target
    // is dropped.
    EXPECT_NE(hull->SharedMaterial, own);
    app.Run(0.3f);
    EXPECT_EQ(hull->SharedMaterial, own);
}

TEST(OlderBattle, ABlastWearsShieldsDownInItsReach) {
    engine::Headless app;
    auto shield = engine::Templates::FromText("<object><FireableBase/><ShieldBase/></object>")
                      ->Copy({.position = Vec3(100.9f, 0, 0)});
    app.Frames();
    const int whole = shield->Find<FireableBase>()->Health();
    // The blasts stand 100.9 and 101.9 away from the shield. The loss of 100 in all belongs to the
    // nearer one; the other is just out of reach.
    for (float aside : {0.f, -1.f})
        engine::Templates::FromText("<object><ExplosionDamage/></object>")->Copy({.position = Vec3(aside, 0, 0)});
    app.Frames(2);
    EXPECT_EQ(shield->Find<FireableBase>()->Health(), whole - 100);
}

TEST(OlderBattle, World2ScreenProjectsClampsAndPullsPointsToTheFront) {
    engine::Headless app(1000, 1000);
    World2Screen view;
    // Without a camera there is nothing to project with, and the call must throw and not return a
    // made-up point.
    EXPECT_THROW(view.GetScreenPoint({}), Error);
    Ref<engine::Camera> camera = engine::Object::Create("Eye")->Add<engine::Camera>();
    // With 90 degrees the view is as wide to either side as the point is deep. On 1000 by 1000
    // pixels that makes x on the screen 500 + 500 * x / z, which the numbers below follow.
    camera->fieldOfView = 90;
    view.SetCurrentCamera(camera);

    bool outside = false;
    // The point would land at 500 + 500 * 3 = 2000 and is clamped to the right edge at 1000. Its
    // height is 0, so it stays in the middle at 500.
    EXPECT_EQ(view.GetScreenPoint({30, 0, 10}, Rect(), outside, true), Vec2(1000, 500));
    // The box reaches from 9 to 11 in x, or 950 to 1050 on the screen, and from 4 to 6 in y, or
    // 200 to 300 counted from the top. It crosses the right edge, yet a part is visible, so it is
    // not outside.
    Rect screen{0, 0, 1000, 1000}, box = view.BoundsToScreen({{10, 5, 10}, {1, 1, 0}}, screen, outside);
    EXPECT_FALSE(outside);
    EXPECT_LT(Distance(box.Min(), Vec2(950, 200)) + Distance(box.Size(), Vec2(100, 100)), 0.01f);
    // Moved by 2, the box spans 1050 to 1150 and has left the screen altogether.
    view.BoundsToScreen({{12, 5, 10}, {1, 1, 0}}, screen, outside);
    EXPECT_TRUE(outside);
    // The point is 10 behind the camera. It keeps its x and y and is brought to 0.1 in front.
    EXPECT_LT(Distance(view.CalculateWorldPosition({3, 0, -10}), {3, 0, 0.1f}), 1e-4f);
}

} // namespace olderBattle
