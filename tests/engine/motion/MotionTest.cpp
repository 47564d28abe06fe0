#include "engine/core/Headless.h"
#include "engine/core/Time.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/PathFollower.h"
#include "engine/motion/Tween.h"
#include "engine/templates/TemplateReader.h"
#include "engine/templates/Templates.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class MotionLog : public Behaviour {
public:
    float width = 0;
    bool lit = false;
    static inline std::string heard;
    void Hear(const String& what) { heard += what.Std() + " "; }
};
COMPONENT(MotionLog, FIELD(width), FIELD(lit), HANDLER(Hear))

struct LogsExit : StateBehaviour {
    void OnExit(Animator& animator) override { MotionLog::heard += "left "; }
};
DATA(LogsExit, BASE(StateBehaviour))

class MotionTest : public testing::Test {
protected:
    MotionTest() { MotionLog::heard.clear(); }
    Headless app;
    Ref<Object> object = Object::Create("Moved");
    float X() const { return object->Place().LocalPosition().x; }
};

Ref<MotionClip> ClipOf(const char* xml) { return MotionClip::Read(*SceneFile::Parse(xml, "test clip"), "test"); }

} // namespace

TEST_F(MotionTest, TweensLeadFromWhereTheyFindTheValueToTheEnd) {
    int done = 0;
    Tween tween = Tween::LocalX(object, 10, 1).Delay(0.5f).Ease(Ease::Linear).OnDone(object.Get(), [&] { done++; });
    app.Run(0.4f);
    object->Place().SetLocalPosition({4, 0, 0}); // still waits
    app.Run(0.6f);
    EXPECT_NEAR(X(), 7, 0.5f);
    object->SetActive(false); // goes on all the same
    app.Run(0.6f);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(done, 1);
    EXPECT_FALSE(tween.IsPlaying());
}

TEST_F(MotionTest, WhoWaitsForATweenGoesOnWhenItsCallThrows) {
    ExpectError("ended by an exception");
    Ref<Ending> ended = Tween::LocalX(object, 10, 0.2f).OnDone(object.Get(), [] { throw Error("no"); }).Ended();
    app.Run(0.5f);
    EXPECT_TRUE(ended->HasEnded());
}

TEST_F(MotionTest, TweensStopAndEndWithTheirObject) {
    int done = 0;
    Tween killed = Tween::LocalX(object, 10, 1).OnDone(object.Get(), [&] { done++; });
    app.Run(0.5f);
    float x = X();
    killed.Kill();
    app.Run(1);
    EXPECT_EQ(X(), x);
    EXPECT_EQ(done, 0);
    Tween finished =
        Tween::LocalX(object, 20, 1).Loop(Endless, LoopKind::Restart).OnDone(object.Get(), [&] { done++; });
    finished.Finish();
    EXPECT_EQ(X(), 20);
    EXPECT_EQ(done, 1);
    Tween::LocalX(object, 0, 1).OnDone(object.Get(), [&] { done++; });
    Tween::Sequence().Append(Tween::LocalY(object, 5, 1)).Pause(1).OnDone(object.Get(), [&] { done++; });
    object->Destroy();
    app.Run(3);
    EXPECT_EQ(done, 1);
}

TEST_F(MotionTest, ASequenceKilledInItsFirstFrameDoesNotHarmLaterTweens) {
    Tween::Sequence().Append(Tween::LocalX(object, 10, 1)).Append(Tween::LocalX(object, 0, 1)).Kill();
    app.Frames();
    int done = 0;
    for (int i = 0; i < 6; i++) Tween::LocalY(object, 1, 0.1f).OnDone(object.Get(), [&] { done++; });
    app.Run(1);
    EXPECT_EQ(done, 6);
}

TEST_F(MotionTest, SequencesPlayTheirPartsAgainInEachRound) {
    std::string order;
    Tween::Sequence()
        .Append(Tween::LocalX(object, 10, 1).Ease(Ease::Linear).OnDone(object.Get(), [&] { order += "x"; }))
        .Join(Tween::LocalY(object, 4, 0.5f).OnDone(object.Get(), [&] { order += "y"; }))
        .Append(Tween::LocalX(object, 0, 0))
        .Pause(1)
        .Insert(1.5f, Tween::Scale(object, Vec3(2), 0.5f))
        .Loop(2)
        .OnDone(object.Get(), [&] { order += "!"; });
    app.Run(0.75f);
    EXPECT_NEAR(X(), 7.5f, 0.5f);
    EXPECT_EQ(order, "y");
    app.Run(2);
    EXPECT_NEAR(X(), 7.5f, 0.5f); // the second round
    EXPECT_EQ(object->Place().LocalScale(), Vec3(1));
    app.Run(2);
    EXPECT_EQ(order, "yxyx!");
    EXPECT_EQ(object->Place().LocalScale(), Vec3(2));
}

TEST_F(MotionTest, ScaleOfTimeHoldsAllButRealTweens) {
    Time::Scale = 0;
    Tween::LocalX(object, 10, 0.5f);
    Tween::LocalY(object, 10, 0.5f).RealTime();
    app.Run(1);
    Time::Scale = 1;
    EXPECT_EQ(object->Place().LocalPosition(), Vec3(0, 10, 0));
}

TEST_F(MotionTest, ClipsMoveFieldsOfChildrenAndCallHandlers) {
    auto child = Object::Create("Panel", object);
    auto log = child->Add<MotionLog>();
    object->Add<MotionLog>();
    ClipMotion motion(ClipOf(R"(<clip length="1" loop="true">
        <track path="Panel" field="MotionLog.width" keys="0:0 0.5:10 1:0"/>
        <track path="Panel" field="MotionLog.lit" keys="0:false 0.25:true"/>
        <track field="Transform.scale" keys="0:1,1,1 1:3,3,3"/>
        <event time="1" call="Hear" argument="end"/> <event time="0" call="Hear" argument="start"/></clip>)"),
                      *object);
    motion.Apply(1.25f);
    EXPECT_EQ(log->width, 5);
    EXPECT_TRUE(log->lit);
    EXPECT_EQ(object->Place().LocalScale(), Vec3(1.5f));
    motion.RaiseEvents(-1, 1.5f, *object);
    EXPECT_EQ(MotionLog::heard, "start end start ");
    for (const char* damaged :
         {"<clip length=\"0\"/>", "<clip length=\"1\"><track field=\"A.b\" keys=\"1:0 0:0\"/></clip>",
          "<clip length=\"1\"><trick/></clip>"})
        EXPECT_THROW(ClipOf(damaged), FormatError);
}

TEST_F(MotionTest, AnimatorsFollowTheirGraph) {
    object->Add<MotionLog>();
    auto animator = object->Add<Animator>();
    animator->SetTrigger("Close"); // before it has a graph
    animator->SetGraph(AnimatorGraph::Read(*SceneFile::Parse(R"(<animator start="Open">
        <state name="Open"><LogsExit/></state> <state name="Closed"/> <state name="Locked"/>
        <go from="Open" to="Closed" when="Close"/> <go from="Closed" to="Locked" when="!Free"/>
        <go from="Locked" to="Open" when="Free"/></animator>)",
                                                             "test animator"),
                                           "test"));
    animator->SetBool("Free", true);
    EXPECT_EQ(animator->StateName(), "Open");
    app.Frames(3);
    EXPECT_EQ(animator->StateName(), "Closed"); // the trigger is used up
    EXPECT_EQ(MotionLog::heard, "left ");
    animator->SetBool("Free", false);
    app.Frames(2);
    EXPECT_EQ(animator->StateName(), "Locked");
    object->SetActive(false);
    animator->Play("Closed");
    object->SetActive(true);
    EXPECT_EQ(animator->StateName(), "Open");
}

TEST_F(MotionTest, FollowersPassTheTriggersOfTheirPath) {
    auto path = object->Add<Path>();
    path->SetPoints({Vec3(0, 0, 0), Vec3(10, 0, 0), Vec3(40, 0, 0)});
    EXPECT_NEAR(path->Length(), 40, 0.1f);
    EXPECT_NEAR(path->PointAt(0.5f).x, 20, 0.5f); // by distance, not by points
    auto follower = Templates::FromText("<object name=\"Follower\"><PathFollower/></object>", "Follower")
                        ->Copy()
                        ->Find<PathFollower>();
    int passed = 0;
    follower->AddTrigger(0.5f, [&] { passed++; });
    follower->SetProgress(0.6f);
    follower->SetProgress(0.4f);
    follower->SetProgress(0.7f);
    EXPECT_EQ(passed, 2);
}
