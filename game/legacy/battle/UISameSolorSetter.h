// Gives some images the colour of another one.
#pragma once

#include "game/battle/hud/HudParts.h"

class UISameSolorSetter : public engine::Behaviour {
protected:
    void OnFrame() override;

private:
    Ref<engine::Image> _sourceImage;
    std::vector<Ref<engine::Image>> _destinationImages;
};
