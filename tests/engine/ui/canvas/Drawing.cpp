/*
 * Watches how a canvas draws: which graphics build their triangles anew in a frame, in what order
 * they are listed, and how finely letters are rendered. The graphics of the test write their names
 * into a shared string as they build, and a helper empties it, runs one frame and returns what was
 * added. The other tests move elements between two copies of the same picture and scale a text.
 */
#include "engine/core/Headless.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/canvas/Graphic.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace {

using namespace engine;

std::string built; // names of the graphics whose triangles were made

class Drawn : public Graphic {
    void Build(Mesh2D& mesh) override {
        // Noted before the throw, so a graphic that fails is still seen to have been built.
        built += Owner().Name().Std();
        mesh.Quad(Place().Rect(), {}, {});
        if (Owner().Name() == "Bad") throw Error("no shape");
    }
};
COMPONENT(Drawn, BASE(Graphic))

constexpr const char* Picture = R"(
<object name="Ui"><Canvas/><CanvasScaler/>
  <object name="A" rect="stretch"><Drawn/><CanvasGroup/>
    <object name="B" rect="centre 100x100"><Drawn/></object>
    <object name="C" rect="top 50"><Drawn/></object>
    <object name="Inner" rect="stretch"><Canvas order="3"/><object name="D" rect="centre 10x10"><Drawn/></object></object>
  </object>
  <object name="E" rect="centre 10x10"><Drawn/></object>
</object>)";

TEST(CanvasDrawing, BuildsOnlyWhatChanged) {
    ExpectError("no shape");
    Headless app;
    Ref<Object> ui = Templates::FromText(Picture)->Copy();
    auto graphic = [&](const char* path) { return ui->ChildNamed(path)->Find<Graphic>(); };
    // Sorts the single letters, not the names, so that the order of building does not matter.
    // Capitals come first: B and Bad give "BBad" either way.
    auto frame = [&] {
        built.clear();
        app.Frames(1);
        std::sort(built.begin(), built.end());
        return built;
    };
    EXPECT_EQ(frame(), "ABCDE");
    EXPECT_EQ(frame(), "");
    graphic("A/B")->SetColour({1, 0, 0});
    ui->ChildNamed("A")->Find<CanvasGroup>()->SetAlpha(0.5f);
    graphic("E")->Place().SetAnchoredPosition({300, 0});
    graphic("E")->FadeAlpha(0, 0.1f);
    EXPECT_EQ(frame(), "") << "looks and places need no new triangles";
    graphic("A/B")->Redraw();
    EXPECT_EQ(frame(), "B");
    // A gets narrower and C with it. B and D hang on centres and keep their size, so they may move
    // without being built again.
    graphic("A")->Place().SetUpperRightOffset({-100, 0}); // C is tied to both sides
    EXPECT_EQ(frame(), "AC");
    app.Run(0.2f);
    EXPECT_EQ(graphic("E")->RendererAlpha(), 0);

    Ref<Canvas> outer = ui->Find<Canvas>(), inner = ui->ChildNamed("A/Inner")->Find<Canvas>();
    // Lower orders come first: Inner has 3 and therefore follows.
    EXPECT_EQ(Canvas::All(), std::vector<Canvas*>({outer.Get(), inner.Get()}));
    inner->SetOrder(0); // from now on it is drawn in its place
    EXPECT_EQ(frame(), "");
    // Parents come before their children and siblings in their order. D has joined the list, as
    // Inner no longer has an order of its own.
    EXPECT_EQ(outer->Graphics(), std::vector<Graphic*>({graphic("A").Get(), graphic("A/B").Get(), graphic("A/C").Get(),
                                                        graphic("A/Inner/D").Get(), graphic("E").Get()}));
    // Moves C before B and, with Inner switched off, takes D out of the list. Neither calls for
    // new triangles, so the next frame builds just the two that were told to redraw.
    ui->ChildNamed("A/C")->Place().SetSiblingIndex(0);
    inner->SetEnabled(false);
    ui->ChildNamed("E")->SetName("Bad");
    graphic("Bad")->Redraw(); // one that fails does not spoil the others
    graphic("A/B")->Redraw();
    EXPECT_EQ(frame(), "BBad");
    EXPECT_EQ(outer->Graphics(), std::vector<Graphic*>({graphic("A").Get(), graphic("A/C").Get(), graphic("A/B").Get(),
                                                        graphic("Bad").Get()}));
}

TEST(CanvasDrawing, SurvivesMovesBetweenCanvases) {
    Headless app;
    Ref<Object> ui = Templates::FromText(Picture)->Copy(), other = Templates::FromText(Picture)->Copy();
    app.Frames(1);
    Ref<Object> moved = ui->ChildNamed("A/B");
    moved->Place().SetParent(&other->Place(), KeepLocal);
    ui->SetActive(false); // its own order is not looked at again
    app.Frames(1);
    // B became the last child of the other Ui and is therefore drawn last there.
    EXPECT_EQ(other->Find<Canvas>()->Graphics().back(), moved->Find<Graphic>().Get());
    moved->Destroy();
    app.Frames(2);
    ui->SetActive(true);
    app.Frames(1);
    // A, C and E: B is gone, and D belongs to the canvas of Inner.
    EXPECT_EQ(ui->Find<Canvas>()->Graphics().size(), 3u);
}

TEST(CanvasDrawing, TextsHaveThePixelsOfTheSizeAtWhichTheyAreShown) {
    Headless app;
    Ref<Object> ui = Templates::FromText(R"(<object name="Ui"><Canvas/><CanvasScaler/>
        <object name="Tile" rect="centre 200x60"><object name="Name" rect="stretch"><Text text="H" size="40"/></object></object>
    </object>)")
                         ->Copy();
    auto pixels = [&](float scale) { // that the letter takes of the page of letters
        ui->ChildNamed("Tile")->Place().SetLocalScale(Vec3(scale));
        app.Frames(1);
        // Corners 0 and 2 lie opposite each other, so their v differs by the height of the letter
        // as a share of the page. The ratio of two such heights is that of their pixels while the
        // page keeps its size.
        const auto& corners = ui->ChildNamed("Tile/Name")->Find<Graphic>()->BuiltMesh().vertices;
        return corners.empty() ? 0 : std::abs(corners[2].uv.y - corners[0].uv.y);
    };
    float plain = pixels(1);
    EXPECT_GT(plain, 0);
    EXPECT_NEAR(pixels(1.5f) / plain, 1.5f, 0.1f) << "a selected one is no blurred one";
    EXPECT_EQ(pixels(1), plain);
}

} // namespace
