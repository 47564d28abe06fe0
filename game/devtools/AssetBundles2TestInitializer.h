// Gives the scene "ModelsPreview", in which artists look at boats, the few services that it needs, since the game's own
// start-up does not run there: `keldrath --scene ModelsPreview`.
#pragma once

#include "base/String.h"

class AssetBundles2TestInitializer {
public:
    static void Init(const String& scene); // before the first one
};
