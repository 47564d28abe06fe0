// Shows one of several renderers, by how large the object is on the screen of the camera that draws: the first whose
// size is reached. Below the last one nothing shows. Models with levels of their own need no such group.
#pragma once

#include "engine/render/Renderer.h"

namespace engine {

class Camera;

struct DetailLevel {
    std::vector<Ref<Renderer>> renderers;
    float from = 0.1f; // height as a share of the picture
};

class DetailGroup : public Switchable {
public:
    std::vector<DetailLevel> levels; // finest first
    float size = 1;                  // of the object, in its own units

    int LevelFor(const Camera& camera) const; // `levels.size()` when it is too small
    static void ChooseAll(const Camera& camera);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

} // namespace engine
