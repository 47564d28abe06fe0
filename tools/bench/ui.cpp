// uses: engine
// What a screen with 1,500 widgets costs a frame beside drawing, with the mouse resting on it: when nothing changes,
// when one text does, when all of it moves, and when all of it fades.
#include "engine/core/Headless.h"
#include "engine/input/InputFeed.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "engine/ui/widgets/Text.h"

#include <algorithm>
#include <chrono>

using namespace engine;

namespace {

// 300 cards of five: panel, picture, two texts, button.
std::string Screen() {
    std::string xml =
        R"(<object name="Ui"><Canvas/><CanvasScaler/><Raycaster/><object name="All" rect="stretch"><CanvasGroup/>
        <GridLayout cellSize="92,68" spacing="3,3"/>)";
    // The number goes into the name as well as the text, so that main can find a single card by
    // its path, such as All/Card100/Price.
    for (int i = 0; i < 300; i++)
        xml += fmt::format(R"(<object name="Card{0}"><Image colour="#0B2A33D0"/>
            <object name="Icon" rect="top-left 24x24 at 4,-4"><Image colour="#F2C14E"/></object>
            <object name="Name" rect="top 24 at 0,-2"><Text text="Boat {0}" size="18" align="right"/></object>
            <object name="Price" rect="centre 80x20"><Text text="24 350" size="16" align="centre"/></object>
            <object name="Buy" rect="bottom 20"><Image colour="#174E58"/><Button/></object></object>)",
                           i);
    return xml + "</object></object>";
}

// Calls `change` before the clock starts, so only what the change causes in the following frame is
// timed, not the call itself. Of 300 sorted times it returns the one at index 150, which a few
// slow frames hardly move.
template <class Call> double MedianMs(Headless& app, Call change) {
    std::vector<double> times;
    for (int i = 0; i < 300; i++) {
        change(i);
        auto start = std::chrono::steady_clock::now();
        app.Frames();
        times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::nth_element(times.begin(), times.begin() + 150, times.end());
    return times[150];
}

void Report(const char* name, double value) { fmt::print("{} {:.4g} ms\n", name, value); }

} // namespace

int main() {
    ::Log::SetConsole(false);
    Headless app;
    Ref<Object> ui = Templates::FromText(Screen())->Copy();
    InputFeed::MouseMove({640, 360});
    // The first frames with the new screen pass here, untimed.
    app.Frames(3);
    Ref<Text> price = ui->ChildNamed("All/Card100/Price")->Find<Text>();
    auto& all = UiTransform::Of(*ui->ChildNamed("All"));
    Ref<CanvasGroup> group = all.Find<CanvasGroup>();

    Report("ui_unchanged_ms", MedianMs(app, [](int) {}));
    // Runs from "10 350" to "99 350" and starts over, so the text differs from the last one in
    // every frame and keeps its length.
    Report("ui_one_text_ms", MedianMs(app, [&](int i) { price->SetText(Format("{} 350", i % 90 + 10)); }));
    // The offset goes from 0 to 49 and jumps back. Only the parent is moved; the cards follow as
    // its children.
    Report("ui_all_moving_ms", MedianMs(app, [&](int i) { all.SetAnchoredPosition({0, static_cast<float>(i % 50)}); }));
    // Alpha runs from 0.5 to 0.99, so the cards never become fully transparent. The offset stays
    // at 49 from the run before, which costs this one no movement.
    Report("ui_all_fading_ms", MedianMs(app, [&](int i) { group->SetAlpha(static_cast<float>(i % 50 + 50) / 100); }));
}
