// uses: engine
// The frame of a reference battle (seabed, eight boats, water, 100 particles, a HUD of 60 widgets) at 1280×720, drawn
// at each quality with the scales that the game uses there. Prints the median. `bench-frame FOLDER` also saves the
// pictures and says what was drawn.
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Tags.h"
#include "engine/core/Time.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/ModelView.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Screen.h"
#include "engine/terrain/Terrain.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"

#include <chrono>
#include <cstdio>
#include <ctime>

using namespace engine;

namespace {

Ref<Object> Show(const char* name, const Ref<Mesh>& mesh, const Ref<Material>& material, Vec3 at) {
    Ref<Object> object = Object::Create(name);
    object->Add<MeshHolder>()->SharedMesh = mesh;
    object->Add<MeshRenderer>()->SharedMaterial = material;
    object->Place().SetPosition(at);
    return object;
}

// Makes a square grid of cells × cells, with its lowest x and z at corner and its heights from the
// given function. It has (cells + 1)² vertices, since cells share their edges: 16 cells a side
// give 289 vertices and 512 triangles.
template <class Height> Ref<Mesh> Sheet(Vec2 corner, float size, uint32_t cells, Height height) {
    Ref<Mesh> mesh = New<Mesh>();
    for (uint32_t z = 0; z <= cells; z++)
        for (uint32_t x = 0; x <= cells; x++) {
            float wx = corner.x + size * static_cast<float>(x) / static_cast<float>(cells);
            float wz = corner.y + size * static_cast<float>(z) / static_cast<float>(cells), h = height(wx, wz);
            mesh->vertices.push_back({wx, h, wz});
            // The slope is taken from the heights one unit further along x and z, whatever the
            // size of a cell. Level ground gives (0, 1, 0); ground rising along x tilts the normal
            // towards lower x.
            mesh->normals.push_back(Vec3(h - height(wx + 1, wz), 1, h - height(wx, wz + 1)).Normalized());
            // a is this vertex and b the one in the next row. With 16 cells, x = 2 and z = 1 give
            // a = 19 and b = 36, hence the triangles 19, 36, 20 and 20, 36, 37.
            uint32_t a = z * (cells + 1) + x, b = a + cells + 1;
            // The last row and column only close the cells before them. The indices may point to
            // vertices that later passes add.
            if (x < cells && z < cells) mesh->triangles.insert(mesh->triangles.end(), {a, b, a + 1, a + 1, b, b + 1});
        }
    // Comes after the arrays are complete, as they were filled directly.
    mesh->Changed();
    return mesh;
}

// Fixed waves instead of random numbers give the same ground in each run. Their heights add up to
// at most 14 + 9 + 3 = 26 either way, well within the range that MakeSeabed allows.
float HillAt(float x, float z) {
    return 14 * std::sin(x * 0.013f + 1) * std::cos(z * 0.017f) + 9 * std::sin(x * 0.031f - z * 0.023f) +
           3 * std::sin(x * 0.09f) * std::sin(z * 0.08f);
}

void MakeSeabed() {
    // 257 points a side enclose 256 steps, each 1120 / 256 = 4.375 units long.
    constexpr int resolution = 257;
    constexpr float width = 1120, low = -30, high = 60;
    std::vector<float> heights;
    for (int i = 0; i < resolution; i++)
        for (int j = 0; j < resolution; j++) {
            // j runs along x and i along z, so the heights are stored row by row along x. Taking
            // off 560 and 320 samples the hills at the places where the terrain will stand.
            float step = width / (resolution - 1),
                  h = HillAt(static_cast<float>(j) * step - 560, static_cast<float>(i) * step - 320);
            // Heights are stored as parts of the range from low to high: -30 becomes 0, 60 becomes
            // 1 and 0 becomes a third.
            heights.push_back(std::clamp((h - low) / (high - low), 0.f, 1.f));
        }
    Ref<Object> seabed = Object::Create("Seabed");
    // The same offsets as in the sampling above, with low as the base, so that a stored 0 lies at
    // height -30.
    seabed->Place().SetPosition({-560, low, -320});
    Ref<Terrain> terrain = seabed->Add<Terrain>();
    // The list of heights has resolution × resolution entries, so both must change together.
    terrain->SetResolution(resolution);
    terrain->SetSize({width, high - low, width});
    terrain->SetHeights(heights);
}

void MakeBoats() {
    const char* models[] = {"west_t4_2", "west_t2_1", "east_t3_2", "east_t1_1"};
    struct Place {
        Vec3 at;
        float turn;
    };
    // Eight fixed places, as many as the loop below reads. The farthest boat is about 360 units
    // from the camera that main sets up, before the fog's end at 460.
    const Place places[] = {{{0, 30, 0}, 20},      {{-46, 38, 95}, 78},   {{62, 36, 130}, -100}, {{20, 46, 190}, 60},
                            {{-90, 30, 200}, 140}, {{120, 52, 240}, -60}, {{-20, 33, 290}, 95},  {{70, 28, 60}, 160}};
    for (int i = 0; i < 8; i++) {
        Ref<Object> boat = Object::Create("Boat");
        boat->Place().SetPositionAndRotation(places[i].at, Quat::Euler(0, places[i].turn, 0));
        Ref<ModelView> view = boat->Add<ModelView>();
        view->material = Material::Named("boat");
        // The four models serve twice each: boats 0 and 4 share one, 1 and 5 the next.
        view->Show(Model::Named(models[i % 4]));
    }
}

// Four vents at 5 bubbles a second, each living 5 seconds, hold about 25 apiece, which makes the
// 100 particles. Rate, life and the number of vents set this load together.
void MakeBubbles() {
    for (int i = 0; i < 4; i++) {
        Ref<Object> vent = Object::Create("Bubbles");
        vent->Place().SetPositionAndRotation(
            {static_cast<float>(i * 37 % 90) - 40, 18, static_cast<float>(i) * 30 + 20}, Quat::Euler(-90, 0, 0));
        Ref<ParticleSystem> bubbles = vent->Add<ParticleSystem>();
        bubbles->SharedMaterial = Material::Named("bubbles");
        bubbles->rate = 5;
        // Equal ends leave no spread in the lifetime, so the number of living bubbles stays steady
        // once the first have gone.
        bubbles->life = {5, 5};
        bubbles->speed = {4, 8};
        bubbles->startSize = {0.5f, 1.8f};
        bubbles->radius = 4;
        bubbles->sway = 2;
    }
}

// With anchors and pivot at zero, the rectangle's least corner is the widget's position and its
// size is taken as it is. The widgets become direct children of the parent, which MakeHud relies
// on for its count.
template <class T> Ref<T> Widget(const Ref<Object>& parent, Rect at) {
    Ref<Object> object = Object::Create("Widget", parent);
    Ref<T> widget = object->Add<T>();
    UiTransform& place = UiTransform::Of(*object);
    place.SetAnchors({0, 0});
    place.SetPivot({0, 0});
    place.SetAnchoredPosition(at.Min());
    place.SetSize(at.Size());
    return widget;
}

// Builds a fixed layout and returns the clock, the one text that main changes while it measures.
// Coordinates reach 1918 across and 1064 up, beyond the 1280×720 screen, so the layout depends on
// the CanvasScaler to fit.
Ref<Text> MakeHud() {
    Ref<Object> hud = Object::Create("Hud");
    hud->Add<Canvas>();
    hud->Add<CanvasScaler>();
    auto image = [&](const char* sprite, Rect at, Colour colour = {}) {
        Ref<Image> shown = Widget<Image>(hud, at);
        shown->SetSprite(Sprite::Named(sprite));
        // A sprite with a border is drawn sliced, so that its edges keep their shape in wide
        // panels. A missing sprite falls back to simple, as it is tested before its border is
        // asked for.
        shown->SetMode(shown->Sprite() && shown->Sprite()->Border() != SpriteBorder() ? ImageMode::sliced
                                                                                      : ImageMode::simple);
        shown->SetColour(colour);
    };
    auto text = [&](const char* words, Rect at, Colour colour = {}, float size = 27) {
        Ref<Text> shown = Widget<Text>(hud, at);
        shown->SetText(words);
        shown->SetSize(size);
        shown->SetColour(colour);
        shown->SetAlign(Align::Centre);
        return shown;
    };
    const Colour own = Colour::Hex(0x5FB7F0), other = Colour::Hex(0xE5484D);
    image("radar", {32, 800, 240, 240});
    image("radar_self", {132, 900, 40, 40});
    // The remainders scatter the points without random numbers and keep them on the radar: point 3
    // lands at 70 + 159 % 150 = 79 and 850 + 111 = 961.
    for (int i = 0; i < 6; i++)
        image("radar_point", {static_cast<float>(70 + i * 53 % 150), static_cast<float>(850 + i * 37 % 140), 40, 40},
              i % 2 ? own : other);
    image("panel", {720, 984, 480, 80});
    text("34", {740, 984, 100, 80}, own, 44);
    Ref<Text> clock = text("3:42", {880, 984, 160, 80}, {}, 44);
    text("29", {1080, 984, 100, 80}, other, 44);
    // Four at x = 500 to 650 in one colour, four at 1220 to 1370 in the other, on both sides of
    // the middle panel.
    for (int i = 0; i < 8; i++)
        image("panel_small", {static_cast<float>(i < 4 ? 500 + i * 50 : 1220 + (i - 4) * 50), 1004, 40, 40},
              i < 4 ? own : other);
    for (int i = 0; i < 4; i++) {
        // The rows go down from 920 in steps of 56, which leaves 8 between rows 48 high.
        float y = 920 - static_cast<float>(i) * 56;
        image("panel_row", {1560, y, 336, 48});
        text("Player 4711", {1570, y, 170, 48}, own, 21);
        text("Heron", {1780, y, 110, 48}, other, 21);
    }
    image("stick_base", {90, 90, 280, 280});
    image("stick_knob", {170, 190, 120, 120});
    for (int i = 0; i < 4; i++) {
        float y = 300 - static_cast<float>(i) * 72;
        image("panel_small", {430, y, 60, 60});
        text(i == 0 ? "2" : i == 1 ? "1" : i == 2 ? "0" : "R", {430, y, 60, 60});
    }
    image("panel", {700, 20, 520, 72});
    image("bar_back", {830, 44, 300, 24});
    // A narrower image over the back shows the level: 230 of 300.
    image("bar_fill", {830, 44, 230, 24}, Colour::Hex(0x9BD48A));
    text("Gannet", {710, 20, 120, 72});
    text("3 740", {1130, 20, 90, 72});
    image("round_fire", {1610, 100, 232, 232});
    text("FIRE", {1610, 100, 232, 232});
    const char* names[] = {"Torpedo", "Sonar", "Repair", "Aim"};
    const Vec2 places[] = {{1450, 60}, {1500, 230}, {1640, 350}, {1790, 340}};
    for (int i = 0; i < 4; i++) {
        image("round_button", {places[i].x, places[i].y, 128, 128});
        text(names[i], {places[i].x, places[i].y, 128, 128}, {}, 21);
    }
    image("aim", {860, 560, 200, 200});
    // Goes to stderr to keep the count out of the figures on stdout.
    std::fprintf(stderr, "%d widgets\n", hud->Place().ChildCount());
    return clock;
}

struct QualityRow {
    int detail;
    float cameraScale, screenScale;
    const char* water;
};
// The index is the quality level, so the loop in main must not run past these four rows. The last
// two share detail and water and differ only in their scales.
constexpr QualityRow rowOf[] = {{150, 0.45f, 0.65f, "Environment/Water/WaterMinimal"},
                                {300, 0.65f, 0.75f, "Environment/Water/WaterNormal"},
                                {400, 0.85f, 0.9f, "Environment/Water/WaterTesselated"},
                                {400, 1, 1, "Environment/Water/WaterTesselated"}};

} // namespace

int main(int count, char** arguments) {
    // Offscreen, because this benchmark needs real drawing and its pictures.
    Headless app(1280, 720, AppMode::Offscreen);
    Ref<Object> eye = Object::Create("Camera");
    Tags::Add(*eye, "MainCamera");
    eye->Add<Camera>();
    eye->Place().SetPositionAndRotation({-14, 46, -72}, Quat::Euler(8, 12, 0));
    Ref<Object> sun = Object::Create("Directional Light");
    sun->Add<Light>()->colour = {0.42f, 0.62f, 0.58f, 1};
    sun->Place().SetEuler({62, 30, 0});
    Sky::Material = Material::Named("deep");
    Sky::Ambient = {0.16f, 0.34f, 0.38f, 1};
    Fog::Mode = FogMode::Linear;
    Fog::Start = 10;
    Fog::End = 460;
    Shader::SetGlobal("_CausticsTex", Texture::Named("caustics"));
    Shader::SetGlobal("_CausticsParams", Vec4(46, 0.016f, 0.7f, 0));

    MakeSeabed();
    MakeBoats();
    MakeBubbles();
    // One material serves all levels. Its textures are set once here, and the loop below only
    // changes the shader.
    Ref<Material> water = New<Material>(Shader::Find(rowOf[0].water));
    water->Set("_MainTex", Texture::Named("water_normal"));
    water->Set("_MainWaterTex", Texture::Named("water_normal"));
    water->Set("_DetailWaterTex", Texture::Named("water_normal"));
    // A level sheet from -480 to 480 in x and -160 to 800 in z, in cells of 60 units. At height
    // 120 it lies above the camera at 46, so the water is seen from below.
    Show("Water", Sheet({-480, -160}, 960, 16, [](float, float) { return 120.f; }), water, {});
    Ref<Text> clock = MakeHud();

    // The scene is built once and kept for all levels, so the figures differ by quality and not by
    // content.
    for (int level = 0; level < 4; level++) {
        Quality::Level = level;
        Quality::ShaderDetail = rowOf[level].detail;
        Quality::CameraScale = rowOf[level].cameraScale;
        Quality::ScreenScale = rowOf[level].screenScale;
        water->SetShader(Shader::Find(rowOf[level].water));
        // Later levels need fewer frames because the bubbles already exist; these frames also keep
        // the first ones after a change of shader and scales out of the median.
        app.Frames(level ? 30 : 200); // until the bubbles are all there
        std::vector<double> times;
        std::clock_t worked = std::clock();
        for (int i = 0; i < 100; i++) {
            auto start = std::chrono::steady_clock::now();
            // The clock changes at frames 0, 30, 60 and 90, from 3:42 to 3:39. This happens within
            // the measured time, so the cost of new text is included in those frames.
            if (i % 30 == 0) clock->SetText(Format("3:{:02}", 42 - i / 30));
            // A fixed step moves the scene equally far in each frame, however long the drawing
            // took.
            Frame::Run(1.0 / 30);
            // Belongs inside the timed span, before the time is read, so that finishing the
            // picture counts as part of the frame.
            Screen::Finish();
            times.push_back(
                std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
        // Seconds × 1000 ms / 100 frames leaves a factor of 10: 2.4 s of processor time is 24 ms a
        // frame. It adds up all threads and so can exceed the frame's own time.
        double work = static_cast<double>(std::clock() - worked) * 10 / CLOCKS_PER_SEC;
        // Index 50 of 100 is the upper of the two middle values. The others are reordered but
        // kept, so the least can still be found below.
        std::nth_element(times.begin(), times.begin() + 50, times.end());
        std::printf("frame_quality%d_ms %.2f ms\n", level, times[50]);
        if (count < 2) continue;
        std::printf("  least %.2f ms, work of all cores %.2f ms a frame\n",
                    *std::min_element(times.begin(), times.end()), work);
        for (const Draw::Figures& figures : Draw::LastFrame())
            std::printf("  %s: %d draws, %d triangles\n", figures.name.CStr(), figures.draws, figures.triangles);
        Screen::Capture().WritePng(fmt::format("{}/frame{}.png", arguments[1], level));
    }
}
