/*
 * Finds a sprite by its name and shows it through the spawner.
 */
#include "game/legacy/widgets/StateIcon.h"

namespace TavrinLib::UI {

COMPONENT(StateIcon, FIELD(_spawner), FIELD(_images), HANDLER(Show), HANDLER(Hide))

const Ref<engine::Sprite>& SpriteNamed(const List<Ref<engine::Sprite>>& sprites, const String& name) {
    // Empty entries are skipped, and the first match wins.
    int index =
        sprites.FindIndex([&name](const Ref<engine::Sprite>& sprite) { return sprite && sprite->Name() == name; });
    if (index < 0) throw Error(fmt::format("no state icon \"{}\"", name));
    // The reference points into the caller's list, so it must not outlive it.
    return sprites[index];
}

void StateIcon::Show(const String& iconName) {
    _spawner->SetSprite(SpriteNamed(_images, iconName));
    _spawner->Show();
}

} // namespace TavrinLib::UI
