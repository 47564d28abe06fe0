/*
 * Most of these tests build a small scene in code, run a few frames and check what came out. Those
 * that need pixels run the app offscreen, project a world point through the camera, read the
 * captured picture there and compare colours with a tolerance. The rest check state instead:
 * visibility, particle counts, material values, mesh data or the text of an error. A Headless app
 * is made before any object or asset, since the scene, the screen and the clock belong to it.
 * Helpers at the top make cameras, coloured meshes and damaged files.
 */
#include "engine/core/Behaviour.h"
#include "engine/core/Headless.h"
#include "engine/core/Tags.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraBlur.h"
#include "engine/render/DetailGroup.h"
#include "engine/render/Draw.h"
#include "engine/render/Gl.h"
#include "engine/render/LensFlare.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ModelView.h"
#include "engine/render/Overlay.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/render/TrailRenderer.h"
#include "engine/render/UiDrawing.h"
#include "tests/ExpectError.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Without arguments the camera stands at the origin and looks along +z, which is why the scenes
// below lie at positive z. The turn is in degrees.
Ref<Camera> MakeCamera(Vec3 at = {}, Vec3 turn = {}) {
    Ref<Object> object = Object::Create("Camera");
    Tags::Add(*object, "MainCamera");
    object->Place().SetPositionAndRotation(at, Quat::Euler(turn));
    return object->Add<Camera>();
}

// Each call makes a material of its own, so a caller may change its shader or colour without
// touching the other meshes. To share one, a caller replaces SharedMaterial afterwards.
Ref<MeshRenderer> Show(const char* mesh, Colour colour, Vec3 at) {
    Ref<Object> object = Object::Create(mesh);
    object->Place().SetPosition(at);
    object->Add<MeshHolder>()->SharedMesh = Mesh::Named(mesh);
    Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
    renderer->SharedMaterial = New<Material>(Shader::Find("Unlit/Colour"));
    renderer->SharedMaterial->Set("_Color", colour);
    return renderer;
}

// Takes fractions of the picture, as WorldToViewport gives them, so one check holds at any size.
// Both must be at least 0 and below 1, or the index leaves the row or the buffer. Row 0 is the
// bottom one: in a picture of 320 by 180, (0.5, 0.95) is column 160 of row 171, near the top, at
// byte (171 * 320 + 160) * 4 = 219520.
Colour PixelAt(const Pixels& picture, float x, float y) {
    auto px = static_cast<size_t>(x * static_cast<float>(picture.width)),
         py = static_cast<size_t>(y * static_cast<float>(picture.height));
    const uint8_t* p = &picture.rgba[(py * static_cast<size_t>(picture.width) + px) * 4];
    return {p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, p[3] / 255.f};
}
// Alpha is not compared. The tolerance of 0.05 is about 12 steps of 255, room for rounding and
// filtering. The text tells which check failed, because the reported source line is the one in
// here.
void ExpectColour(Colour found, Colour wanted, const std::string& where) {
    EXPECT_NEAR(found.r, wanted.r, 0.05f) << where;
    EXPECT_NEAR(found.g, wanted.g, 0.05f) << where;
    EXPECT_NEAR(found.b, wanted.b, 0.05f) << where;
}

std::string WriteFile(const std::string& name, std::string_view text) {
    std::string path = (App::UserFolder() / name).string();
    // The stream is a temporary, so it is flushed and closed at the end of this statement and the
    // path can be read as soon as it is returned. Binary mode keeps the bytes of pictures and
    // models as they are. A file of the same name is overwritten.
    std::ofstream(path, std::ios::binary) << text;
    return path;
}
// Only a FormatError counts as a refusal; another exception passes through and fails the test. If
// nothing is thrown, the text returned contains none of the file names that callers search for, so
// their check fails too.
template <class Call> std::string ErrorOf(Call call) {
    try {
        call();
    } catch (const FormatError& error) {
        return error.what();
    }
    return "no error";
}

} // namespace

TEST(Shaders, AllShippedOnesCompileAtEachDetail) {
    Headless app(64, 64, AppMode::Offscreen);
    for (int detail : {150, 300, 400}) {
        // The detail is set before the programs are asked for, so that each round gets the
        // variants of its own level.
        Quality::ShaderDetail = detail;
        for (const String& name : Shader::AllNames()) {
            Ref<Shader> shader = Shader::Find(name.View());
            // Stops the test here, because the next line uses the shader.
            ASSERT_TRUE(shader) << name.View();
            for (int pass = 0; pass < shader->PassCount(); pass++)
                EXPECT_TRUE(shader->ProgramOf(pass, false)) << name.View() << " at " << detail;
        }
    }
}

// One scene at each quality: solid things hide each other, see-through ones mix, nothing is mirrored or upside down.
TEST(Drawing, ASceneLooksAlikeAtEachQuality) {
    Headless app(320, 180, AppMode::Offscreen);
    Ref<Camera> camera = MakeCamera();
    camera->clear = ClearKind::Colour;
    camera->background = {0, 0, 1, 1};
    // The solid shapes and the glass sit at unlike places, red left, green right and up, glass
    // right and down. A mirrored or flipped picture would therefore put a wrong colour at a
    // checked point.
    Show("cube", {1, 0, 0, 1}, {-2, 0, 6});
    Show("sphere", {0, 1, 0, 1}, {2, 1, 6});
    Ref<MeshRenderer> hidden = Show("cube", {1, 1, 1, 1}, {-3.2f, 0, 9}); // behind the red one, for a second camera too
    hidden->Owner().SetLayer(Layers::Named("Effects"));
    // This camera draws after the first one and clears nothing, so it must find the first one's
    // depth still there. The line of sight through (-2, 0, 5.5) meets the white cube at about
    // (-3.3, 0, 9); if the depth were lost between the cameras, white would cover the red.
    Ref<Camera> second = Object::Create("Second")->Add<Camera>();
    second->depth = 1;
    second->clear = ClearKind::None;
    second->layers = Layers::Of("Effects");
    Ref<MeshRenderer> glass = Show("quad", {1, 1, 1, 0.5f}, {2, -1.5f, 5});
    glass->SharedMaterial->SetShader(Shader::Find("Unlit/Transparent"));

    // The first number of each pair goes to CameraScale, the second to ScreenScale. The last level
    // runs at full size and is also the one with four samples per pixel.
    const float scales[][2] = {{0.45f, 0.65f}, {0.65f, 0.75f}, {0.85f, 0.9f}, {1, 1}};
    for (int level = 0; level < 4; level++) {
        Quality::Level = level;
        Quality::CameraScale = scales[level][0];
        Quality::ScreenScale = scales[level][1];
        Quality::Samples = level == 3 ? 4 : 1;
        app.Frames(2);
        Pixels picture = Screen::Capture();
        // The captured picture keeps the size of the window although the scene was drawn smaller.
        ASSERT_EQ(picture.width, 320);
        std::string at = fmt::format("quality {}", level);
        auto pixelOf = [&](Vec3 world) {
            Vec3 v = camera->WorldToViewport(world);
            return PixelAt(picture, v.x, v.y);
        };
        // A cube with edges of 1 around z = 6 has its front at 5.5, so this point lies on the
        // visible face. The same depth is the nearest point of the sphere in the next check.
        ExpectColour(pixelOf({-2, 0, 5.5f}), {1, 0, 0}, at);
        ExpectColour(pixelOf({2, 1, 5.5f}), {0, 1, 0}, at);
        // White at half alpha over blue: red and green are 0.5 * 1 + 0.5 * 0 = 0.5, blue is 0.5 *
        // 1 + 0.5 * 1 = 1.
        ExpectColour(pixelOf({2, -1.5f, 5}), {0.5f, 0.5f, 1}, at);
        ExpectColour(PixelAt(picture, 0.5f, 0.95f), {0, 0, 1}, at);
    }
}

TEST(Drawing, LinesTrailsAndFlaresShowWhereTheyAreAndABlurSpreadsThem) {
    Headless app(320, 180, AppMode::Offscreen);
    Ref<Camera> camera = MakeCamera();
    camera->clear = ClearKind::Colour;
    camera->background = {0, 0, 0, 1};
    camera->Owner().Add<FlareLayer>();
    Ref<Material> red = New<Material>(Shader::Find("Unlit/Colour"));
    red->Set("_Color", Colour(1, 0, 0, 1));
    // Captures anew at each call, so it shows the state after the latest frame, with the blur once
    // that is added.
    auto redAt = [&](Vec3 world) {
        Vec3 at = camera->WorldToViewport(world);
        return PixelAt(Screen::Capture(), at.x, at.y).r;
    };

    Ref<LineRenderer> line = Object::Create("Line")->Add<LineRenderer>();
    line->SharedMaterial = red;
    line->points = {{-6, 3, 10}, {0, 3, 10}};
    Ref<TrailRenderer> trail = Object::Create("Torpedo")->Add<TrailRenderer>();
    trail->SharedMaterial = red;
    Ref<LensFlare> lamp = Object::Create("Lamp")->Add<LensFlare>();
    lamp->Place().SetPosition({6, 0, 10});
    // A trail grows from where its object has been, so the torpedo moves half a unit per frame,
    // twelve frames from x = -6 to -0.5. The check at x = -3 then lies in the middle of its path.
    // The line and the lamp are drawn in the same frames.
    for (float x = -6; x < 0; x += 0.5f) {
        trail->Place().SetPosition({x, -3, 10});
        app.Frames();
    }
    EXPECT_GT(redAt({-3, 3, 10}), 0.9f);
    EXPECT_GT(redAt({-3, -3, 10}), 0.9f);
    EXPECT_GT(redAt({6, 0, 10}), 0.5f);
    // The blur check below means something only if this spot is dark without it, so the test stops
    // here otherwise.
    ASSERT_LT(redAt({-3, 3.8f, 10}), 0.02f) << "beside the line";

    camera->Owner().Add<CameraBlur>();
    app.Frames(2);
    EXPECT_GT(redAt({-3, 3.8f, 10}), 0.05f);
}

TEST(Drawing, EqualNeighboursAreOneDrawAndTargetsComeBack) {
    Headless app(64, 64, AppMode::Offscreen);
    MakeCamera();
    // The material of the first cube serves for the other nine. The colour given to those is
    // dropped with the materials that Show made for them.
    Ref<Material> shared = Show("cube", {1, 0, 0, 1}, {0, 0, 10})->SharedMaterial;
    for (int i = 0; i < 9; i++) Show("cube", {}, {static_cast<float>(i) - 4, 0, 10})->SharedMaterial = shared;
    app.Frames(2);
    // Equal mesh and equal material let ten cubes go out as one draw: 10 * 12 triangles = 120. A
    // cube lost on the way would lower the triangles, a broken batch would raise the draws.
    EXPECT_EQ(Draw::LastFrame().front().draws, 1);
    EXPECT_EQ(Draw::LastFrame().front().triangles, 120);

    for (int i = 0; i < 3; i++) {
        TargetRef target = Targets::Take({32, 16, Depth16, RGBA8});
        // Letting go of the last reference gives the target back to the pool. The next round asks
        // for the same size and formats and must get that one again; if it were made anew, the
        // free count would grow to 2 and 3.
        target = nullptr;
        EXPECT_EQ(Targets::FreeCount(), 1);
    }
}

TEST(Interface, UnchangedCanvasesUploadNothingAndOverlapsKeepTheirOrder) {
    Headless app(200, 100, AppMode::Offscreen);
    UiDrawing drawing;
    // One byte per pixel, 4 * 4 = 16 of them, all fully covered, so a letter shows as a plain box
    // in its own colour.
    Ref<Texture> letters = New<Texture>(4, 4, TextureFormat::Coverage);
    letters->Write(0, 0, 4, 4, std::vector<uint8_t>(16, 255));
    auto box = [](Rect at, Colour colour, Ref<Texture> texture = {}) {
        Mesh2D mesh;
        mesh.texture = std::move(texture);
        mesh.Quad(at, {0, 0, 1, 1}, colour);
        return mesh;
    };
    // Ten buttons with a text each become one draw, since plain shapes join any. Then a dialog above them.
    int text = 0;
    for (int i = 0; i < 10; i++) {
        float x = static_cast<float>(i) * 20;
        drawing.Add(box({x, 0, 19, 40}, {0, 0, 1, 1}), Mat4());
        text = drawing.Add(box({x + 4, 10, 8, 8}, {1, 1, 1, 1}, letters), Mat4());
    }
    // Buttons are 19 wide and 20 apart, so none overlaps its neighbour; a text overlaps just the
    // button added before it. Order within one draw is enough to keep each text above its button.
    EXPECT_EQ(drawing.DrawCount(), 1);
    // The dialog covers x = 0 to 40, which is the first two buttons, and has a texture of its own.
    // It must come after the draw that holds the texts, or the first text would show through.
    drawing.Add(box({0, 0, 40, 100}, {1, 0, 0, 1}, New<Texture>(Pixels{1, 1, {255, 255, 255, 255}})), Mat4());
    app.Frames(1);
    Pixels picture = Screen::Capture();
    // On a canvas of 200 by 100 this is the point (8, 14), inside the first text, which spans 4 to
    // 12 and 10 to 18.
    ExpectColour(PixelAt(picture, 0.04f, 0.14f), {1, 0, 0}, "the dialog hides the first text");
    ExpectColour(PixelAt(picture, 0.94f, 0.14f), {1, 1, 1}, "the last text lies on its button");
    app.Frames(1);
    // Nothing changed since the frame before, so its buffers are used again and the count for this
    // frame is zero.
    EXPECT_EQ(Gl::Uploads, 0);

    // The text spans y = 10 to 18, so this clip leaves its part below 14. The checks at y = 12 and
    // y = 16 lie on either side of the cut, the second showing the button beneath.
    Rect clip{0, 0, 200, 14};
    EXPECT_TRUE(drawing.Replace(text, box({184, 10, 8, 8}, {0, 1, 0, 1}, letters), Mat4(), {}, &clip));
    // Although added after the dialog, it may go into the earlier draw because the two don't
    // overlap: the dialog ends at x = 40.
    int marker = drawing.Add(box({150, 70, 8, 8}, {0, 1, 0, 1}, letters), Mat4()); // joins the first draw
    EXPECT_TRUE(drawing.Replace(marker, box({104, 26, 8, 8}, {0, 1, 0, 1}, letters), Mat4()));
    // The marker belongs to the draw beneath the dialog, so moving it to x = 10 would put it under
    // something that was added earlier. Replace refuses and leaves it where it was, as the last
    // check of this test shows.
    EXPECT_FALSE(drawing.Replace(marker, box({10, 70, 8, 8}, {}, letters), Mat4())) << "the dialog would hide it";
    app.Frames(1);
    picture = Screen::Capture();
    ExpectColour(PixelAt(picture, 0.94f, 0.12f), {0, 1, 0}, "the new colour");
    ExpectColour(PixelAt(picture, 0.94f, 0.16f), {0, 0, 1}, "cut away");
    ExpectColour(PixelAt(picture, 0.54f, 0.3f), {0, 1, 0}, "the marker has moved onto a button");
}

namespace {
// Draws the small picture before the large one, so that only the depth, not the order of the
// calls, can bring it to the top.
class OverlayCorner : public Behaviour {
protected:
    void OnOverlay() override {
        Overlay::Depth = -1;
        Overlay::Picture({0, 0, 20, 20}, Texture::White(), {0, 1, 0, 1});
        Overlay::Depth = 0;
        Overlay::Picture({0, 0, 60, 60}, Texture::White(), {1, 0, 0, 1});
    }
};
COMPONENT(OverlayCorner)

// Draws a green board to the right of the scene, once the camera is done.
class LateBoard : public Behaviour {
protected:
    void OnAfterRender() override {
        Ref<Material> green = New<Material>(Shader::Find("Unlit/Colour"));
        green->Set("_Color", Colour(0, 1, 0, 1));
        // Binds the shader and its values, which MeshNow then draws with. The ASSERT leaves only
        // this method, not the test; the missing green is then noticed by the pixel check.
        ASSERT_TRUE(green->SetPass(0));
        // MeshNow draws at once, with the view of the camera that has just finished. The place is
        // thus in world space, above the sign, which reaches only to y = 0.5.
        Draw::MeshNow(Mesh::Named("quad"), Mat4::Translate({3, 1.5f, 6}));
    }
};
COMPONENT(LateBoard)
} // namespace

TEST(Interface, CanvasesInTheWorldAreHiddenAndOverlaysLieOnTop) {
    Headless app(200, 100, AppMode::Offscreen);
    Ref<Camera> camera = MakeCamera();
    camera->clear = ClearKind::Colour;
    camera->background = {0, 0, 0, 1};
    Show("cube", {0, 0, 1, 1}, {-1, 0, 4});
    UiDrawing sign;
    sign.plane = UiPlane::World;
    // At a scale of 0.01 the board of 600 by 100 becomes 6 by 1 units in the world, at z = 6,
    // behind the cube.
    sign.place = Mat4::Place({0, 0, 6}, Quat(), Vec3(0.01f));
    Mesh2D board;
    board.Quad({-300, -50, 600, 100}, {}, Colour(1, 1, 0, 1));
    sign.Add(board, Mat4());
    Object::Create("Overlay")->Add<OverlayCorner>();
    camera->Owner().Add<LateBoard>();
    app.Frames(1);
    Pixels picture = Screen::Capture();
    // The line of sight through the cube's front at z = 3.5 meets the sign at x = -1.7, still on
    // the board, so blue there proves that the canvas respects depth. At x = 2 nothing stands
    // before it.
    Vec3 cube = camera->WorldToViewport({-1, 0, 3.5f}), free = camera->WorldToViewport({2, 0, 6});
    ExpectColour(PixelAt(picture, cube.x, cube.y), {0, 0, 1}, "before the sign");
    ExpectColour(PixelAt(picture, free.x, free.y), {1, 1, 0}, "the sign");
    Vec3 late = camera->WorldToViewport({3, 1.5f, 6});
    ExpectColour(PixelAt(picture, late.x, late.y), {0, 1, 0}, "drawn through the camera after it");
    // Overlays count y from the top, the picture from the bottom. 0.95 is about 5 pixels from the
    // top edge, within both pictures; 0.6 is about 40, within the one of 60 but past the one of
    // 20.
    ExpectColour(PixelAt(picture, 0.05f, 0.95f), {0, 1, 0}, "lower depth lies on top, at the top left");
    ExpectColour(PixelAt(picture, 0.05f, 0.6f), {1, 0, 0}, "the larger one");
}

TEST(Drawing, BonesMoveTheirOwnVertices) {
    Headless app(200, 100, AppMode::Offscreen);
    Ref<Camera> camera = MakeCamera();
    camera->clear = ClearKind::Colour;
    camera->background = {0, 0, 0, 1};
    Ref<Mesh> quad = Mesh::Named("quad");
    Ref<Mesh> both = Mesh::Combine({{quad, Mat4::Translate({-2, 0, 8})}, {quad, Mat4::Translate({2, 0, 8})}});
    // Each quad has four vertices, so i / 4 binds 0 to 3 to the first bone and 4 to 7 to the
    // second, with full weight.
    for (uint16_t i = 0; i < 8; i++) both->bones.push_back({{static_cast<uint16_t>(i / 4)}, {1}});
    // Identity bind poses mean that a bone at the origin leaves its vertices where the mesh has
    // them, and a bone's shift is exactly the shift of its quad.
    both->bindPoses = {Mat4(), Mat4()};
    // The fields were written directly, so the mesh has to be told before it is drawn.
    both->Changed();
    Ref<Object> left = Object::Create("Left"), right = Object::Create("Right");
    Ref<SkinnedRenderer> skin = Object::Create("Skin")->Add<SkinnedRenderer>();
    skin->SharedMesh = both;
    skin->Bones = {&left->Place(), &right->Place()};
    skin->SharedMaterial = New<Material>(Shader::Find("Unlit/Colour"));
    // Only the second bone moves. Its quad rises from y = 0 to y = 2 and leaves black behind,
    // while the first must stay. The white comes from the shader's default, as no colour is set.
    right->Place().SetPosition({0, 2, 0});
    app.Frames(1);
    Pixels picture = Screen::Capture();
    auto at = [&](Vec3 world) {
        Vec3 v = camera->WorldToViewport(world);
        return PixelAt(picture, v.x, v.y);
    };
    ExpectColour(at({-2, 0, 8}), {1, 1, 1}, "stayed");
    ExpectColour(at({2, 0, 8}), {0, 0, 0}, "left its place");
    ExpectColour(at({2, 2, 8}), {1, 1, 1}, "moved");
}

TEST(Cameras, PointsConvertBothWays) {
    Headless app;
    // Turned about all three axes and moved off the origin, so that a swapped axis or a wrong
    // order of rotations can't go unnoticed.
    Ref<Camera> camera = MakeCamera({3, 4, -5}, {20, 130, 10});
    Vec3 ahead = camera->Place().ToWorld({0, 0, 12}), aside = camera->Place().ToWorld({3, 2, 12});
    // A point on the view axis is in the middle of the viewport, and z is its distance along that
    // axis, here 12.
    EXPECT_LT(Distance(camera->WorldToViewport(ahead), {0.5f, 0.5f, 12}), 1e-4f);
    Vec3 screen = camera->WorldToScreen(aside);
    // The point is right of the axis and above it, so it must land beyond the middle of the screen
    // in both directions.
    EXPECT_GT(screen.x, 640);
    EXPECT_GT(screen.y, 360);
    EXPECT_LT(Distance(camera->ScreenToWorld(screen), aside), 1e-3f);
    CameraRay ray = camera->Ray(screen.XY());
    // Going along the ray by the distance to the point arrives at the point only if the direction
    // has length 1.
    EXPECT_LT(Distance(ray.At(Distance(ray.origin, aside)), aside), 1e-2f);
    // Points behind the camera have a negative z, which is how a caller can tell them from points
    // ahead with the same x and y.
    EXPECT_LT(camera->WorldToViewport(camera->Place().ToWorld({0, 0, -2})).z, 0);
    // The projection changes on a live camera, so the conversions must follow at once, without a
    // frame between.
    camera->orthographic = true;
    EXPECT_LT(Distance(camera->ScreenToWorld(camera->WorldToScreen(aside)), aside), 1e-3f);
}

namespace {
class SightLog : public Behaviour {
public:
    std::string log;

protected:
    void OnSeen() override { log += "seen "; }
    void OnUnseen() override { log += "unseen "; }
    void OnWillRender(Camera&) override { log += "draw "; }
};
COMPONENT(SightLog)
} // namespace

TEST(Cameras, CullingAndItsCallbacksWorkWithoutGraphics) {
    Headless app;
    Ref<Camera> camera = MakeCamera();
    Ref<MeshRenderer> cube = Show("cube", {}, {0, 0, 10});
    Ref<SightLog> sight = cube->Owner().Add<SightLog>();
    app.Frames(2);
    EXPECT_TRUE(cube->IsVisible());
    camera->Place().SetEuler({0, 180, 0});
    app.Frames(1);
    EXPECT_FALSE(cube->IsVisible());
    // Two frames in view give "draw" twice, with "seen" once, after the first draw. The frame
    // after the turn adds "unseen" and no draw.
    EXPECT_EQ(sight->log, "draw seen draw unseen ");
    Shader::SetGlobal("_SeaLevel", 12.f);
    EXPECT_EQ(Shader::GetGlobal<float>("_SeaLevel"), 12);
}

TEST(Cameras, ADetailGroupShowsOneLevelBySize) {
    Headless app;
    Ref<Camera> camera = MakeCamera();
    Ref<MeshRenderer> fine = Show("sphere", {}, {0, 0, 5}), coarse = Show("cube", {}, {0, 0, 5});
    Ref<Object> group = Object::Create("Group");
    group->Place().SetPosition({0, 0, 5});
    // Each level pairs its renderers with the smallest share of the screen at which it still
    // shows.
    group->Add<DetailGroup>()->levels = {{{fine}, 0.1f}, {{coarse}, 0.02f}};
    // The group stands at z = 5, so the camera is put that far before it. In perspective the size
    // falls with distance: each step here is five times farther, as the two limits are five times
    // apart. A share of 0.2 at distance 4 becomes 0.04 at 20 and 0.008 at 100, which gives fine,
    // coarse and nothing.
    auto shown = [&](float distance) {
        camera->Place().SetPosition({0, 0, 5 - distance});
        app.Frames(1);
        return std::pair(fine->IsVisible(), coarse->IsVisible());
    };
    EXPECT_EQ(shown(4), std::pair(true, false));
    EXPECT_EQ(shown(20), std::pair(false, true));
    EXPECT_EQ(shown(100), std::pair(false, false));
}

TEST(Particles, ComeMoveAndGo) {
    Headless app;
    Ref<ParticleSystem> system = Object::Create("Bubbles")->Add<ParticleSystem>();
    Ref<ParticleSystem> ends = Object::Create("Pops")->Add<ParticleSystem>();
    // This system emits nothing by itself and its particles live long, so its count at the end is
    // the number of deaths in the other one.
    ends->rate = 0;
    ends->life = {100, 100};
    system->rate = 0;
    // Five particles at time 0, in two goes half a second apart. At 0.4 seconds there are 5, at
    // 0.8 there are 10 since the first live until 1, and at 1.8 the last have been gone since 1.5.
    system->bursts = {{0, 5, 2, 0.5f}};
    system->loop = false;
    system->duration = 1;
    system->life = {1, 1};
    system->speed = {2, 2};
    system->cone = 0;
    system->atDeath = ends;
    app.Run(0.4f);
    EXPECT_EQ(system->Particles().size(), 5u);
    // With no cone the particles fly straight along z, so the distance is speed times age.
    EXPECT_NEAR(system->Particles()[0].position.z, system->Particles()[0].age * 2, 1e-3f);
    app.Run(0.4f);
    EXPECT_EQ(system->Particles().size(), 10u);
    app.Run(1);
    EXPECT_FALSE(system->IsPlaying());
    EXPECT_EQ(ends->Particles().size(), 10u);

    system->bursts = {{0, 3}}; // each round anew
    system->loop = true;
    system->life = {0.5f, 0.5f};
    system->Play();
    // A round lasts 1 second and a particle half of one. At 0.2 seconds the first three are alive;
    // at 1.2 they are dead and three of the second round have taken their place.
    for (float seconds : {0.2f, 1.f}) {
        app.Run(seconds);
        EXPECT_EQ(system->Particles().size(), 3u);
    }
}

TEST(Materials, LookUpBlockMaterialGlobalAndDefault) {
    Headless app;
    Ref<Material> material = New<Material>(Shader::Find("Vessel/Paint"));
    EXPECT_EQ(material->Get<float>("_Gloss"), 0.5f);
    EXPECT_TRUE(material->Has("_CamoTex"));
    // Has answers for properties that the shader declares, not for just any name.
    EXPECT_FALSE(material->Has("_LightmapColor"));
    material->SetTextureScale({3, 2}, "_CamoTex");
    EXPECT_EQ(material->Copy()->TextureScale("_CamoTex"), Vec2(3, 2));
    Ref<MeshRenderer> renderer = Show("cube", {}, {});
    renderer->SharedMaterial = material;
    // Asking a renderer for its Material gives it a private copy, so the change must not reach the
    // shared one.
    renderer->Material()->Set("_Gloss", 1.f);
    EXPECT_EQ(material->Get<float>("_Gloss"), 0.5f) << "the renderer has a copy of its own";
}

TEST(Models, BodyLevelsAndPointsOfABoat) {
    Headless app;
    Ref<Object> boat = Object::Create("Boat");
    Ref<ModelView> view = boat->Add<ModelView>();
    view->Show(Model::Named("west_t2_1"));
    ASSERT_TRUE(view->Body()->Mesh());
    // The full mesh carries two simpler versions of itself for larger distances.
    EXPECT_EQ(view->Body()->Mesh()->coarser.size(), 2u);
    Ref<Object> propeller = boat->ChildNamed("Propeller");
    ASSERT_TRUE(propeller);
    EXPECT_LT(propeller->Place().Position().z, -10) << "the bow points to +z";
    EXPECT_TRUE(propeller->ChildNamed("Screw"));
    // Surfaces look outwards: their normals agree with the order of the corners.
    const Mesh& mesh = *view->Body()->Mesh();
    // The cross product of two edges points to the side from which the corners run in order. It is
    // compared with the normal of the first corner alone, and a true comparison adds 1. Nine in
    // ten must agree, which leaves room for smoothed normals at sharp edges.
    int agree = 0;
    for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
        Vec3 a = mesh.vertices[mesh.triangles[i]], b = mesh.vertices[mesh.triangles[i + 1]],
             c = mesh.vertices[mesh.triangles[i + 2]];
        agree += Dot(Cross(b - a, c - a), mesh.normals[mesh.triangles[i]]) > 0;
    }
    EXPECT_GT(agree, mesh.TriangleCount() * 9 / 10);
}

TEST(BrokenFiles, AreRefusedWithFileAndLine) {
    Headless app;
    // The signature is that of a real PNG, so the reader gets past it and has to notice the
    // missing rest.
    std::string picture = WriteFile("broken.png", "\x89PNG\r\n\x1a\n but no more");
    EXPECT_NE(ErrorOf([&] { Pixels::Read(picture); }).find("broken.png"), std::string::npos);

    std::ifstream stream(App::AssetFolder() / "art/models/west_t2_1.glb", std::ios::binary);
    std::string boat((std::istreambuf_iterator<char>(stream)), {});
    std::string cut = WriteFile("cut.glb", boat.substr(0, boat.size() / 2));
    EXPECT_NE(ErrorOf([&] { Model::Read(cut); }).find("cut.glb"), std::string::npos);
    size_t count = boat.find("\"count\":"); // claims more vertices than there are
    // Skips the eight characters of the key with its colon and overwrites the first digit, as 1234
    // becomes 9234. The file keeps its length, so only the count is wrong. This changes the string
    // itself, so the cut file had to be written before.
    std::string lies = WriteFile("lies.glb", boat.replace(count + 8, 1, "9"));
    EXPECT_NE(ErrorOf([&] { Model::Read(lies); }).find("lies.glb"), std::string::npos);

    auto shaderError = [&](const char* text) {
        std::string path = WriteFile("broken.glsl", text);
        return ErrorOf([&] { New<Shader>("broken")->Read(path); });
    };
    // The number after the file name is the line of the faulty directive, counted from 1 with
    // empty lines included.
    EXPECT_NE(shaderError("#pass\n#state blend=sometimes\n").find("broken.glsl:2: "), std::string::npos);
    EXPECT_NE(shaderError("\n\n#property _Size inches 3\n").find("broken.glsl:3: "), std::string::npos);
    EXPECT_NE(shaderError("#pass\n#vertex\nvoid main() {}\n").find("#fragment"), std::string::npos);
}

TEST(BrokenFiles, ShaderCodeThatDoesNotCompileDrawsNothing) {
    // Announced before anything is logged, since this error is wanted here.
    ExpectError("code.glsl");
    Headless app(32, 32, AppMode::Offscreen);
    String logged;
    // The sink writes to a local variable, so it is removed before the test ends.
    int sink = Log::AddSink([&](LogKind kind, const String& text, const String&) {
        if (kind == LogKind::Error) logged = text;
    });
    Ref<Shader> shader = New<Shader>("broken");
    shader->Read(
        WriteFile("code.glsl",
                  "#pass\n#vertex\n#include \"Common/Blit\"\n#fragment\nvoid main() {\n    outColour = vec5(1);\n}\n"));
    MakeCamera();
    Show("cube", {}, {0, 0, 5})->SharedMaterial->SetShader(shader);
    app.Frames(1);
    Log::RemoveSink(sink);
    EXPECT_NE(logged.View().find("code.glsl:6"), std::string_view::npos) << logged.View();
}
