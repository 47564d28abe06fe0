// A small cloud of copies of one mesh, without objects for them. The scene lists where they stand, in the world;
// `Generate` scatters a new cloud around the object, for whoever builds a scene.
#pragma once

#include "engine/core/Behaviour.h"
#include "game/scenery/look/RendererGroup.h"

// One copy as a scene writes it.
struct InstancePlace {
    Vec3 pos, rot;
    float scale = 1;
};

class InstanceRenderer : public engine::Behaviour {
public:
    void Generate();
    const std::vector<Mat4>& Transforms() const { return _transforms; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override { _rendererGroup->Render(); }

private:
    std::vector<InstancePlace> _places;
    Ref<engine::Mesh> _mesh;
    Ref<engine::Material> _material;
    Vec2 _scaleMinMax{1, 2};
    float _radius = 15;
    int _minCount = 5, _maxCount = 15;
    bool _enableFalloff = false; // copies shrink towards the edge

    std::vector<Mat4> _transforms;
    std::optional<RendererGroup> _rendererGroup;
};
