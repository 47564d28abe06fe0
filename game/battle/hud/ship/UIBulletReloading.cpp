/*
 * Shows one shot's reload as a partly filled image, and its firing as a flash run by a routine.
 */
#include "game/battle/hud/ship/UIBulletReloading.h"

#include "engine/core/Time.h"
#include "engine/ui/widgets/Image.h"

COMPONENT(UIBulletReloading, FIELD(ReloadImage), FIELD(BackgroundImage), FIELD(FireImage), FIELD(FullColor),
          FIELD(ReloadColor))

void UIBulletReloading::Show(float progress, float fullFill) {
    // Half loaded with a `fullFill` of 0.2 gives a fill of 0.1.
    ReloadImage->SetFill(progress * fullFill);
    ReloadImage->SetColour(progress < 1 ? ReloadColor : FullColor);
}

void UIBulletReloading::SplashFire(Colour colour, float duration) {
    // Otherwise an earlier flash would go on writing the same image's colour.
    StopRoutines();
    if (FireImage) StartRoutine(Flash(colour, duration));
}

engine::Routine UIBulletReloading::Flash(Colour colour, float duration) {
    for (float left = duration; left > 0; left -= engine::Time::Delta) {
        FireImage->SetColour(colour * (left / duration));
        co_await engine::EndOfFrame();
    }
    // The loop ends without writing a zero, so the last trace is cleared here.
    FireImage->SetAlpha(0);
}

void UIBulletReloading::OnDisabled() {
    if (FireImage) FireImage->SetAlpha(0); // a flash that was cut short
}
