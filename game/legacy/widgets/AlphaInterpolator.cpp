/*
 * Restarts the fade from zero whenever the component is enabled.
 */
#include "game/legacy/widgets/AlphaInterpolator.h"

namespace Keldrath {

COMPONENT(AlphaInterpolator, FIELD(_image), FIELD(_duration))

void AlphaInterpolator::OnEnabled() {
    if (!_image) return;
    engine::Image* image = _image.Get();
    // An earlier fade may still be running, and both would write to the same alpha.
    _fade.Kill();
    image->SetRendererAlpha(0);
    _fade = engine::Tween::Value(
        image, [image] { return image->RendererAlpha(); }, [image](float alpha) { image->SetRendererAlpha(alpha); },
        1.f, _duration);
}

} // namespace Keldrath
