// One of the player's lives on the observer panel: a boat that sinks away once, and stays dim from then on.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class ClipPlayer;
class Image;
} // namespace engine

class UIElementShipLifeIcon : public engine::Behaviour {
public:
    void Enable(bool enable);
    void UpdateState() { _needToUpdateState = true; } // the next `Enable` makes it whole again
    void ShowDamagedAnimation();

private:
    Ref<engine::Image> _shipImageNormal;
    Ref<engine::ClipPlayer> _animation;
    bool _damagedAnimPlayed = false;
    bool _needToUpdateState = false;
};
