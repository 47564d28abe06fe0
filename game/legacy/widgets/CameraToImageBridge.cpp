/*
 * Lets a camera draw into a texture of the size of this element while enabled, and undoes the link
 * when disabled.
 */
#include "game/legacy/widgets/CameraToImageBridge.h"

#include "engine/render/Screen.h"

namespace Keldrath {

COMPONENT(CameraToImageBridge, FIELD(_sourceCamera), FIELD(_targetImage), FIELD(_orthographicSizeBase))

void CameraToImageBridge::OnEnabled() {
    // Taken only once, because the camera's size is overwritten below and would otherwise be
    // scaled again at the next enabling.
    if (_orthographicSizeBase == 0) _orthographicSizeBase = _sourceCamera->size;
    Vec2 size = engine::UiTransform::Of(*this).Size();
    // A texture needs at least one pixel each way, even if the element has no size yet.
    _sourceCamera->target = engine::Targets::Take(
        {std::max(1, static_cast<int>(size.x)), std::max(1, static_cast<int>(size.y)), engine::Depth16, engine::RGBA8});
    // The view grows with the screen's height: a base of 5 becomes 10 on 2160 pixels.
    _sourceCamera->size = _orthographicSizeBase * engine::Screen::Size().y / 1080;
    _sourceCamera->SetEnabled(true);
    _targetImage->SetTexture(_sourceCamera->target);
}

void CameraToImageBridge::OnDisabled() {
    if (_targetImage) _targetImage->SetTexture(nullptr);
    if (!_sourceCamera) return;
    _sourceCamera->target = nullptr;
    _sourceCamera->SetEnabled(false);
}

} // namespace Keldrath
