// Puts the chart of the present level behind the minimap.
#pragma once

#include "base/Map.h"
#include "engine/core/Behaviour.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

class MinimapBackgroundChanger : public engine::Behaviour {
public:
    Map<String, Ref<engine::Sprite>> MapsSprites; // by scene

protected:
    void OnStarted() override;

private:
    Ref<engine::Image> _image; // set in the template
};
