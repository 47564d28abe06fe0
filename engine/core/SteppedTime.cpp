// Begins and ends stepped time with the application. The date is kept in the user's folder, so that time goes on over a
// restart and the ids that are drawn then are new ones.
#include "base/Chance.h"
#include "base/Clock.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/maths/Random.h"

#include <fstream>

namespace engine::steppedTime {

static std::filesystem::path DateFile() { return App::UserFolder() / "stepped-date"; }

static void Begin() {
    if (!App::Options().stepped) return;
    int64_t ticks = 0;
    if (!(std::ifstream(DateFile()) >> ticks)) ticks = DateTime(2027, 3, 1, 10, 0, 0).Ticks(); // a Monday
    Clock::BeginSteps(DateTime(ticks, DateTime::Zone::Utc));
    Random& shared = Random::Shared(); // its first use draws a seed, which must not be one of ours
    Chance::Seed(static_cast<uint64_t>(ticks + App::Options().seed));
    shared.Seed(static_cast<int32_t>(Chance::Draw()));
}

static void End() {
    if (Clock::IsStepped()) std::ofstream(DateFile()) << Clock::UtcNow().AddSeconds(1).Ticks();
    Clock::EndSteps();
    Chance::Seed({});
}

static void Advance() {
    if (Clock::IsStepped()) Clock::Step(static_cast<double>(Time::RealDelta));
}

static const AppPart part("stepped time", &Begin, &End, -100);
static const Frame::Hook hook(Step::Input, &Advance, -100);

} // namespace engine::steppedTime
