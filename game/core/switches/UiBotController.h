// Hooks for a bot that tests the game through its interface.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Button;
}

class UiBotController : public engine::Behaviour {
public:
    static inline bool EnableAiControlForPlayer = false; // the bot logic steers and arms the local player's vessel
    static inline bool EnableUiAutoPilot = false;

private:
    Ref<engine::Object> _matchmakingWaitWindow;
};

// On a window that such a bot may close.
class UiBotAutoClickButton : public engine::Behaviour {
public:
    static inline std::vector<Ref<UiBotAutoClickButton>> Instances; // enabled ones, in the order of their enabling

    bool CanBeClicked() const;
    void Click() const;

protected:
    void OnCreated() override;
    void OnEnabled() override { Instances.push_back(this); }
    void OnDisabled() override { std::erase(Instances, Ref<UiBotAutoClickButton>(this)); }

private:
    Ref<engine::Button> _closeButton; // unless set, the first one below
};
