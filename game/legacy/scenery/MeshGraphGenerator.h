// A flat grid that a series of values raises into a graph. Each value drives two neighbouring vertices, so one row of
// 2N - 1 cells shows N values.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/render/MeshRenderer.h"

#include <span>

class MeshGraphGenerator : public engine::Behaviour {
public:
    void BuildGrid();
    void ProcessData(std::span<const float> data,
                     bool smooth); // shares of the height; those beyond the grid are ignored
    void Clear();

protected:
    void OnCreated() override;

private:
    Ref<engine::Mesh> GenerateMesh();

    int _xPolys = 1, _yPolys = 1;
    float _xWidth = 1, _yWidth = 1;
    Ref<engine::Material> _material;

    Ref<engine::MeshHolder> _meshFilter;
    std::vector<Vec3> _defaultVertices; // at full height
    std::vector<Vec2> _defaultUvs;
};
