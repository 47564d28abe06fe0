/*
 * Checks scrolling by wheel, finger and fling, most of it on a list that shows 100 rows with 8
 * objects. RecyclingRows listens to the view's OnChange, moves a cell from one end to the other
 * and shifts the content by a row, while the view goes on scrolling by its own speed. The
 * fixture's Step checks the cells after each frame, so a mistake shows where it happens. Position
 * runs from 1 at the top to 0 at the bottom.
 */
#include "engine/ui/widgets/ScrollView.h"

#include "engine/core/Headless.h"
#include "engine/input/InputFeed.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Text.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

constexpr int Rows = 100;
constexpr float RowHeight = 50;

// Shows 100 rows with as many objects as fit plus two: the one that left the view goes to the other end.
class RecyclingRows : public Behaviour {
public:
    std::vector<Ref<Object>> cells; // from top to bottom
    // The cells show the rows last - 7 to last, so it stays between 7 and 99.
    int last = -1;                  // row that the lowest cell shows

protected:
    void OnStarted() override {
        _view = Find<ScrollView>();
        for (int i = 0; i < 8; i++) {
            cells.push_back(Object::Create("Row", &_view->Content()->Owner()));
            UiTransform::Of(*cells.back()).SetSizeDelta({200, RowHeight});
            cells.back()->Add<Text>();
            Fill(i, ++last);
        }
        _view->OnChange.Subscribe(this, &RecyclingRows::Scroll);
    }

private:
    void Fill(int cell, int row) { cells[static_cast<size_t>(cell)]->Find<Text>()->SetText(Format("{}", row)); }
    // Moves at most one cell a call. Position falls on the way down, so a positive `moved` means
    // that later rows are wanted.
    void Scroll(Vec2 position) {
        UiTransform& view = _view->Viewport();
        float moved = _position.y - position.y;
        auto edges = [&](const Ref<Object>& cell) { return UiTransform::Of(*cell).BoundsIn(view); };
        // The top cell has left when its lower edge is above the view. As the last child it lets
        // the others slide up by a row in the layout, and lowering the content by the same 50
        // keeps them still on the screen. Without the shift the list would jump.
        if (moved > 0 && last < Rows - 1 && edges(cells.front()).y > view.Rect().Max().y) {
            std::rotate(cells.begin(), cells.begin() + 1, cells.end());
            cells.back()->Place().SetSiblingIndex(7);
            Shift(-RowHeight);
            Fill(7, ++last);
        } else if (moved < 0 && last >= 8 && edges(cells.back()).Max().y < view.Rect().y) {
            std::rotate(cells.begin(), cells.end() - 1, cells.end());
            cells.front()->Place().SetSiblingIndex(0);
            Shift(RowHeight);
            // The new top row is one before the present first, last - 7. With last at 8 the cells
            // show 1 to 8: row 0 is filled in, and last becomes 7.
            Fill(0, last-- - 8);
        }
        // The view knows just 8 rows, so the bar is set from the row number: last at 7 gives 1, 53
        // gives 0.5 and 99 gives 0.
        _view->VerticalBar()->SetValue(1 - static_cast<float>(last - 7) / (Rows - 8));
        // Read again and not taken from the argument, because Shift has moved the content. The old
        // value would give the next call a wrong direction.
        _position = _view->Position();
    }
    void Shift(float by) {
        UiTransform& content = *_view->Content();
        content.SetAnchoredPosition(content.AnchoredPosition() + Vec2(0, by));
    }

    Ref<ScrollView> _view;
    Vec2 _position{0, 1};
};
// Makes the class known by name, so that the template below can use it as an element.
COMPONENT(RecyclingRows)

class ScrollViewTest : public testing::Test {
protected:
    void SetUp() override {
        root = Templates::FromText(R"(
            <object name="Root"><Canvas/><Raycaster/>
              <object name="List" rect="bottom-left 200x300 at 100,100">
                <ScrollView content="#Content" verticalBar="#Bar" horizontal="false"/><RecyclingRows/><Image/><Clip/>
                <object name="Content" anchors="0,1,1,1" pivot="0.5,1" at="0,0" size="0,0">
                  <VerticalLayout expand="width"/><FitContent width="false"/></object>
                <object name="Bar" rect="right 10"><Scrollbar direction="up"/></object>
              </object>
            </object>)")
                   ->Copy();
        view = root->Find<ScrollView>(Down);
        rows = root->Find<RecyclingRows>(Down);
        app.Frames(3);
    }
    // A fast stroke of the finger that lets go while moving.
    void Fling(float up) {
        // The list covers 100 to 400 in height. A stroke of 200 from 130 ends at 330, and one of
        // -200 from 370 ends at 170, so the finger stays inside.
        Vec2 at{200, up > 0 ? 130.f : 370.f};
        InputFeed::Touch(1, TouchPhase::Began, at);
        Step();
        for (int i = 0; i < 4; i++) {
            at.y += up / 4;
            InputFeed::Touch(1, TouchPhase::Moved, at);
            Step();
        }
        InputFeed::Touch(1, TouchPhase::Ended, at);
        Step();
    }
    // Whatever happens, the view is full of rows in order.
    void Step() {
        app.Frames(1);
        int row = rows->last - 7;
        for (const Ref<Object>& cell : rows->cells) EXPECT_EQ(cell->Find<Text>()->GetText(), Format("{}", row++));
        if (view->IsDragged() || view->Speed().Length() > 1500) return; // one row a frame is all that such a list moves
        Rect content = view->Content()->BoundsIn(view->Viewport()), seen = view->ViewRect();
        // Near either end the content may spring past its edge, so the check is left out there.
        // Elsewhere the gap at the top or bottom may be one row at most, the one still to be
        // moved.
        if (rows->last > 8 && rows->last < Rows - 2) {
            EXPECT_LE(content.y, seen.y + RowHeight);
            EXPECT_GE(content.Max().y, seen.Max().y - RowHeight);
        }
    }

    Headless app;
    Ref<Object> root;
    Ref<ScrollView> view;
    Ref<RecyclingRows> rows;
};

} // namespace

TEST_F(ScrollViewTest, TheWheelScrollsWhatLiesUnderThePointer) {
    auto roll = [&](Vec2 at, float notches) {
        InputFeed::MouseMove(at);
        for (int i = 0; i < 10; i++) {
            InputFeed::Wheel(notches);
            app.Frames(3);
        }
    };
    // The list spans 100 to 300 in width, so the first pointer is beside it and the second over
    // it.
    roll({600, 250}, -1);
    EXPECT_EQ(rows->last, 7);
    roll({200, 250}, -1);
    EXPECT_GT(rows->last, 10);
}

TEST_F(ScrollViewTest, RecyclingListIsFlungToItsEndAndBack) {
    Fling(200);
    int before = rows->last;
    EXPECT_GT(view->Speed().y, 300);
    for (int i = 0; i < 10; i++) Step();
    EXPECT_GT(rows->last, before) << "it goes on by itself, also while rows move to the other end";

    // The bound of 60 flings ends the loop even if the list gets stuck; the check of last below
    // then fails.
    for (int fling = 0; fling < 60 && rows->last < Rows - 1; fling++) {
        Fling(200);
        for (int i = 0; i < 5; i++) Step();
    }
    // Time for the spring to come to rest, as the exact end position and zero speed are checked
    // next.
    for (int i = 0; i < 90; i++) Step();
    EXPECT_EQ(rows->last, Rows - 1);
    EXPECT_NEAR(view->Position().y, 0, 0.001f) << "it springs back to the last row";
    EXPECT_EQ(view->Speed(), Vec2());
    EXPECT_EQ(view->VerticalBar()->Value(), 0) << "what the list wrote stays";

    for (int fling = 0; fling < 60 && rows->last > 7; fling++) {
        Fling(-200);
        for (int i = 0; i < 5; i++) Step();
    }
    for (int i = 0; i < 90; i++) Step();
    EXPECT_EQ(rows->last, 7);
    EXPECT_NEAR(view->Position().y, 1, 0.001f);
}

// Cards that go sideways in a list that goes up and down: each follows its own direction.
TEST(NestedScrollView, FollowsTheDirectionOfTheFinger) {
    Headless app;
    Ref<Object> root = Templates::FromText(R"(
        <object name="Root"><Canvas/><Raycaster/>
          <object name="List" rect="bottom-left 300x300 at 100,100"><ScrollView content="#All" horizontal="false"/>
            <object name="All" rect="top-left 300x900 at 0,0">
              <object name="Cards" rect="top-left 300x200 at 0,0"><ScrollView content="#Row" vertical="false"/>
                <object name="Row" rect="top-left 900x200 at 0,0"><Image/></object>
              </object>
            </object>
          </object>
        </object>)")
                           ->Copy();
    // The search for the inner view starts at the outer one's child, so it cannot find the outer
    // one again.
    Ref<ScrollView> list = root->Find<ScrollView>(Down),
                    cards = list->Find<UiTransform>(Own)->Child(0).Find<ScrollView>(Down);
    app.Frames(2);
    // The content is 900 wide in a view of 300, so 200 of the 600 that can scroll is about a
    // third. The 10 upwards must not move the outer list at all.
    app.Drag("Cards", "by -200,10");
    EXPECT_GT(cards->Position().x, 0.1f);
    EXPECT_EQ(list->Position().y, 1);
    // Lets the cards run out, otherwise x would still change by itself during the next drag.
    app.Run(5);
    float x = cards->Position().x;
    app.Drag("Cards", "by 10,200");
    EXPECT_EQ(cards->Position().x, x);
    EXPECT_LT(list->Position().y, 0.9f);
}
