/*
 * Switches both of the bot's flags off through an application part and declares the component's
 * field.
 */
#include "game/core/switches/UiBotController.h"

#include "engine/core/Frame.h"

static const engine::AppPart uiBotPart("interface bot", nullptr, [] {
    UiBotController::EnableAiControlForPlayer = UiBotController::EnableUiAutoPilot = false;
});

COMPONENT(UiBotController, FIELD(_matchmakingWaitWindow))
