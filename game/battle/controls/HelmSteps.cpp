// Driver steps that play a battle as a person does, through keys and mouse alone, and one that only looks:
//
//     look at OBJECT       moves the mouse until it is under the crosshair
//     sail to OBJECT       steers with the keys until the vessel is there; the throttle is the caller's
//     fight SECONDS        turns to the nearest enemy, aims and fires, until none is afloat
//     view X,Y,Z to X,Y,Z  puts the camera there, and hides the interface
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/drive/Driver.h"
#include "engine/input/InputFeed.h"
#include "engine/maths/Maths.h"
#include "engine/render/Camera.h"
#include "engine/ui/canvas/Canvas.h"
#include "game/battle/cameras/CameraControl.h"
#include "game/battle/cameras/CameraTargetingControl.h"
#include "game/battle/player/PlayerController.h"

namespace helmSteps {

using namespace engine;

constexpr float Patience = 90; // seconds

static Vec3 PlaceOf(const std::string& name) {
    Ref<Object> object = Scenes::FindNamed(name);
    if (!object) throw Error(Format("there is no {}", name).Std());
    return object->Place().Position();
}

// Degrees to the right and up.
static Vec2 Bearing(const Transform& from, Vec3 point) {
    Vec3 way = point - from.Position(), ahead = from.Forward();
    const Vec3 level(1, 0, 1);
    return {SignedAngle(ahead * level, way * level, Vec3::Up()), Angle(ahead, Vec3::Up()) - Angle(way, Vec3::Up())};
}

static float Aim(Vec3 point) {
    constexpr float CountsADegree = 3;
    Vec2 off = Bearing(CameraControl::Instance->Camera->Place(), point);
    InputFeed::MouseMotion(off * CountsADegree);
    return off.Length();
}

static void Steer(Vec3 point) {
    const Transform& vessel = PlayerController::GlobalPlayer->Place();
    float right = Bearing(vessel, point).x, up = point.y - vessel.Position().y;
    InputFeed::Key(Key::D, right > 4);
    InputFeed::Key(Key::A, right < -4);
    InputFeed::Key(Key::Space, up > 6);
    InputFeed::Key(Key::C, up < -6);
}

// Lets frames pass until `step` says that it is done.
static void Keep(Driver& driver, float seconds, const std::function<bool()>& step) {
    for (auto end = Time::Game + seconds; !step(); driver.NextFrame())
        if (Time::Game > end) throw Error(Format("it was not done after {} s", seconds).Std());
    for (Key key : {Key::D, Key::A, Key::Space, Key::C, Key::MouseLeft}) InputFeed::Key(key, false);
    driver.NextFrame();
}

static std::optional<Vec3> NearestEnemy() {
    const PlayerController& own = *PlayerController::GlobalPlayer;
    Vec3 here = own.Place().Position();
    std::optional<Vec3> nearest;
    for (const Ref<PlayerController>& other : PlayerController::PlayerList) {
        Vec3 there = other->Place().Position();
        if (other->IsDead() || other->GetTeam() == own.GetTeam()) continue;
        if (!nearest || Distance(here, there) < Distance(here, *nearest)) nearest = there;
    }
    return nearest;
}

static const DriveStep look("look", [](DriveWords& words) {
    if (!words.Take("at")) throw FormatError("\"at OBJECT\" is missing");
    return [name = words.Next("an object")](Driver& driver) {
        Keep(driver, Patience, [&] { return Aim(PlaceOf(name)) < 1; });
    };
});

static const DriveStep sail("sail", [](DriveWords& words) {
    if (!words.Take("to")) throw FormatError("\"to OBJECT\" is missing");
    return [name = words.Next("an object")](Driver& driver) {
        Keep(driver, Patience, [goal = PlaceOf(name)] {
            const Transform& vessel = PlayerController::GlobalPlayer->Place();
            Steer(goal);
            Aim(vessel.Position() + vessel.Forward() * 500);
            return Distance(vessel.Position(), goal) < 50;
        });
    };
});

static const DriveStep fight("fight", [](DriveWords& words) {
    return [seconds = words.Seconds()](Driver& driver) {
        Keep(driver, seconds, [] {
            std::optional<Vec3> enemy = PlayerController::GlobalPlayer ? NearestEnemy() : std::nullopt;
            if (!enemy) return true;
            Steer(*enemy);
            InputFeed::Key(Key::MouseLeft, Aim(*enemy) < 5 && Time::FrameNumber % 30 < 15);
            return false;
        });
    };
});

static const DriveStep view("view", [](DriveWords& words) {
    Vec3 from = TextForm<Vec3>::Read(words.Next("a place"));
    if (!words.Take("to")) throw FormatError("\"to X,Y,Z\" is missing");
    return [from, to = TextForm<Vec3>::Read(words.Next("a place"))](Driver& driver) {
        Scenes::Find<CameraTargetingControl>()->SetStatus(false);
        CameraControl::Instance->Camera->Place().SetPositionAndRotation(from, LookRotation(to - from));
        for (Canvas* canvas : std::vector(Canvas::All())) canvas->SetEnabled(false);
        driver.NextFrame();
    };
});

} // namespace helmSteps
