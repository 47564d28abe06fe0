/*
 * Puts one sprite on both images, so only colour and fill tell them apart.
 */
#include "game/legacy/widgets/StateIconProgress.h"

#include "game/legacy/widgets/StateIcon.h"

namespace TavrinLib::UI {

COMPONENT(StateIconProgress, FIELD(_spawner), FIELD(_images), HANDLER(Show), HANDLER(SetAmount), HANDLER(Hide))

void StateIconProgress::Show(const String& iconName) {
    // An unknown name throws here, before either image changes.
    const Ref<engine::Sprite>& sprite = SpriteNamed(_images, iconName);
    _spawner->SetBgSprite(sprite);
    _spawner->SetFgSprite(sprite);
    _spawner->Show();
}

} // namespace TavrinLib::UI
