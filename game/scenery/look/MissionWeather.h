// The light and air of a mission, in place of its level's: several missions share a level, and each has its own hour.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {
class Material;
}

class MissionWeather : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Ref<engine::Material> _sky;
    Colour _ambient, _fog, _sun;
    float _sight = 1500; // units at which the fog hides all
};
