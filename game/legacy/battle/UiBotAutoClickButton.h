// On a window that a bot which tests the interface may close.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Button;
}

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
