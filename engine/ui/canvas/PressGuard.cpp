/*
 * Keeps the times at which a screen last came or left and at which elements appeared, and decides
 * from them whether a press may pass. The times are stamped with Time::Real as things happen;
 * nothing has to be updated in between.
 */
#include "engine/ui/canvas/PressGuard.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/ui/canvas/Graphic.h"

namespace engine {

namespace pressGuard {

constexpr float LongAgo = -1000;
static float cameAt = LongAgo, leftAt = LongAgo;
static std::vector<std::pair<const Graphic*, float>> newcomers; // and older ones; only their addresses count

static void Forget() {
    cameAt = leftAt = LongAgo;
    newcomers.clear();
}
static const AppPart part(
    "press guard", [] {}, &Forget);

static bool IsJustNow(float time) { return Time::Real - time < PressGuard::Seconds; }

} // namespace pressGuard

void PressGuard::ScreenCame() { pressGuard::cameAt = Time::Real; }

void PressGuard::Appeared(const Graphic& element) {
    auto& newcomers = pressGuard::newcomers;
    // Old entries are swept out just before the vector would have to grow, so its size follows the
    // bursts and not the running time.
    if (newcomers.size() == newcomers.capacity())
        std::erase_if(newcomers, [](const auto& newcomer) { return !pressGuard::IsJustNow(newcomer.second); });
    newcomers.emplace_back(&element, Time::Real);
}

// What slides away and is closed afterwards counts from its first word, so that nobody waits twice.
void PressGuard::ScreenLeft() {
    if (!pressGuard::IsJustNow(pressGuard::leftAt)) pressGuard::leftAt = Time::Real;
}

bool PressGuard::Lets(const Graphic& hit) {
    if (pressGuard::IsJustNow(pressGuard::leftAt)) return false;
    // Needs both a new screen and a new element. If both came at 10.0, a press at 10.3 is refused
    // and one at 10.5 passes; an element that was there before takes presses at once.
    return !HasScreenJustCome() || std::ranges::none_of(pressGuard::newcomers, [&](const auto& newcomer) {
        return newcomer.first == &hit && pressGuard::IsJustNow(newcomer.second);
    });
}

bool PressGuard::HasScreenJustCome() { return pressGuard::IsJustNow(pressGuard::cameAt); }

} // namespace engine
