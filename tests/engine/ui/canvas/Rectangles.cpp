/*
 * Checks where elements of an interface end up: from the placement in a template, after their
 * setters are called, when the window changes size, and inside layout groups. The tests build a
 * small canvas from template text and compare rectangles measured from the lower left corner of
 * the parent, with y pointing up. Placements and setters count at once, while layout groups do
 * their work in a frame or when Rebuild is called. Tables hold the cases, so a new one needs just
 * another entry.
 */
#include "engine/core/Headless.h"
#include "engine/render/Screen.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/LayoutElement.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

// Where a child of a 400x300 parent lies, from the parent's lower left corner.
struct RectCase {
    const char* placement;
    Rect expected;
};

// BoundsIn and Rect both count from the parent's origin, which need not be its corner; the
// difference does away with it. Scale is included: a 100x60 child scaled by 2 is 200x120.
Rect InParent(const UiTransform& place) {
    Rect bounds = place.BoundsIn(*place.ParentRect()), parent = place.ParentRect()->Rect();
    return {bounds.x - parent.x, bounds.y - parent.y, bounds.width, bounds.height};
}

// A failure is reported with a line in here, so what has to tell which case it was.
void ExpectRect(const Rect& rect, const Rect& expected, const std::string& what) {
    EXPECT_NEAR(rect.x, expected.x, 0.01) << what;
    EXPECT_NEAR(rect.y, expected.y, 0.01) << what;
    EXPECT_NEAR(rect.width, expected.width, 0.01) << what;
    EXPECT_NEAR(rect.height, expected.height, 0.01) << what;
}

Ref<Object> OnCanvas(const std::string& inner) {
    return Templates::FromText("<object name=\"Ui\"><Canvas/><CanvasScaler/>" + inner + "</object>")->Copy();
}

TEST(UiRectangles, FollowFromWhatTemplatesSay) {
    Headless app;
    // The four numbers after stretch are left, top, right and bottom: 10,20,30,40 leaves 400 - 10
    // - 30 = 360 by 300 - 20 - 40 = 240, starting at (10, 40). With anchors, size is added to the
    // area they span: half of 400 less 10 is 190. A pivot of 1,0 puts the right edge on the anchor
    // at x = 100, so a width of 40 starts at 60.
    const RectCase cases[] = {
        {R"(rect="stretch")", {0, 0, 400, 300}},
        {R"(rect="stretch 10,20,30,40")", {10, 40, 360, 240}},
        {R"(rect="top 90")", {0, 210, 400, 90}},
        {R"(rect="left 50")", {0, 0, 50, 300}},
        {R"(rect="right 50 at -10,0")", {340, 0, 50, 300}},
        {R"(rect="centre 100x60")", {150, 120, 100, 60}},
        {R"(rect="bottom-right 100x60 at -24,24")", {276, 24, 100, 60}},
        {R"(rect="top 100x60 at 0,-8")", {150, 232, 100, 60}},
        {R"(anchors="0,0,0.5,1" pivot="0,0" at="5,5" size="-10,-10")", {5, 5, 190, 290}},
        {R"(anchors="0.25,0.5" pivot="1,0" at="0,0" size="40x20")", {60, 150, 40, 20}},
        {R"(rect="centre 100x60" scale="2,2,1")", {100, 90, 200, 120}},
    };
    for (const RectCase& one : cases) {
        Ref<Object> ui = OnCanvas(std::string(R"(<object name="Box" rect="centre 400x300"><object name="Child" )") +
                                  one.placement + "/></object>");
        ExpectRect(InParent(UiTransform::Of(*ui->ChildNamed("Box/Child"))), one.expected, one.placement);
    }
    // An unknown word and a corner with one number instead of two are refused while the text is
    // read, before any copy is made.
    EXPECT_THROW(Templates::FromText(R"(<object name="Wrong" rect="middle 100x60"/>)"), FormatError);
    EXPECT_THROW(Templates::FromText(R"(<object name="Wrong" rect="top-left 100"/>)"), FormatError);
}

TEST(UiRectangles, KeepTheirPromisesWhenWritten) {
    Headless app(1920, 1080);
    Ref<Object> ui =
        OnCanvas(R"(<object name="Box" rect="stretch"><object name="Child" rect="stretch 10,10,10,10"/></object>)");
    auto& box = UiTransform::Of(*ui->ChildNamed("Box"));
    auto& child = UiTransform::Of(*ui->ChildNamed("Box/Child"));

    child.SetLowerLeftOffset({100, 50}); // the upper right corner stays
    // The child reached from 10 to 1910 and from 10 to 1070, so 1810 and 1020 are left.
    ExpectRect(InParent(child), {100, 50, 1810, 1020}, "lower left offset");
    child.SetSize({200, 100});
    EXPECT_EQ(child.Size(), Vec2(200, 100));
    child.SetPosition({960, 540, 0}); // in pixels, since it is an overlay
    EXPECT_EQ(child.Position().XY(), Vec2(960, 540));
    box.SetUpperRightOffset({-960, 0}); // half as wide: what is tied to it follows at once
    // The child is anchored to both sides of the box, so its width is kept as a difference: 200 -
    // 1920 = -1720. With a box of 960 that makes -760; sizes below zero are not clamped.
    EXPECT_EQ(child.Size(), Vec2(-760, 100));

    child.SetAnchors({0, 0});
    child.SetPivot({0, 0});
    child.SetAnchoredPosition({100, 100});
    child.SetSizeDelta({50, 50});
    // The lower and left edges belong to the rectangle, the upper and right ones do not, so
    // neighbours that touch never both contain a point.
    EXPECT_TRUE(child.Contains({100, 100}));
    EXPECT_TRUE(child.Contains({149.9f, 100}));
    EXPECT_FALSE(child.Contains({150, 120}));
    EXPECT_FALSE(child.Contains({120, 150}));
    child.SetSizeDelta({NAN, 10});
    // One NAN refuses the whole value, the valid 10 included.
    EXPECT_EQ(child.SizeDelta(), Vec2(50, 50));
    EXPECT_EQ(child.ToLocal(Vec2(110, 120)), Vec2(10, 20));
}

// Sees the canvas in its own OnCreated.
class MeasuresEarly : public Behaviour {
public:
    Vec2 size;

protected:
    // Runs while the template is being copied, before the first frame, so the canvas must know its
    // size by then.
    void OnCreated() override { size = UiTransform::Of(*this).ParentSize(); }
};
COMPONENT(MeasuresEarly)

TEST(UiRectangles, TakeThePlaceOfOrdinaryOnes) {
    Headless app;
    Ref<Object> sign = Object::Create("sign"), lamp = Object::Create("lamp", sign);
    lamp->Place().SetLocalPosition({1, 2, 3});
    EXPECT_EQ(lamp->Place().Position(), Vec3(1, 2, 3));
    sign->Add<Canvas>()->SetKind(CanvasKind::world);
    sign->Place().SetPosition({10, 0, 0});
    // 10 + 1: the lamp keeps its offset and its parent although the sign became a canvas in
    // between.
    EXPECT_EQ(lamp->Place().Position(), Vec3(11, 2, 3));
}

TEST(UiRectangles, UnitsOfACanvasFollowTheWindow) {
    Headless app(1440, 720); // 2:1, two thirds of 1080
    Ref<Object> ui = OnCanvas(R"(<object name="Box" rect="top-right 90x60"><MeasuresEarly/></object>)");
    // The height counts as 1080 units, so a unit is 720 / 1080 = 2/3 of a pixel and 1440 pixels
    // are 2160 units. The box of 90x60 units therefore covers 60x40 pixels.
    EXPECT_EQ(ui->Find<MeasuresEarly>(Down)->size, Vec2(2160, 1080));
    auto corners = UiTransform::Of(*ui->ChildNamed("Box")).WorldCorners();
    ExpectRect(Rect::Between(corners[0].XY(), corners[2].XY()), {1380, 680, 60, 40}, "corner in pixels");
    Screen::SetWindowSize(1080, 1080);
    Vec2 heard; // whoever hears of it can measure
    Screen::OnResized.Subscribe(ui.Get(), [&] { heard = UiTransform::Of(*ui).Size(); });
    app.Frames(1);
    // A height of 1080 units would leave a width of 1080, less than the 1440 of 4:3. So the width
    // is set to 1440 and the height grows along with it.
    EXPECT_EQ(heard, Vec2(1440, 1440)); // never narrower than at 4:3
}

struct LayoutCase {
    const char* what;
    const char* group;    // attributes and element of the group, 400x300
    const char* children; // each named A, B, C
    // In the order A, B, C; an empty one is not checked, as for a child that is switched off.
    std::vector<Rect> expected;
};

// The first case needs 100 + 20 + 60 = 180 of 400, so it starts at 110; B is inactive and takes
// neither room nor spacing. In the second, A takes 100 and the other 300 are shared 1 to 2. In the
// third, both get their minimum of 100, and the last 100 are shared by what each still lacks, 200
// to 100: A gets 166.7, B 133.3.
TEST(LayoutGroups, PlaceTheirChildren) {
    Headless app;
    // In a LayoutElement, -1 leaves a direction unset. The grid has room for two cells of 150, as
    // a third would need 470 of 390, so C starts a new row at 300 - 10 - 100 - 20 - 100 = 70. The
    // inner list is 10 + 40 + 5 + 40 = 95 high, and B follows 10 below it.
    const LayoutCase cases[] = {
        {"own sizes, centred",
         R"(<HorizontalLayout padding="10" spacing="20" align="centre"/>)",
         R"(<object name="A" rect="centre 100x50"/><object name="B" rect="stretch" active="false"/>
            <object name="C" rect="bottom 60x100"/>)",
         {{110, 125, 100, 50}, {}, {230, 100, 60, 100}}},
        {"flexible ones share what is left",
         R"(<HorizontalLayout expand="height"/>)",
         R"(<object name="A"><LayoutElement preferred="100,-1"/></object><object name="B"><LayoutElement flexible="1,0"/></object>
            <object name="C"><LayoutElement flexible="2,0"/></object>)",
         {{0, 0, 100, 300}, {100, 0, 100, 300}, {200, 0, 200, 300}}},
        {"too little room: down to the minimum",
         R"(<VerticalLayout expand="width"/>)",
         R"(<object name="A"><LayoutElement preferred="-1,300" minimum="-1,100"/></object>
            <object name="B"><LayoutElement preferred="-1,200" minimum="-1,100"/></object>
            <object name="C" rect="top-left 10x10"><LayoutElement ignore="true"/></object>)",
         {{0, 300 - 500 / 3.f, 400, 500 / 3.f}, {0, 0, 400, 400 / 3.f}, {0, 290, 10, 10}}},
        {"a grid wraps",
         R"(<GridLayout cellSize="150,100" spacing="10,20" padding="5,10,5,10"/>)",
         R"(<object name="A"/><object name="B"/><object name="C"/>)",
         {{5, 190, 150, 100}, {165, 190, 150, 100}, {5, 70, 150, 100}}},
        {"a list in a list is as high as its rows",
         R"(<VerticalLayout spacing="10"/>)",
         R"(<object name="A" rect="centre 200x1"><FitContent width="false"/><VerticalLayout spacing="5" padding="0,10,0,0"/>
              <object rect="centre 50x40"/><object rect="centre 50x40"/></object><object name="B" rect="centre 30x30"/>)",
         {{0, 205, 200, 95}, {0, 165, 30, 30}}},
    };
    for (const LayoutCase& one : cases) {
        Ref<Object> ui = OnCanvas(std::string(R"(<object name="Box" rect="centre 400x300">)") + one.group +
                                  one.children + "</object>");
        // The groups place their children during a frame; before it, the rectangles are still
        // those of the template.
        app.Frames(1);
        const char* names[] = {"Box/A", "Box/B", "Box/C"};
        for (size_t i = 0; i < one.expected.size(); i++) {
            if (one.expected[i] == Rect()) continue;
            ExpectRect(InParent(UiTransform::Of(*ui->ChildNamed(names[i]))), one.expected[i],
                       std::string(one.what) + ": " + names[i]);
        }
        ui->Destroy();
    }
}

TEST(LayoutGroups, AWrappedTextGrowsWhenItsPanelGetsNarrower) {
    Headless app;
    Ref<Object> ui = OnCanvas(R"(<object name="Box" rect="centre 900x300"><object name="Text" rect="top 10">
        <FitContent width="false"/><Text size="30" wrap="true" text="A boat that leans into its turns and leaves bubbles"/></object></object>)");
    auto& box = UiTransform::Of(*ui->ChildNamed("Box"));
    auto& text = UiTransform::Of(*ui->ChildNamed("Box/Text"));
    app.Frames(1);
    float oneLine = text.Height();
    EXPECT_GT(oneLine, 30);
    box.SetWidth(300);
    app.Frames(1);
    // A third of the width needs more than two lines, and FitContent passes the new height on to
    // the rectangle.
    EXPECT_GT(text.Height(), 2 * oneLine);
}

TEST(LayoutGroups, LookAgainWhenSomethingChanged) {
    Headless app;
    Ref<Object> ui = OnCanvas(R"(<object name="Box" rect="centre 400x300"><VerticalLayout/>
        <object name="A" rect="centre 10x50"/><object name="B" rect="centre 10x50"/></object>)");
    app.Frames(1);
    auto& a = UiTransform::Of(*ui->ChildNamed("Box/A"));
    auto& b = UiTransform::Of(*ui->ChildNamed("Box/B"));
    EXPECT_FLOAT_EQ(InParent(b).y, 200);
    a.SetHeight(100);
    app.Frames(1);
    // A now takes the upper 100 of 300, so B with its 50 starts at 150.
    EXPECT_FLOAT_EQ(InParent(b).y, 150);
    a.Owner().Destroy();
    Layout::Rebuild(*b.ParentRect()); // at once, and without those that leave
    EXPECT_FLOAT_EQ(InParent(b).y, 250);
    ui->ChildNamed("Box")->Find<LayoutGroup>()->SetEnabled(false);
    b.SetAnchoredPosition({50, -60});
    app.Frames(2);
    // A group that is switched off no longer overwrites what is set by hand.
    EXPECT_EQ(b.AnchoredPosition(), Vec2(50, -60));
}

} // namespace
