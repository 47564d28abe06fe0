/*
 * Sorts the two images of the spawned element by their mode, then passes sprites, colours, fill
 * and visibility on to them. ProcessWidget fills both references; a setter called while its
 * reference is empty does nothing and keeps nothing for later.
 */
#include "game/legacy/widgets/FilledImage3dSpawner.h"

namespace TavrinLib::UI {

COMPONENT(FilledImage3dSpawner, BASE(Widget3dSpawner), HANDLER(SetFillAmount), HANDLER(Show), HANDLER(Hide))

void FilledImage3dSpawner::ProcessWidget() {
    std::vector<Ref<engine::Image>> images = widgetGameObj->All<engine::Image>(engine::Down);
    // With another count neither reference is assigned.
    if (images.size() != 2) return Log::Error("FilledImage must have foreground and background images only");
    // The image in filled mode becomes the foreground. Two images of the same kind would share one
    // reference, and the last would win.
    for (const Ref<engine::Image>& image : images)
        (image->Mode() == engine::ImageMode::filled ? _fgImage : _bgImage) = image;
}

void FilledImage3dSpawner::SetBgSprite(const Ref<engine::Sprite>& sprite) {
    if (_bgImage) _bgImage->SetSprite(sprite);
}

void FilledImage3dSpawner::SetFgSprite(const Ref<engine::Sprite>& sprite) {
    if (_fgImage) _fgImage->SetSprite(sprite);
}

void FilledImage3dSpawner::SetColor(Colour background, Colour foreground) {
    if (_bgImage) _bgImage->SetColour(background);
    if (_fgImage) _fgImage->SetColour(foreground);
}

void FilledImage3dSpawner::SetFillAmount(float share) {
    if (_fgImage) _fgImage->SetFill(share);
}

void FilledImage3dSpawner::SetShown(bool shown) {
    if (_fgImage) _fgImage->SetEnabled(shown);
    if (_bgImage) _bgImage->SetEnabled(shown);
}

} // namespace TavrinLib::UI
