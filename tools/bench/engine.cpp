// uses: engine
// What the engine's core costs: one line a figure, name, value, unit.
#include "engine/core/Behaviour.h"
#include "engine/core/Headless.h"
#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"

#include <algorithm>
#include <chrono>

using namespace engine;

namespace {

// Shows what a behaviour costs a frame when it has nothing to do in it.
class BenchIdle : public Behaviour {}; // overrides nothing
// The counterpart of BenchIdle: its OnFrame does next to nothing, so the figure is mainly the cost
// of the call.
class BenchCounter : public Behaviour {
public:
    int count = 0;

protected:
    void OnFrame() override { count++; }
};
// Gives templates fields of four kinds to read and copy: text, colour, number and a reference to
// another object.
class BenchPart : public Behaviour {
public:
    String _text;
    Colour _colour;
    float _size = 1;
    Ref<Object> _partner;
};
COMPONENT(BenchIdle)
COMPONENT(BenchCounter)
COMPONENT(BenchPart, FIELD(_text), FIELD(_colour), FIELD(_size), FIELD(_partner))

template <class Call> double MedianUs(int runs, Call call) {
    std::vector<double> times;
    for (int i = 0; i < runs; i++) {
        auto start = std::chrono::steady_clock::now();
        call();
        times.push_back(std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now() - start).count());
    }
    // Puts just the middle value in its place, without a full sort. For 500 runs that is index
    // 250, the upper of the two middle ones.
    std::nth_element(times.begin(), times.begin() + runs / 2, times.end());
    return times[static_cast<size_t>(runs / 2)];
}

void Report(const char* name, double value, const char* unit) { fmt::print("{} {:.4g} {}\n", name, value, unit); }

} // namespace

int main() {
    Log::SetConsole(false);
    Headless app;
    // The cost of a frame without the test objects, in microseconds, which is taken off the later
    // frame figures.
    double empty = MedianUs(500, [&] { app.Frames(); });

    Ref<Object> all = Object::Create("all");
    for (int i = 0; i < 5000; i++) Object::Create("idle", all)->Add<BenchIdle>();
    // Runs a few frames first, so that the start of 5000 new behaviours is not measured.
    app.Frames(3);
    // From microseconds to milliseconds: a median of 80 us over an empty frame of 20 us gives 0.06
    // ms.
    Report("idle_behaviours_ms", (MedianUs(500, [&] { app.Frames(); }) - empty) / 1000, "ms");
    // The next figure must not include these 5000 objects.
    all->DestroyNow();

    all = Object::Create("all");
    for (int i = 0; i < 5000; i++) Object::Create("counter", all)->Add<BenchCounter>();
    app.Frames(3);
    Report("framed_behaviours_ms", (MedianUs(500, [&] { app.Frames(); }) - empty) / 1000, "ms");
    // The idle objects are gone by now, so this is a search that finds nothing while 5000
    // behaviours of another type are alive.
    Report("find_in_5000_us", MedianUs(200, [&] { (void)Scenes::All<BenchIdle>(); }), "us");
    all->DestroyNow();

    // One root, 11 rows and 11 × 8 cells make the 100.
    std::string xml = "<object name='Root'>"; // 100 objects, four levels
    for (int i = 0; i < 11; i++) {
        xml += "<object name='Row'><BenchPart text='row' colour='red' partner='#/'/>";
        for (int j = 0; j < 8; j++)
            xml += "<object name='Cell' pos='1,2,3'><BenchPart text='cell' size='3' partner='#..'/></object>";
        xml += "</object>";
    }
    xml += "</object>";
    Ref<Object> made = Templates::FromText(xml, "bench");
    app.Frames();
    Report("template_us",
           MedianUs(1000,
                    [&] {
                        // The copy is destroyed in the same call so that objects do not pile up
                        // over 1000 runs. The frame after it is measured too, hence the
                        // subtraction of an empty one.
                        made->Copy()->DestroyNow();
                        app.Frames(); // gives the memory back
                    }) -
               empty,
           "us");
    Report("template_read_us", MedianUs(100, [&] { Templates::FromText(xml, "again"); }), "us");
}
