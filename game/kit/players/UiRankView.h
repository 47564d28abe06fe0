// The badge with a player's level.
#pragma once

#include "base/Container.h"
#include "engine/ui/widgets/Image.h"
#include "engine/ui/widgets/Text.h"
#include "game/kit/widgets/SpritesDatabase.h"

namespace Keldrath {

class UiRankView : public engine::Behaviour {
public:
    // `simple` stops after the number, the icon and the bar; `isPlayer` only decides whether
    // `_expBar` is active.
    void SetRank(int level, bool isPlayer, bool simple);

private:
    Ref<engine::Text> _levelText;
    Ref<engine::Image> _background, _rankIcon;
    Ref<engine::Object> _expBar;
    Ref<engine::Sprite> _defaultSprite, _triangleSprite;
    // Gives the icon by a name made from the level: 7 asks for "Rank7".
    Service<SpritesDatabase> _spritesDatabase;
};

} // namespace Keldrath
