// A level as the first menu offered it.
#pragma once

#include "base/List.h"
#include "game/core/RoundType.h"

namespace engine {
class Sprite;
}

struct Level : Referable {
    String _levelName = ""; // of its scene, and the key of its text
    List<GameTypeMode> _gameModes;
    bool _isEnabled = true;
    Ref<engine::Sprite> _serverImage, _mapSplash;

    String LocalizedName() const;
};
