// The driver's step `autopilot on|off`: the bots' logic steers the player's boat and fires its weapons.
#include "engine/drive/Driver.h"
#include "game/core/switches/UiBotController.h"

namespace autopilotStep {

static const engine::DriveStep step("autopilot", [](engine::DriveWords& words) {
    bool on = words.Take("on");
    if (!on && !words.Take("off")) throw FormatError("expected on or off");
    return [on](engine::Driver&) { UiBotController::EnableAiControlForPlayer = on; };
});

} // namespace autopilotStep
