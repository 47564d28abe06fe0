/*
 * Checks the arithmetic of leading and spreading shots, then the missile, the beams and the attack
 * line that move or draw over time. The first two tests call plain functions and compare numbers.
 * The others build small objects in a headless engine, let frames or hand-made steps pass, and
 * read positions and line points.
 */
#include "engine/core/Headless.h"
#include "engine/maths/Maths.h"
#include "engine/render/LineRenderer.h"
#include "engine/templates/Templates.h"
#include "game/battle/weapons/AdvancedMissile.h"
#include "game/battle/weapons/MathUtils.h"
#include "game/battle/weapons/Projectile.h"
#include "game/battle/weapons/beams/AttackLine.h"
#include "game/battle/weapons/beams/WeaponBeam.h"

#include <gtest/gtest.h>

TEST(Ballistics, TheLeadMeetsTheTarget) {
    // The target starts 400 ahead and the shot flies at 100. Crossing at 60 gives 5 seconds, for
    // 500 squared is 400 squared plus 300 squared; fleeing at 60 leaves a closing speed of 40, so
    // 10. Zero stands both for a target at rest and for one that the shot can't reach.
    const struct {
        Vec3 velocity;
        float time;
    } cases[] = {{{60, 0, 0}, 5},  {{0, 0, 60}, 10}, {{0, 0, -100}, 2}, {{}, 0},
                 {{0, 0, 100}, 0}, {{100, 0, 0}, 0}, {{150, 0, 0}, 0}};
    for (const auto& one : cases)
        EXPECT_NEAR(Projectile::FirstOrderInterceptTime(100, {0, 0, 400}, one.velocity), one.time, 1e-3);
    // The full lead would be 5 seconds at 60, or 300; the last argument of 0.5 halves it to 150.
    EXPECT_NEAR(Projectile::FirstOrderIntercept({}, {}, 100, {0, 0, 400}, {60, 0, 0}, 0.5f).x, 150, 0.1);
}

TEST(Ballistics, FragmentsSpreadInRings) {
    // Counts the directions by their angle from the axis, in whole degrees, within a cone of 60.
    auto rings = [](int count) {
        std::map<int, int> byAngle;
        for (Vec3 way : MathUtils::SampleUniformlyWithinCone(Pi / 3, count, Vec3::Up(), Vec3::Forward(), Vec3::Right()))
            byAngle[engine::RoundToInt(engine::Angle(way, Vec3::Forward()))]++;
        return byAngle;
    };
    EXPECT_EQ(rings(7), (std::map<int, int>{{0, 1}, {30, 3}, {60, 3}}));
    // The outermost ring takes what is left: 14 less two rings of 6 leaves 2.
    EXPECT_EQ(rings(14), (std::map<int, int>{{20, 6}, {40, 6}, {60, 2}}));
    // The cones must return exactly the count asked for, even 0, whereas the sphere may return
    // more: 6 for 5.
    for (int count = 0; count < 40; count++) {
        Vec3 x = Vec3::Right(), y = Vec3::Up(), z = Vec3::Forward();
        EXPECT_EQ(std::ssize(MathUtils::SampleUniformlyWithinCone(1, count, y, z, x)), count);
        EXPECT_EQ(std::ssize(MathUtils::SampleUniformlyWithinConeSpherical(count, y, z, x)), count);
    }
    EXPECT_EQ(MathUtils::SampleUniformlyWithinSphere(5).size(), 6u);
}

TEST(Ballistics, AMissileTurnsToItsTargetWhileItHasFuel) {
    engine::Headless app;
    Ref<AdvancedMissile> missile = engine::Object::Create("Missile")->Add<AdvancedMissile>();
    missile->SetTarget(engine::Object::Create("Target"));
    missile->target->Place().SetPosition({1000, 0, 0});
    app.Frames(2);
    for (int step = 0; step < 45; step++) missile->DoUpdate();
    EXPECT_GT(missile->Place().Forward().x, 0.99f);
    EXPECT_GT(missile->Place().Position().x, 45);

    // With canFall set, the missile must ignore that its target is now elsewhere: it keeps its
    // heading and still gains more than 30 along x.
    missile->canFall = true;
    missile->target->Place().SetPosition({0, 0, -1000});
    Vec3 from = missile->Place().Position();
    for (int step = 0; step < 45; step++) missile->DoUpdate();
    EXPECT_GT(missile->Place().Forward().x, 0.99f);
    EXPECT_GT(missile->Place().Position().x - from.x, 30);
}

TEST(Beams, LightUpOneAfterTheOtherAndEndAtWhatTheyHit) {
    engine::Headless app;
    Ref<engine::Object> gun = engine::Templates::FromText(R"(<object>
        <Weapon firePoint="#A #B"/><WeaponBeam beamReference="#Beam"/>
        <object name="A"/><object name="B"/><object name="Beam" active="false"><LineRenderer/></object>
        <object name="Wall" pos="0,0,50"><BoxCollider size="9,9,2"/></object>
        <object name="Line"><AttackLine/></object></object>)")
                                  ->Copy();
    // Finds the beam below a fire point, or nothing while that point hasn't fired yet.
    auto beam = [&](const char* point) { return gun->ChildNamed(point)->Find<engine::LineRenderer>(engine::Down); };
    gun->Find<WeaponBeam>()->Fire(1);
    app.Run(1);
    ASSERT_TRUE(beam("A"));
    EXPECT_FALSE(beam("B"));
    // The wall is 2 thick and centred at 50, so the beam ends at its near face, 49.
    EXPECT_NEAR(beam("A")->points.back().z, 49, 0.1);
    EXPECT_EQ(gun->Find<WeaponBeam>()->GetImpactedObject(), gun->ChildNamed("Wall"));
    EXPECT_FALSE(gun->ChildNamed("Line")) << "it has no owner";
    app.Run(1);
    EXPECT_TRUE(beam("B"));
}

TEST(AttackLine, FollowsItsTargetAndFadesAway) {
    engine::Headless app;
    Ref<engine::Object> root = engine::Templates::FromText(R"(<object name="Root"><object name="Target"/>
        <object name="Line"><LineRenderer/><AttackLine lineRenderer="#" lineRendererOuther="#Spark" timeMax="1"/>
          <object name="Spark"><LineRenderer/></object></object></object>)")
                                   ->Copy();
    Ref<AttackLine> line = root->Find<AttackLine>(engine::Down);
    engine::Transform& target = root->ChildNamed("Target")->Place();
    line->SetDrawTarget(&root->Place(), &target);
    // The target moves only after it was handed over, so the line has to follow the transform and
    // not a position read once.
    target.SetPosition({0, 0, 100});
    app.Run(0.5f);
    EXPECT_EQ(line->LineRenderer->points.back(), Vec3(0, 0, 100));
    // At half of timeMax the outer line's first point is about halfway to the target, near 50.
    // After 1.1 seconds in all, the line is gone.
    EXPECT_NEAR(line->LineRendererOuther->points.front().z, 50, 8);
    app.Run(0.6f);
    EXPECT_FALSE(line);
}
