#include "engine/core/Headless.h"
#include "engine/input/InputFeed.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/battle/controls/SimpleJoystick.h"
#include "game/battle/controls/StickControl.h"

#include <gtest/gtest.h>

using engine::TouchPhase;

class Sticks : public testing::Test {
protected:
    template <class T> Ref<T> Show(const std::string& inside) {
        std::string xml = "<object name='Root'><Canvas/><CanvasScaler/><Raycaster/>" + inside + "</object>";
        root = engine::Templates::FromText(xml)->Copy();
        app.Frames(1);
        return root->Find<T>(engine::Down);
    }
    void Finger(TouchPhase phase, Vec2 at, int finger = 1) {
        engine::InputFeed::Touch(finger, phase, at);
        app.Frames(1);
    }
    static constexpr Vec2 Middle{960, 540};
    engine::Headless app{1920, 1080};
    Ref<engine::Object> root;
};

TEST_F(Sticks, TheJoystickGivesNothingInItsDeadZonesAndOnLockedAxes) {
    auto stick = Show<SimpleJoystick>(R"(<object name="Base" rect="centre 300x300">
        <SimpleJoystick joystickBase="#." joystickPoint="#Knob"/><object name="Knob" rect="centre 100x100"/></object>)");
    Finger(TouchPhase::Began, Middle);
    const std::pair<Vec2, Vec2> cases[] = {
        {{40, 0}, {0, 0}}, {{60, 0}, {0.6f, 0}}, {{-60, 30}, {-0.6f, 0}}, {{300, -400}, {0.6f, -0.8f}}};
    for (auto [offset, direction] : cases) {
        Finger(TouchPhase::Moved, Middle + offset);
        EXPECT_LT(Distance(stick->GetDirection(), direction), 1e-3f) << offset.x << "," << offset.y;
    }
    stick->SetAxisLocked(true, false);
    app.Frames(1);
    EXPECT_EQ(stick->GetDirection(), Vec3(0, -1, 0));
    Finger(TouchPhase::Cancelled, Middle);
    EXPECT_EQ(stick->GetDirection(), Vec3());
}

TEST_F(Sticks, AStickFollowsOneFingerFromWhereItWentDown) {
    auto stick = Show<StickControl>(R"(<object name="Area" rect="stretch">
        <StickControl stick="#Knob" socle="#Base" deadZone="10"/>
        <object name="Base" rect="centre 200x200"/><object name="Knob" rect="centre 50x50"/></object>)");
    Finger(TouchPhase::Began, {300, 300});
    Finger(TouchPhase::Moved, {309, 300});
    EXPECT_EQ(stick->ControlValue(), Vec2());
    Finger(TouchPhase::Began, Middle, 2);
    Finger(TouchPhase::Moved, {300, 800});
    EXPECT_EQ(stick->ControlValue(), Vec2(0, 1));
    EXPECT_EQ(root->ChildNamed("Area/Knob")->Place().Position(), Vec3(300, 408, 0));

    root->SetActive(false); // the finger is lifted unseen
    Finger(TouchPhase::Ended, {300, 800});
    root->SetActive(true);
    app.Frames(2);
    EXPECT_FALSE(stick->IsTouchActive());
    EXPECT_FALSE(root->ChildNamed("Area/Knob")->IsActive());
}

TEST_F(Sticks, ASwipeLooksAroundUnlessItBeganOnAControl) {
    auto stick = Show<StickControl>(R"(<object name="Buttons" rect="right 300"/>
        <object name="Lever" rect="left 300"><Image/></object>
        <object name="Area" rect="stretch"><StickControl slideMode="true" sensivity="2,1" aimButtonsControl="#../Buttons"/></object>)");
    for (auto [from, value] : {std::pair{1800.f, Vec2()}, {100.f, Vec2()}, {940.f, Vec2(40, 10)}}) {
        Finger(TouchPhase::Began, {from, 530});
        Finger(TouchPhase::Moved, Middle);
        EXPECT_EQ(stick->ControlValue(), value) << from;
        app.Frames(1);
        EXPECT_EQ(stick->ControlValue(), Vec2());
        Finger(TouchPhase::Ended, Middle);
    }
}
