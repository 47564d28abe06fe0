/*
 * Finds a sprite by name in a fixed order: the engine's named sprites, the dictionary under the
 * exact name, the dictionary under the name in lower case, and last the default with an error in
 * the log.
 */
#include "game/kit/widgets/SpritesDatabase.h"

namespace TavrinLib::UI {

COMPONENT(SpritesDatabase, FIELD(Sprites), FIELD(_defaultSprite))

Ref<engine::Sprite> SpritesDatabase::GetSprite(const String& name) {
    if (!_initDone) Init();
    if (Ref<engine::Sprite> packed = engine::Sprite::Named(name)) return packed;
    auto found = _spritesDict.find(name);
    if (found == _spritesDict.end() && !name.IsNull()) found = _spritesDict.find(name.ToLower());
    if (found != _spritesDict.end()) return found->second;
    Log::Error("Can't find sprite with name: '{}'", name);
    return _defaultSprite;
}

void SpritesDatabase::Init() {
    _initDone = true;
    for (const Ref<engine::Sprite>& sprite : Sprites) {
        if (!sprite) continue;
        _spritesDict[sprite->Name()] = sprite;
        // Two keys for each sprite: "Gold" is stored as "Gold" and "gold", and "GOLD" is lowered
        // at look-up and found too. Where keys clash, the later sprite wins.
        _spritesDict[sprite->Name().ToLower()] = sprite;
    }
}

} // namespace TavrinLib::UI
