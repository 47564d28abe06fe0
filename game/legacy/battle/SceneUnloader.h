// Lets a button or trigger unload the scene that it stands in.
#pragma once

#include "engine/core/Component.h"

class SceneUnloader : public engine::Component {
public:
    void UnloadScene();
};
