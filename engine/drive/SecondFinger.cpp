// The driver's steps for a second finger, which stays down while other steps tap and drag.
#include "engine/drive/Driver.h"
#include "engine/drive/Sight.h"
#include "engine/input/InputFeed.h"

namespace engine { namespace {

constexpr int64_t HeldFinger = 1'000'001;
Vec2 heldFingerAt;

void MoveHeldFinger(Driver& driver, TouchPhase phase, Vec2 to) {
    InputFeed::Touch(HeldFinger, phase, heldFingerAt = to);
    driver.NextFrame();
}

const DriveStep fingerStep("finger", [](DriveWords& words) -> std::function<void(Driver&)> {
    if (words.Take("off")) return [](Driver& driver) { MoveHeldFinger(driver, TouchPhase::Ended, heldFingerAt); };
    if (words.Take("by"))
        return [units = words.Point()](Driver& driver) {
            MoveHeldFinger(driver, TouchPhase::Moved, heldFingerAt + DriveTarget::ToScreen(units));
        };
    if (!words.Take("on")) throw FormatError("expected on, by or off");
    return [target = DriveTarget::Read(words)](Driver& driver) {
        Ref<Object> object = driver.Wait(target);
        MoveHeldFinger(driver, TouchPhase::Began, object ? Sight::PressPoint(*object) : target.ScreenPoint());
    };
});

}} // namespace engine
