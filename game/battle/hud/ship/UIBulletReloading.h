// One shot of a reload display.
#pragma once

#include "game/battle/hud/HudParts.h"

class UIBulletReloading : public engine::Behaviour {
public:
    Ref<engine::Image> ReloadImage, BackgroundImage;
    Ref<engine::Image> FireImage; // optional
    Colour FullColor, ReloadColor;

    void Show(float progress, float fullFill);      // `fullFill`: the image's fill when it is loaded
    void SplashFire(Colour colour, float duration); // a flash that fades

protected:
    void OnDisabled() override;

private:
    engine::Routine Flash(Colour colour, float duration);
};
