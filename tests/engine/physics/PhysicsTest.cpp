#include "engine/physics/Physics.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Layers.h"
#include "engine/core/Time.h"
#include "engine/maths/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/templates/Templates.h"

#include <gtest/gtest.h>

using namespace engine;

namespace physicstest {

// Writes down what it was told, as "Mine+Boat" for an enter, "=" for a stay and "-" for an exit.
class Diary : public Behaviour {
public:
    static inline std::string lines;
    std::function<void()> onEnter;

protected:
    void Write(char kind, Object& other) {
        if (!lines.empty()) lines += ' ';
        lines += Owner().Name().Std() + kind + other.Name().Std();
    }
    void OnTriggerEnter(Collider& other) override {
        Write('+', other.Owner());
        if (onEnter) onEnter();
    }
    void OnTriggerStay(Collider& other) override { Write('=', other.Owner()); }
    void OnTriggerExit(Collider& other) override { Write('-', other.Owner()); }
    void OnCollisionEnter(const Collision& collision) override {
        Write('>', *collision.Object());
        last = collision;
    }
    void OnCollisionExit(const Collision& collision) override { Write('<', *collision.Object()); }

public:
    Collision last;
};
COMPONENT(Diary)

std::string Told() { return std::exchange(Diary::lines, ""); }

Ref<Object> Thing(const char* name, Vec3 at, Ref<Object> parent = {}) {
    Ref<Object> object = Object::Create(name, parent);
    object->Place().SetPosition(at);
    return object;
}
Ref<BoxCollider> Box(const char* name, Vec3 at, Vec3 size = Vec3(1), bool trigger = false) {
    Ref<BoxCollider> box = Thing(name, at)->Add<BoxCollider>();
    box->SetSize(size);
    box->SetIsTrigger(trigger);
    return box;
}
Ref<Body> Floating(Ref<Object> object) {
    Ref<Body> body = object->Add<Body>();
    body->SetUseGravity(false);
    return body;
}
std::string NameOf(const std::optional<Hit>& hit) { return hit ? hit->Object()->Name().Std() : "none"; }
void ExpectNear(Vec3 found, Vec3 wanted, float most = 0.02f) {
    EXPECT_LT(Distance(found, wanted), most)
        << found.x << "," << found.y << "," << found.z << " for " << wanted.x << "," << wanted.y << "," << wanted.z;
}

} // namespace physicstest
using namespace physicstest;

TEST(PhysicsBody, ReachesTheSpeedThatTheDragRuleGives) {
    Headless app;
    Ref<Object> boat = Thing("Boat", {});
    Ref<Body> body = Floating(boat);
    boat->Add<BoxCollider>();
    body->SetMass(40);
    body->SetDrag(0.8f);
    body->SetAngularDrag(3);
    body->SetInertia(Vec3(100));
    float share = 0.8f * Time::Step, turnShare = 3 * Time::Step;
    for (int i = 0; i < 400; i++) {
        body->AddForce({0, 0, 400}, Continuous, Local);
        body->AddTorque({0, 0, 100});
        Frame::Run(Time::Step);
    }
    EXPECT_NEAR(body->Velocity().z, (1 / share - 1) * (400 / 40.f * Time::Step), 0.08f);
    EXPECT_NEAR(body->AngularVelocity().z, (1 / turnShare - 1) * Time::Step, 1e-4f);

    body->SetVelocity({NAN, 0, 0}); // peers send such things
    body->AddForce({INFINITY, 0, 0});
    boat->Place().SetPosition({0, NAN, 0});
    app.Run(0.1f);
    EXPECT_TRUE(boat->Place().Position().IsFinite() && body->Velocity().IsFinite());
}

TEST(PhysicsBody, FallsAndComesToRestOnTheGround) {
    Headless app;
    Box("Ground", {0, -0.5f, 0}, {50, 1, 50})->Owner().Add<Diary>();
    Ref<Object> crate = Thing("Crate", {0, 3, 0}), lamp = Thing("Lamp", {0, 4, 0}, crate);
    crate->Add<Body>();
    crate->Add<BoxCollider>();
    lamp->Add<SphereCollider>(); // a second part
    Ref<Diary> diary = crate->Add<Diary>();
    app.Run(0.5f);
    EXPECT_NEAR(crate->Place().Position().y, 3 - 9.81f / 8, 0.05f);
    app.Run(2);
    EXPECT_NEAR(crate->Place().Position().y, 0.5f, 0.03f);
    EXPECT_EQ(Told(), "Ground>Crate Crate>Ground");
    ExpectNear(diary->last.normal, {0, 1, 0});
    EXPECT_EQ(diary->last.own->Owner().Name(), "Crate");
    EXPECT_NEAR(diary->last.relativeVelocity.y, std::sqrt(2 * 9.81f * 2.5f), 0.3f);
}

TEST(PhysicsTriggers, TellTheirObjectAndTheBodysAlsoWhenAllIsMovedByCode) {
    Headless app;
    Ref<BoxCollider> zone = Box("Zone", {}, Vec3(10), true);
    zone->Owner().Add<Diary>();
    Ref<Object> boat = Thing("Boat", {20, 0, 0}), hull = Thing("Hull", {20, 0, 0}, boat);
    Floating(boat)->SetKinematic(true);
    boat->Add<Diary>();
    hull->Add<Diary>(); // has no body of its own: nothing is told to it
    hull->Add<CapsuleCollider>();
    Box("Rock", {}); // scenery inside of scenery: nothing
    Frame::Run(Time::Step);
    EXPECT_EQ(Told(), "");
    boat->Place().SetPosition({5.4f, 0, 0});
    Frame::Run(Time::Step);
    EXPECT_EQ(Told(), "Zone+Hull Boat+Zone");
    Frame::Run(Time::Step);
    EXPECT_EQ(Told(), "Zone=Hull Boat=Zone");
    boat->Place().SetPosition({6, 0, 0});
    Frame::Run(Time::Step);
    EXPECT_EQ(Told(), "Zone-Hull Boat-Zone");

    // Switched off or destroyed inside: no exit, and whoever comes back enters anew.
    boat->Place().SetPosition({});
    Frame::Run(Time::Step);
    boat->SetActive(false);
    Told();
    Frame::Run(Time::Step);
    EXPECT_EQ(Told(), "");
    boat->SetActive(true);
    Frame::Run(Time::Step);
    EXPECT_EQ(Told(), "Zone+Hull Boat+Zone");
    boat->Destroy();
    app.Run(0.1f);
    EXPECT_EQ(Told().find('-'), std::string::npos);
}

TEST(PhysicsTriggers, WhatACallbackSwitchesOffIsToldNoMore) {
    Headless app;
    Ref<Object> boat = Thing("Boat", {});
    Floating(boat);
    boat->Add<SphereCollider>();
    boat->Add<Diary>();
    Ref<BoxCollider> mine = Box("Mine", {}, Vec3(2), true), pickup = Box("Pickup", {}, Vec3(2), true);
    mine->Owner().Add<Diary>()->onEnter = [&] { boat->SetActive(false); };
    pickup->Owner().Add<Diary>();
    app.Run(0.1f);
    EXPECT_EQ(Told(), "Mine+Boat");
}

TEST(PhysicsLayers, ThatDoNotCollideLetThrough) {
    Headless app;
    Box("Ground", {0, -0.5f, 0}, {50, 1, 50})->Owner().SetLayer(Layers::Named("Ground"));
    Ref<Object> crate = Thing("Crate", {0, 1, 0}), ghost = Thing("Ghost", {5, 1, 0});
    for (const Ref<Object>& object : {crate, ghost}) {
        object->Add<Body>();
        object->Add<SphereCollider>();
    }
    ghost->SetLayer(Layers::Named("Triggers"));
    app.Run(2);
    EXPECT_GT(crate->Place().Position().y, 0.4f);
    EXPECT_LT(ghost->Place().Position().y, -5);
}

TEST(PhysicsQueries, FindTheNearestOfWhatCounts) {
    Headless app;
    Box("Wall", {0, 0, 10}, {4, 4, 1})->Owner().SetLayer(Layers::Named("Foreground"));
    Box("Zone", {0, 0, 5}, Vec3(2), true);
    Ref<Object> boat = Thing("Boat", {0, 0, 20}), hull = Thing("Hull", {0, 0, 20}, boat);
    hull->Add<SphereCollider>()->SetRadius(2);
    Vec3 ahead(0, 0, 3);

    auto hit = Physics::Ray({}, ahead);
    EXPECT_EQ(NameOf(hit), "Zone");
    EXPECT_NEAR(hit->distance, 4, 1e-3f);
    hit = Physics::Ray({}, ahead, 100, Layers::Everything, Triggers::Ignore);
    EXPECT_EQ(NameOf(hit), "Wall");
    ExpectNear(hit->point, {0, 0, 9.5f});
    ExpectNear(hit->normal, {0, 0, -1});
    EXPECT_EQ(NameOf(Physics::Ray({}, ahead, 9, ~Layers::Of("Default"))), "none");
    hit = Physics::Ray({}, ahead, 100, Layers::Of("Default"), Triggers::Ignore);
    EXPECT_EQ(NameOf(hit), "Hull");
    EXPECT_EQ(hit->Root(), boat);
    EXPECT_NEAR(hit->distance, 18, 1e-3f);
    hit = Physics::Line({}, {0, 0, 30}, Layers::Everything, Triggers::Hit,
                        [](Collider& collider) { return collider.Owner().Name() != "Zone"; });
    EXPECT_EQ(NameOf(hit), "Wall");
    EXPECT_EQ(NameOf(Physics::Ray({0, 0, 20}, ahead)), "none"); // from inside
    EXPECT_EQ(NameOf(Physics::Ray({0, NAN, 0}, ahead)), "none");

    boat->Place().SetPosition({0, 0, 7}); // counts on the next line
    EXPECT_EQ(NameOf(Physics::Ray({}, ahead, 100, Layers::Everything, Triggers::Ignore)), "Hull");
    ExpectNear(hull->Find<Collider>()->Bounds().centre, {0, 0, 7});
    ExpectNear(hull->Find<Collider>()->Closest({0, 10, 7}), {0, 2, 7});
    ExpectNear(hull->Find<Collider>()->Closest({0, 1, 7}), {0, 1, 7});
}

TEST(PhysicsQueries, SweepsSkipWhatTheyBeginIn) {
    Headless app;
    Box("Near", {0, 0, 1}, Vec3(2));
    Box("Far", {0, 1.5f, 50}, Vec3(2));
    auto hit = Physics::Sphere({}, 1, {0, 0, 1}, 200);
    ASSERT_EQ(NameOf(hit), "Far");
    EXPECT_NEAR(hit->distance, 49 - std::sqrt(0.75f), 0.02f);
    ExpectNear(hit->point, {0, 0.5f, 49}, 0.05f);
    EXPECT_EQ(NameOf(Physics::Sphere({}, 0.4f, {0, 0, 1}, 200)), "none"); // passes below
    // A capsule as tall as the sea, as projectiles use it, is no less exact.
    for (float x : {1.4f, 1.6f}) {
        hit = Physics::Capsule({x, -2000, 10}, {x, 2000, 10}, 0.5f, {0, 0, 1}, 100);
        EXPECT_EQ(NameOf(hit), x < 1.5f ? "Far" : "none");
        EXPECT_NEAR(hit ? hit->distance : 38.7f, 38.7f, 0.02f);
    }
}

TEST(PhysicsQueries, BoxGivesAllInOrderOfCreation) {
    Headless app;
    std::vector<Ref<BoxCollider>> boxes;
    for (float x : {0.9f, -0.9f, 0.f, 5.f}) boxes.push_back(Box("Box", {x, 0, 0}));
    auto found = Physics::Box({}, Vec3(0.5f));
    EXPECT_EQ(found, (std::vector<Ref<Collider>>{boxes[0], boxes[1], boxes[2]}));
    EXPECT_EQ(Physics::Box({}, Vec3(0.35f)).size(), 1u);
    EXPECT_EQ(Physics::Box({}, Vec3(0.35f), Quat::Euler(0, 45, 0)).size(), 3u); // its corners reach them
}

TEST(PhysicsMeshes, AreHitAsTheyAreScaledAndStopBodies) {
    Headless app;
    Ref<Mesh> slope = New<Mesh>(); // a ramp that rises along x
    slope->vertices = {{0, 0, 0}, {0, 0, 1}, {1, 1, 0}, {1, 1, 1}};
    slope->triangles = {0, 1, 2, 2, 1, 3};
    slope->Changed();
    Ref<Object> ramp = Thing("Ramp", {10, 0, 0});
    ramp->Place().SetLocalScale({20, 10, 20});
    ramp->Add<MeshCollider>()->SetMesh(slope);
    auto hit = Physics::Ray({20, 50, 10}, {0, -1, 0});
    ASSERT_EQ(NameOf(hit), "Ramp");
    ExpectNear(hit->point, {20, 5, 10});
    ExpectNear(hit->normal, Vec3(-1, 2, 0).Normalized());
    ExpectNear(ramp->Find<Collider>()->Ray({20, 0, 10}, {0, 1, 0})->normal, Vec3(1, -2, 0).Normalized()); // from below
    hit = Physics::Sphere({20, 50, 10}, 1, {0, -1, 0}, 100);
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 45 - std::sqrt(1.25f), 0.05f);

    Ref<Object> ball = Thing("Ball", {28, 11, 10});
    ball->Add<MeshCollider>()->SetMesh(Mesh::Named("sphere"));
    ball->Add<Body>(); // from now on its hull counts, which is solid
    EXPECT_FALSE(Physics::Line({28, 11, 10}, {28, 11.2f, 10}));
    app.Run(2);
    EXPECT_LT(ball->Place().Position().x, 25);
    EXPECT_GT(ball->Place().Position().y, 0);
}

TEST(PhysicsBody, TakesPartsThatGrowWhileTheyMove) {
    Headless app;
    Ref<Object> boat = Thing("Boat", {});
    boat->Add<Body>()->SetUseGravity(false);
    Ref<Object> tower = Thing("Tower", {0, 1, 0}, boat);
    Ref<BoxCollider> shape = tower->Add<BoxCollider>();
    app.Frames(2);
    tower->Place().SetLocalScale({1, 3, 1});
    tower->Place().SetLocalPosition({0, 2, 0});
    app.Frames(2);
    EXPECT_NEAR(shape->Bounds().half.y, 1.5f, 0.1f);
}

// Steps are equal on every run: a heap of crates that fall over each other ends up at the same places to the bit.
TEST(PhysicsBody, RepeatsToTheBit) {
    auto run = [] {
        Headless app;
        Box("Ground", {0, -0.5f, 0}, {50, 1, 50});
        std::vector<Ref<Object>> crates;
        for (int i = 0; i < 30; i++) {
            crates.push_back(Thing("Crate", {static_cast<float>(i % 3) * 0.7f, 1 + static_cast<float>(i), 0}));
            crates.back()->Add<Body>();
            crates.back()->Add<BoxCollider>();
        }
        app.Run(4);
        std::vector<Vec3> places;
        for (const Ref<Object>& crate : crates) places.push_back(crate->Place().Position());
        return places;
    };
    std::vector<Vec3> first = run();
    EXPECT_EQ(first, run());
    EXPECT_GT(std::min_element(first.begin(), first.end(), [](Vec3 a, Vec3 b) { return a.y < b.y; })->y, 0.3f);
}

TEST(PhysicsQueries, RaysNeverPassThroughLargeBoxesOrHulls) {
    Headless app;
    Box("Rock", {0, 0, 0}, {300, 120, 200})->Place().SetEuler({10, 30, 0});
    Ref<CapsuleCollider> hull = Templates::FromText(R"(<object name="Hull" pos="5000,0,0" rot="90,20,0">
        <CapsuleCollider radius="4.5" height="50"/></object>)")
                                    ->Copy()
                                    ->Find<CapsuleCollider>();
    Random chance(7);
    int misses = 0;
    for (int i = 0; i < 1000; i++) {
        Vec3 from = chance.OnSphere() * 600, centre = hull->Place().Position();
        misses += NameOf(Physics::Line(from, chance.InSphere() * 55)) != "Rock";
        misses += NameOf(Physics::Line(centre + from, centre + chance.InSphere() * 4)) != "Hull";
    }
    EXPECT_EQ(misses, 0);
    EXPECT_EQ(NameOf(Physics::Ray({}, Vec3::Up())), "none"); // from inside
}

TEST(PhysicsBody, ASteadySpeedLooksSteadyAtAnyFrameRate) {
    Headless app;
    Ref<Body> body =
        Templates::FromText(R"(<object name="Boat"><Body useGravity="false" interpolate="true"/></object>)")
            ->Copy()
            ->Find<Body>();
    body->SetVelocity({0, 0, 27});
    for (double rate : {24., 50., 144.}) {
        app.Frames(2);
        for (int frame = 0; frame < 30; frame++) {
            float before = body->Place().Position().z;
            Frame::Run(1 / rate);
            EXPECT_NEAR((body->Place().Position().z - before) * rate, 27, 0.05) << rate;
        }
    }
    body->Place().SetPosition({500, 0, 0}); // moved by code, it does not slide there
    Frame::Run(1. / 144);
    ExpectNear(body->Place().Position(), {500, 0, 0}, 0.5f);
}
