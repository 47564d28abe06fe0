/*
 * Runs the battle's visual effects and props without a window and checks what remains of them
 * after a while. Objects are built from short XML texts, time is run, and particles, renderers,
 * transforms or the object itself are read back. Pooled effects are followed frame by frame until
 * their handle turns false, which marks their return to the pool. Props share one table, where
 * each row brings its own components, running time and condition.
 */
#include "game/battle/effects/Effects.h"
#include "engine/core/Headless.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "engine/render/LensFlare.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/templates/Templates.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/battle/effects/props/WhaleAnimationsController.h"
#include "game/battle/vessels/visuals/ShipTrusters.h"
#include "game/battle/weapons/TriggerForProjectile.h"

#include <gtest/gtest.h>

namespace effectsTest {

Ref<engine::Object> Make(const char* xml) { return engine::Templates::FromText(xml)->Copy(); }

// Adds up the live particles of all systems below the effect. The handle must still hold one, so
// callers test it first.
size_t ParticlesOf(const engine::Pooled& effect) {
    size_t count = 0;
    for (const auto& system : effect->All<engine::ParticleSystem>(engine::Down)) count += system->Particles().size();
    return count;
}

TEST(BattleEffects, ShowFromAfarAtTheLowestQualityAndGoBackToThePool) {
    engine::Headless app;
    engine::Quality::Level = 0;
    Make(R"(<object tags="MainCamera"><Camera fieldOfView="50"/></object>)");
    // Each effect is shown ahead, behind and ahead again, so that the third run also covers one
    // that has been used before. Behind the camera a blast may keep up to 12 particles and the
    // others none.
    for (const char* name : {"TorpedoLaunch", "GunFlash", "ShellHit", "VentBurst", "TorpedoBlast", "BigBlast"})
        for (float ahead : {500.f, -500.f, 500.f}) {
            engine::Pooled effect = Effects::Spawn(name, {0, 0, ahead});
            size_t most = 0;
            // The loop stops as soon as the effect is gone; one that is still there after 150
            // frames fails the last check.
            for (int frame = 0; effect && frame < 150; frame++) {
                most = std::max(most, ParticlesOf(effect));
                app.Frames(1);
            }
            size_t silt = String(name).Contains("Blast") ? 12 : 0; // lingers for who turns round
            EXPECT_EQ(most > silt, ahead > 0) << name;
            EXPECT_LE(most, 80u) << name;
            EXPECT_FALSE(effect) << name;
        }
}

TEST(BattleEffects, CombinedPartsBecomeBones) {
    engine::Headless app;
    Ref<engine::Object> root = Make(R"(<object>
        <TavrinMeshCombiner useOnlyMeshesWithSameMaterial="true" excludedTransforms="#Out"/>
        <object name="A"><MeshHolder mesh="cube"/><MeshRenderer material="boat"/></object>
        <object name="B" pos="5,0,0"><MeshHolder mesh="cube"/><MeshRenderer material="boat"/></object>
        <object name="Other"><MeshHolder mesh="cube"/><MeshRenderer material="glow"/></object>
        <object name="Out"><object name="C"><MeshHolder mesh="cube"/><MeshRenderer material="boat"/></object></object></object>)");
    app.Frames(1);
    Ref<engine::SkinnedRenderer> combined = root->Find<engine::SkinnedRenderer>();
    // Only A and B are merged, since Other has a different material and C lies below an excluded
    // object. The last vertex belongs to bone 1, the second part. The bounds reach 5.5 because B
    // sits at 5 and its cube extends half a unit further.
    EXPECT_EQ(combined->Bones.size(), 2u);
    EXPECT_EQ(combined->SharedMesh->bones.back().bones[0], 1);
    EXPECT_NEAR(combined->SharedMesh->bounds.Max().x, 5.5, 0.01);
    // A merged part must stop drawing by itself, or it would show twice; the parts left out go on
    // drawing.
    for (auto [part, draws] : {std::pair("B", false), {"Other", true}, {"Out/C", true}})
        EXPECT_EQ(root->ChildNamed(part)->Find<engine::MeshRenderer>()->Enabled(), draws) << part;
}

TEST(BattleEffects, PropsDoTheirOneThing) {
    using Thing = const Ref<engine::Object>&;
    // Conditions are read once, after the given seconds. Those with a delay of 1 are looked at
    // after 1.2, when the reference must be empty. The flare ends at 0.25 of its maximum of 2,
    // which is 0.5. The map point of diameter 10 is 100 away, where a view of 90 degrees spans
    // 200: it takes a twentieth, and 36 is a twentieth of 720.
    const struct {
        const char* components;
        float seconds;
        bool (*holds)(Thing);
    } cases[] = {
        {R"(<TimeOutDestroy delaytime="1"/>)", 1.2f, [](Thing o) { return !o; }},
        {R"(<LensFlare/><TimeOutDestroyFlare delaytime="1"/>)", 1.2f, [](Thing o) { return !o; }},
        {R"(<Body/><Chunk delaytime="1"/>)", 1.2f, [](Thing o) { return !o; }},
        {R"(<Body/><Chunk forcesMultiplayer="60"/>)", 0.5f, [](Thing o) { return o->Place().Position().z > 5; }},
        {R"(<LensFlare/><FlareFXController brightnessCurve="0:1 1:0.25" maxBright="2"/>)", 2,
         [](Thing o) { return o->Find<engine::LensFlare>()->brightness == 0.5f; }},
        {R"(<Body useGravity="false"/><SphereCollider/><Explosion/>)", 0.1f,
         [](Thing o) { return o->Find<engine::Body>()->AngularVelocity().z > 0; }},
        {R"(<MapPoint camera="#" worldTransform="#Buoy" uiTransform="#Mark" diameter="10"/><Camera fieldOfView="90"/>
            <object name="Buoy" pos="0,0,100"/><object name="Mark" rect="centre 5x5"/>)",
         0.1f,
         [](Thing o) { return std::abs(o->ChildNamed("Mark")->Find<engine::UiTransform>()->Width() - 36) < 0.1f; }},
        {R"(<ShipTrusters trusterReference="#Jet"><list field="trusterHolders"><ShipTrusterHolder trusterTransform="#Mount"/>
            </list></ShipTrusters><object name="Mount"/><object name="Jet"><ShipTruster/></object>)",
         0.1f,
         [](Thing o) {
             // The message makes the jet's copy below its mount. It has to rest until its holder
             // is switched on.
             o->Send("InstanceTrusters");
             bool rested = !o->ChildNamed("Mount/Jet")->IsActive();
             o->Find<ShipTrusters>()->Holders()[0].SetActive(true);
             return rested && o->ChildNamed("Mount/Jet")->IsActive();
         }},
        {R"(<ClipPlayer clips="wreck_list" playsAutomatically="false"/><ShipAnimation><list field="animStates">
            <ShipAnimState animRoot="#" animationName="wreck_list" triggerOn="BattleMode_On"/></list></ShipAnimation>)",
         0.1f,
         [](Thing o) {
             // The end of a battle is sent first, to show that it doesn't start the clip; only the
             // start of one does.
             o->Send("OnBattleEnd");
             bool rested = !o->Find<engine::ClipPlayer>()->IsPlaying();
             o->Send("OnBattleStart");
             return rested && o->Find<engine::ClipPlayer>()->IsPlaying();
         }},
    };
    engine::Headless app;
    for (const auto& one : cases) {
        // The text lives in a temporary that ends with this statement, so Make must be done with
        // it by then.
        Ref<engine::Object> object = Make(Format("<object>{}</object>", one.components).Std().c_str());
        app.Run(one.seconds);
        EXPECT_TRUE(one.holds(object)) << one.components;
    }
}

TEST(BattleEffects, AWhaleDiesOfTheThirdShotAndRises) {
    engine::Headless app;
    Ref<engine::Object> whale =
        Make(R"(<object pos="0,-40,0"><TriggerForProjectile/><WhaleAnimationsController/></object>)");
    // Two shots leave the whale at -40, and the third lifts it by 25 to -15. The heights are
    // compared exactly, so the rise has to be complete within the five seconds.
    for (float height : {-40.f, -40.f, -15.f}) {
        whale->Find<TriggerForProjectile>()->externallCollision();
        app.Run(5);
        EXPECT_EQ(whale->Place().Position().y, height);
    }
}

} // namespace effectsTest
