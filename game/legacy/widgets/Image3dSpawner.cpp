/*
 * Hands a sprite and the visibility to the image that ProcessWidget found; with no image both
 * calls do nothing.
 */
#include "game/legacy/widgets/Image3dSpawner.h"

namespace TavrinLib::UI {

COMPONENT(Image3dSpawner, BASE(Widget3dSpawner), HANDLER(Show), HANDLER(Hide))

void Image3dSpawner::SetSprite(const Ref<engine::Sprite>& sprite) {
    if (_image) _image->SetSprite(sprite);
}

void Image3dSpawner::SetShown(bool shown) {
    if (_image) _image->SetEnabled(shown);
}

} // namespace TavrinLib::UI
