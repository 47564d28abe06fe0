/*
 * Builds a grid with all its vertices on the baseline and keeps their full-height positions and
 * texture coordinates aside. ProcessData scales those kept values into the mesh, so repeated calls
 * replace the graph and do not add up. BuildGrid needs the holder, which OnCreated therefore finds
 * first.
 */
#include "game/legacy/scenery/MeshGraphGenerator.h"

#include "engine/maths/Maths.h"
#include "game/legacy/scenery/ShowMesh.h"

COMPONENT(MeshGraphGenerator, FIELD(_xPolys), FIELD(_yPolys), FIELD(_xWidth), FIELD(_yWidth), FIELD(_material))

void MeshGraphGenerator::OnCreated() {
    // Called with no mesh yet, only to make sure that the holder and the renderer exist.
    ShowMesh(Owner(), {})->SetMaterial(_material);
    _meshFilter = Find<engine::MeshHolder>();
    BuildGrid();
}

void MeshGraphGenerator::BuildGrid() {
    // Zero cells would make the shares in GenerateMesh 0/0. On refusal the holder keeps the mesh
    // it had.
    if (_xPolys <= 0 || _yPolys <= 0) return Log::Error("_xPolys and _yPolis must be > 0");
    _meshFilter->SharedMesh = GenerateMesh();
}

Ref<engine::Mesh> MeshGraphGenerator::GenerateMesh() {
    Ref<engine::Mesh> mesh = New<engine::Mesh>();
    _defaultVertices.clear();
    for (int i = 0; i <= _yPolys; i++)
        for (int j = 0; j <= _xPolys; j++) {
            const Vec2 share(static_cast<float>(j) / static_cast<float>(_xPolys),
                             static_cast<float>(i) / static_cast<float>(_yPolys));
            // The vertex about to be added, and the one above it in the next row: with _xPolys =
            // 3, vertex 1 has vertex 5 above it.
            const auto low = static_cast<uint32_t>(mesh->vertices.size()), high = low + _xPolys + 1;
            _defaultVertices.push_back({share.x * _xWidth, share.y * _yWidth, 0});
            mesh->vertices.push_back({share.x * _xWidth, 0, 0});
            mesh->uv.push_back(share);
            if (i < _yPolys && j < _xPolys)
                mesh->triangles.insert(mesh->triangles.end(), {low, high, low + 1, low + 1, high, high + 1});
        }
    _defaultUvs = mesh->uv;
    mesh->tangents.assign(mesh->vertices.size(), {1, 0, 0, -1});
    mesh->RecomputeNormals();
    mesh->Changed();
    return mesh;
}

void MeshGraphGenerator::ProcessData(std::span<const float> data, bool smooth) {
    engine::Mesh& mesh = *_meshFilter->SharedMesh;
    const size_t first = static_cast<size_t>(_xPolys) + 1; // the lowest row stays on the baseline
    // Stops at the end of the data or of the mesh, whichever comes first. Vertices past the data
    // keep their earlier heights.
    for (size_t step = 0; step < 2 * data.size() && first + step < mesh.vertices.size(); step++) {
        const size_t vertex = first + step, at = step / 2;
        // Odd steps lie between two values when smoothing: {0.2, 0.6} gives the shares 0.2, 0.4,
        // 0.6, 0.6. The last one has no successor and repeats its value.
        const bool between = smooth && step % 2 && at + 1 < data.size();
        const float value = between ? engine::Lerp(data[at], data[at + 1], 0.5f) : data[at];
        mesh.vertices[vertex].y = value * _defaultVertices[vertex].y;
        mesh.uv[vertex].y = data[at] * _defaultUvs[vertex].y;
    }
    mesh.Changed();
}

void MeshGraphGenerator::Clear() {
    // Two vertices a value, so these zeros flatten up to 600 vertices after the lowest row.
    static constexpr std::array<float, 300> _cleanData{};
    ProcessData(_cleanData, false);
}
