// Icons by name over something in the world.
#pragma once

#include "game/legacy/widgets/Image3dSpawner.h"

namespace TavrinLib::UI {

// The sprite of that name; throws when the list has none.
const Ref<engine::Sprite>& SpriteNamed(const List<Ref<engine::Sprite>>& sprites, const String& name);

class StateIcon : public engine::Behaviour {
public:
    void Show(const String& iconName);
    void Hide() { _spawner->Hide(); }

private:
    Ref<Image3dSpawner> _spawner;
    List<Ref<engine::Sprite>> _images;
};

} // namespace TavrinLib::UI
