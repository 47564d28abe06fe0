// Every picture that screens ask for by name: icons of items, currencies, chests, leagues, boat classes. Asked for
// through `Service<SpritesDatabase>`; a name that nothing bears is logged and gives the default picture, never none.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/Sprite.h"

#include <unordered_map>

namespace TavrinLib::UI {

class SpritesDatabase : public engine::Behaviour {
public:
    // Pictures besides those in the atlases. They are also found in another letter case, and read on the first look-up.
    List<Ref<engine::Sprite>> Sprites;

    Ref<engine::Sprite> GetSprite(const String& name);

private:
    void Init();

    Ref<engine::Sprite> _defaultSprite;
    std::unordered_map<String, Ref<engine::Sprite>> _spritesDict;
    bool _initDone = false;
};

} // namespace TavrinLib::UI

using TavrinLib::UI::SpritesDatabase;
