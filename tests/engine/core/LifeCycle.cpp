/*
 * Drives objects and components through Headless and checks the order of their callbacks and the
 * behaviour of the object tree. LifeLog writes each callback with its object's name to a shared
 * list; Heard joins the notes into one text and empties the list, so each expectation covers what
 * happened since the last reading. Where a test needs a callback to do something, it sets
 * LifeLog::Act, which runs inside that callback. The last test does without LifeLog and checks
 * places, parents and the order of siblings.
 */
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/core/Tags.h"
#include "engine/core/Time.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// One list for all objects, so that the order between them shows as well.
std::vector<std::string> heard;

// Notes each of its callbacks, and does on one of them what a test asks for.
class LifeLog : public Behaviour {
public:
    static inline std::function<void(LifeLog&, const std::string&)> Act;
    int number = 0;
    void Reset(int to) { number = to; }

protected:
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnDisabled() override { Note("disabled"); }
    void OnStarted() override { Note("started"); }
    void OnPhysicsStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDestroyed() override { Note("destroyed"); }

private:
    void Note(const std::string& what) {
        // The note is written before Act runs, so whatever Act sets off is listed after its cause.
        heard.push_back(Owner().Name().Std() + " " + what);
        if (Act) Act(*this, what);
    }
    Ref<Object> _friend;
};
COMPONENT(LifeLog, FIELD(number), FIELD(_friend), HANDLER(Reset))

class LifeCycle : public testing::Test {
protected:
    LifeCycle() { heard.clear(); }
    // Act holds references to locals of the finished test. The app is destroyed only after this
    // body, so a callback at that time must find no Act.
    ~LifeCycle() override { LifeLog::Act = nullptr; }
    static std::string Heard() {
        std::string all;
        for (const std::string& one : std::exchange(heard, {})) all += (all.empty() ? "" : ", ") + one;
        return all;
    }
    Headless app;
};

TEST_F(LifeCycle, GoesThroughItsCallbacksInOrder) {
    Ref<LifeLog> log = Object::Create("a")->Add<LifeLog>();
    EXPECT_EQ(Heard(), "a created, a enabled");
    app.Frames();
    // Here one call of Frames brings two physics steps and one frame, and started comes before the
    // first step.
    EXPECT_EQ(Heard(), "a started, a step, a step, a frame, a late");
    log->SetEnabled(false);
    app.Frames();
    log->SetEnabled(true);
    log->Owner().Destroy();
    EXPECT_TRUE(log) << "it stays until the end of the frame";
    app.Frames();
    // Nothing lies between disabled and enabled, since a disabled component takes no part in a
    // frame. Being enabled again does not repeat started, and Destroy leaves the component one
    // more full frame.
    EXPECT_EQ(Heard(), "a disabled, a enabled, a step, a step, a frame, a late, a disabled, a destroyed");
    EXPECT_FALSE(log);
    EXPECT_THROW(log->Owner(), NullError);
}

TEST_F(LifeCycle, WakesWholeTreesAtOnce) {
    Ref<Object> parent = Object::Create("p");
    // Switched off before anything is added, so that no callback can come until the whole tree
    // wakes.
    parent->SetActive(false);
    parent->Add<LifeLog>();
    Object::Create("c", parent)->Add<LifeLog>();
    Ref<Object> off = Object::Create("off", parent);
    off->SetActive(false);
    off->Add<LifeLog>()->Reset(3); // public functions work before that
    EXPECT_EQ(Heard(), "");
    parent->SetActive(true);
    // The whole tree is created before any of it is enabled, so an OnEnabled may rely on the
    // others having had OnCreated. The object off is inactive by itself and stays silent.
    EXPECT_EQ(Heard(), "p created, c created, p enabled, c enabled");
    parent->SetActive(false);
    EXPECT_EQ(Heard(), "p disabled, c disabled");
    parent->SetActive(true);
    app.Frames();
    // Created is not repeated, and started has waited for the first frame. Each phase goes through
    // all objects before the next begins.
    EXPECT_EQ(
        Heard(),
        "p enabled, c enabled, p started, c started, p step, c step, p step, c step, p frame, c frame, p late, c late");

    // The function gets the copy before it wakes, so its first note already carries the new name.
    Ref<Object> copy = parent->Copy({.before = [](Object& made) {
        EXPECT_EQ(Heard(), "") << "before any callback";
        made.SetName("copy");
    }});
    EXPECT_EQ(Heard(), "copy created, c created, copy enabled, c enabled");
    // The number is copied even though the original component has not had its OnCreated.
    EXPECT_EQ(copy->ChildNamed("off")->Find<LifeLog>()->number, 3);
    parent->DestroyNow();
    EXPECT_EQ(Heard(), "p disabled, c disabled, p destroyed, c destroyed");
    EXPECT_FALSE(off);
}

TEST_F(LifeCycle, MadeInAFrameItStartsInItAndRunsInTheNext) {
    Object::Create("a")->Add<LifeLog>();
    app.Frames();
    Heard();
    Ref<LifeLog> made;
    LifeLog::Act = [&](LifeLog& log, const std::string& what) {
        // Without the test for made, each later frame of a would create another b.
        if (what == "frame" && !made) made = Object::Create("b")->Add<LifeLog>();
        if (what == "started") Object::Create("c"); // one pass goes on until none is pending
    };
    app.Frames();
    // Created during the frame pass, b gets no frame of its own yet, but it is started in time for
    // the late pass.
    EXPECT_EQ(Heard(), "a step, a step, a frame, b created, b enabled, b started, a late, b late");
    app.Frames();
    EXPECT_EQ(Heard(), "a step, b step, a step, b step, a frame, b frame, a late, b late");
}

TEST_F(LifeCycle, SurvivesWhatCallbacksDo) {
    ExpectError("on purpose");
    LifeLog::Act = [&](LifeLog& log, const std::string& what) {
        // The object's name decides what its callback does, so one pass meets an error, a
        // destroyed object and a destroyed component.
        if (what == "frame" && log.Owner().Name() == "throws") throw Error("on purpose");
        if (what == "frame" && log.Owner().Name() == "ends") log.Owner().DestroyNow();
        if (what == "frame" && log.Owner().Name() == "leaves") log.Destroy();
        if (what == "created" && log.Owner().Name() == "shy") log.Owner().SetActive(false);
        // This runs while the object is being destroyed, and adds a child to its parent at that
        // moment.
        if (what == "disabled" && log.Owner().Name() == "ends")
            Object::Create("last words", log.Owner().Parent())->Add<LifeLog>();
    };
    Ref<Object> all = Object::Create("all");
    for (const char* name : {"throws", "ends", "leaves", "shy", "plain"}) Object::Create(name, all)->Add<LifeLog>();
    EXPECT_FALSE(all->ChildNamed("shy")->IsActive());
    Heard();
    app.Frames(2);
    // This local text hides the shared list of the same name until the test ends.
    std::string heard = Heard();
    // The error of the first object does not keep the next one from its frame.
    EXPECT_NE(heard.find("throws frame, ends frame, ends disabled, last words created"), heard.npos) << heard;
    EXPECT_EQ(heard.find("shy"), heard.npos) << heard;
    EXPECT_NE(heard.find("throws late"), heard.npos) << "only that callback ended";
    EXPECT_FALSE(all->ChildNamed("leaves")->Find<LifeLog>());
    all->ChildNamed("plain")->Destroy();
    EXPECT_FALSE(all->ChildNamed("plain")) << "child lists skip it at once";
    // Left are throws, leaves, shy and last words; leaves lost only its component.
    EXPECT_EQ(all->Place().ChildCount(), 4);
    LifeLog::Act = [&](LifeLog& log, const std::string& what) {
        if (what == "destroyed" && all) all->DestroyNow(); // from within
    };
    // The child's OnDestroyed destroys its parent, so that destruction begins while the child's
    // own is still under way.
    all->Place().Child(0).Owner().DestroyNow();
    EXPECT_FALSE(all);
}

TEST_F(LifeCycle, MovesWithinTheHierarchy) {
    Ref<Object> a = Object::Create("a"), b = Object::Create("b"), child = Object::Create("child", a);
    a->Place().SetPosition({10, 0, 0});
    a->Place().SetEuler({0, 90, 0});
    b->Place().SetLocalScale({2, 2, 2});
    child->Place().SetLocalPosition({0, 0, 5});
    // Turned by 90 degrees about y, the parent's z axis points along the world's x, which gives 10
    // + 5 = 15.
    EXPECT_TRUE((child->Place().Position() - Vec3(15, 0, 0)).Length() < 1e-4f);
    child->Place().Watch(Watcher::Physics);
    int moved = 0;
    auto count = [&](Transform& place) { moved += &place == &child->Place(); };
    Transform::EachMoved(Watcher::Physics, count);
    // The second pass finds nothing, as a move is reported once. The two moves of the parent that
    // follow count as one.
    Transform::EachMoved(Watcher::Physics, count);
    a->Place().Move({0, 1, 0});
    a->Place().Move({0, 1, 0});
    Transform::EachMoved(Watcher::Physics, count);
    EXPECT_EQ(moved, 2) << "once at first, once for its parent";

    child->Place().SetParent(&b->Place());
    // A change of parent keeps the place in the world and recalculates the local values: beneath a
    // scale of 2, a local scale of 0.5 keeps the size of 1.
    EXPECT_TRUE((child->Place().Position() - Vec3(15, 2, 0)).Length() < 1e-4f);
    EXPECT_NEAR(child->Place().Euler().y, 90, 1e-3f);
    EXPECT_NEAR(child->Place().LocalScale().x, 0.5f, 1e-5f);
    // The child already lies beneath b, so this would close a ring.
    EXPECT_THROW(b->Place().SetParent(&child->Place()), Error);
    for (int i = 0; i < 3; i++) Object::Create(Format("n{}", i), b);
    child->Place().SetSiblingIndex(99);
    // An index past the end means the last place, which is 3 among four children.
    EXPECT_EQ(child->Place().SiblingIndex(), 3);
    child->Place().SetSiblingIndex(1);
    EXPECT_EQ(b->Place().Child(0).Owner().Name(), "n0");
    EXPECT_EQ(b->Place().Child(2).Owner().Name(), "n1");
    EXPECT_EQ(Scenes::FindNamed("b/child"), child);
    b->SetActive(false);
    EXPECT_FALSE(Scenes::FindNamed("child"));
    // These are a, b, child and n0 to n2; the inactive ones count because the call asks for them.
    EXPECT_EQ(Scenes::All<Transform>(AlsoInactive).size(), 6u);
    child->Place().SetParent(nullptr);
    // The child was inactive only through b, so leaving b is enough to make it active.
    EXPECT_TRUE(child->IsActiveInHierarchy());
}

} // namespace
