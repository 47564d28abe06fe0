// Hooks for a bot that tests the game through its interface.
#pragma once

#include "engine/core/Behaviour.h"

class UiBotController : public engine::Behaviour {
public:
    static inline bool EnableAiControlForPlayer = false; // the bot logic steers and arms the local player's vessel
    static inline bool EnableUiAutoPilot = false;

private:
    Ref<engine::Object> _matchmakingWaitWindow;
};
