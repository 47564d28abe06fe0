/*
 * Feeds touches, mouse moves and a loss of focus into a small interface and compares what its
 * elements hear. Input goes in through InputFeed, a frame passes it on, and the logging components
 * add lines such as "Ok down" to one shared list, which the tests take and empty. Since the list
 * keeps the order, it also shows which event comes before which. Hits are asked of Raycaster
 * directly as well, without input.
 */
#include "engine/core/Headless.h"
#include "engine/input/InputFeed.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/PointerEvents.h"
#include "engine/ui/canvas/Raycaster.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

std::vector<std::string> heard; // "Ok down"

// The interfaces named here decide which events a component can take. Ok has no IDrag, for
// example, so a drag that starts on it goes on to the List around it.
template <class... Interfaces> class Logs : public Behaviour, public Interfaces... {
protected:
    void Log(const char* what) { heard.push_back(Owner().Name().Std() + " " + what); }
};

class Plate : public Graphic {
    void Build(Mesh2D& mesh) override { mesh.Quad(Place().Rect(), {}, {}); }
};
class PressLog : public Logs<IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, ISelect, IDeselect> {
    void OnPointerEnter(PointerEvent&) override { Log("enter"); }
    void OnPointerExit(PointerEvent&) override { Log("exit"); }
    void OnPointerDown(PointerEvent&) override { Log("down"); }
    void OnPointerUp(PointerEvent&) override { Log("up"); }
    void OnPointerClick(PointerEvent&) override { Log("click"); }
    void OnSelect() override { Log("select"); }
    void OnDeselect() override { Log("deselect"); }
};
class DragLog : public Logs<IDragBegin, IDrag, IDragEnd> {
    void OnDragBegin(PointerEvent&) override { Log("begin"); }
    // No sideways movement counts as left.
    void OnDrag(PointerEvent& event) override { Log(event.Delta.x > 0 ? "right" : "left"); }
    void OnDragEnd(PointerEvent&) override { Log("end"); }
};
class BeginLog : public Logs<IDragBegin> {
    void OnDragBegin(PointerEvent&) override { Log("begin"); }
};
class RightHalfOnly : public Behaviour, public IHitFilter {
    // ToLocal measures from the pivot, which for Door is the lower left corner at x = 400: 420
    // becomes 20 and is refused, 480 becomes 80 and is accepted.
    bool Accepts(Vec2 point, Camera*) override { return UiTransform::Of(*this).ToLocal(point).x > 50; }
};
COMPONENT(Plate, BASE(Graphic))
COMPONENT(PressLog)
COMPONENT(DragLog)
COMPONENT(BeginLog)
COMPONENT(RightHalfOnly)

// Two canvases over one another. On the upper one, from left to right: a list with a clipped button, a curtain that
// lets hits through, a half-open door, a plate seen from behind.
constexpr const char* Screens = R"(
<object name="Root">
  <object name="Upper"><Canvas order="5"/><Raycaster/>
    <object name="List" rect="bottom-left 200x200 at 100,100"><Plate/><Clip/><DragLog/>
      <object name="Ok" rect="bottom-left 100x100 at 50,150"><Plate/><PressLog/><BeginLog/>
        <object name="Label" rect="stretch"><Plate/></object>
      </object>
    </object>
    <object name="Curtain" rect="bottom-left 1280x100 at 0,0"><Plate/><CanvasGroup blocksHits="false"/>
      <object name="Hole" rect="left 50"><Plate/></object>
      <object name="Cord" rect="right 50"><Plate/><CanvasGroup ignoreParents="true"/></object>
    </object>
    <object name="Door" rect="bottom-left 100x100 at 400,200"><RightHalfOnly/><Plate/></object>
    <object name="Back" rect="bottom-left 100x100 at 600,200" rot="0,180,0"><Plate/></object>
    <object name="Glass" rect="stretch"><Plate hit="false"/></object>
  </object>
  <object name="Lower"><Canvas/><Raycaster/><object name="Sea" rect="stretch"><Plate/><PressLog/></object></object>
</object>)";

class Pointing : public testing::Test {
protected:
    // The list outlives each test and would otherwise still hold lines of the one before. The
    // frame lets the canvases settle before the first input.
    void SetUp() override {
        heard.clear();
        root = Templates::FromText(Screens)->Copy();
        app.Frames(1);
    }
    // Runs a frame after each step, so that the steps of a gesture are not taken together.
    void Finger(int finger, TouchPhase phase, Vec2 at) {
        InputFeed::Touch(finger, phase, at);
        app.Frames(1);
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    // Declared before root, and so destroyed after it.
    Headless app;
    Ref<Object> root;
};
using Lines = std::vector<std::string>;

TEST_F(Pointing, HitsTheFrontElementThatTakesIt) {
    // List reaches from 100 to 300 both ways, Ok from 150 to 250 across and 250 to 350 up, so
    // (170, 320) is on Ok but above the edge of List. Hole lets hits through along with its
    // Curtain, whereas Cord ignores its parents. Glass lies over all of this and takes no hits.
    const std::pair<Vec2, const char*> cases[] = {
        {{170, 260}, "Label"}, {{170, 320}, "Sea"} /* clipped away */,
        {{110, 110}, "List"},  {{110, 50}, "Sea"},
        {{20, 50}, "Sea"},     {{1270, 50}, "Cord"},
        {{420, 250}, "Sea"},   {{480, 250}, "Door"},
        {{600, 250}, "Sea"},
    };
    for (auto [point, name] : cases) {
        Ref<Graphic> hit = Raycaster::HitAt(point);
        EXPECT_EQ(hit ? hit->Owner().Name() : "nothing", name) << point.x << ", " << point.y;
    }
    root->ChildNamed("Upper")->Find<Raycaster>()->SetEnabled(false);
    EXPECT_EQ(Raycaster::HitAt({170, 260})->Owner().Name(), "Sea");
}

TEST_F(Pointing, ATapIsHeardOnceByTheNearest) {
    Finger(7, TouchPhase::Began, {170, 260});
    Finger(7, TouchPhase::Moved, {174, 260}); // a finger is never quite still
    Finger(7, TouchPhase::Ended, {174, 260});
    // The finger is on Label, which listens to nothing, so its parent Ok hears the tap. Moving by
    // 4 pixels is not yet a drag. A lifted finger is over nothing, hence the exit at the end.
    EXPECT_EQ(Heard(), Lines({"Ok enter", "Ok down", "Ok select", "Ok up", "Ok click", "Ok exit"}));

    // Both between two frames of a slow machine, and released on something else: no click.
    InputFeed::Touch(7, TouchPhase::Began, {800, 600});
    InputFeed::Touch(7, TouchPhase::Ended, {170, 260});
    app.Frames(2);
    // Ok was still selected from the first tap. The release goes to Sea, where the press began,
    // and not to Ok, which is under the finger by then.
    EXPECT_EQ(Heard(), Lines({"Sea enter", "Sea down", "Ok deselect", "Sea select", "Sea exit", "Ok enter", "Sea up",
                              "Ok exit"}));
}

TEST_F(Pointing, AListTakesTheDragFromItsButton) {
    Finger(1, TouchPhase::Began, {170, 260});
    Finger(1, TouchPhase::Moved, {190, 260});
    Finger(1, TouchPhase::Ended, {180, 260});
    // Ok hears the beginning through its BeginLog, but List is the nearest that can follow a drag.
    // Once it does, the release over Ok is no click.
    EXPECT_EQ(Heard(), Lines({"Ok enter", "Ok down", "Ok select", "Ok begin", "List begin", "List right", "List left",
                              "Ok up", "List end", "Ok exit"}));
}

TEST_F(Pointing, EveryFingerIsAPointerOfItsOwn) {
    Finger(1, TouchPhase::Began, {170, 260});
    Finger(2, TouchPhase::Began, {800, 600});
    ASSERT_EQ(Input::Touches().size(), 2u);
    EXPECT_TRUE(Input::IsOverUi(1));
    // Drops what the two presses caused; what follows is of interest alone.
    Heard();
    root->ChildNamed("Upper/List/Ok")->SetActive(false); // hears nothing more, on again or not
    app.Frames(1);
    root->ChildNamed("Upper/List/Ok")->SetActive(true);
    root->ChildNamed("Lower/Sea")->Place().SetParent(&root->ChildNamed("Upper")->Place()); // keeps its press
    Finger(2, TouchPhase::Ended, {800, 600});
    Finger(1, TouchPhase::Cancelled, {170, 260});
    Lines lines = Heard();
    EXPECT_EQ(std::count(lines.begin(), lines.end(), "Sea click"), 1);
    // Being inactive for one frame ended the press of finger 1 for good, so switching Ok on again
    // does not bring it back.
    EXPECT_EQ(std::count(lines.begin(), lines.end(), "Ok up") + std::count(lines.begin(), lines.end(), "Ok click"), 0);
}

TEST_F(Pointing, AMouseEntersAndLeavesWithoutAPress) {
    InputFeed::MouseMove({170, 260});
    app.Frames(2);
    InputFeed::MouseMove({800, 600});
    app.Frames(1);
    // Two frames at the same place give one enter, not two.
    EXPECT_EQ(Heard(), Lines({"Ok enter", "Ok exit", "Sea enter"}));
}

TEST_F(Pointing, AWindowThatLosesTheFocusClicksNothing) {
    InputFeed::MouseMove({170, 260});
    InputFeed::MouseButton(0, true);
    app.Frames(1);
    InputFeed::Focus(false);
    app.Frames(1);
    // The button counts as released, so nothing stays pressed, but without a click. The mouse has
    // not moved, so there is no exit either.
    EXPECT_EQ(Heard(), Lines({"Ok enter", "Ok down", "Ok select", "Ok up"}));
}

} // namespace
