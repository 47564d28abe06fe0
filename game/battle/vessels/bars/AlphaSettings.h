// How a health bar fades. Speeds are steps of opacity in a thirtieth of a second.
#pragma once

namespace Keldrath {

struct OnHit {
    float fadeSpeed = 0.1f, onHitAlpha = 1;
    float duration = 1; // seconds
};

} // namespace Keldrath

struct AlphaSettings {
    float defaultAlpha = 0.7f, defaultFadeSpeed = 0.1f;
    float fullAplpha = 0.9f, fullFadeSpeed = 0.1f;
    float nullAlpha = 0, nullFadeSpeed = 0.1f;
    Keldrath::OnHit onHit;
};
