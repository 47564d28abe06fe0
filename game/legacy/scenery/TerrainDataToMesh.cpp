/*
 * Samples the terrain on a square grid, joins the samples with triangles and hands the mesh to the
 * renderer on its own object. Positions and normals must be complete before DarkenHollows, which
 * reads both. Disabling drops the mesh, and enabling builds it afresh from the terrain's current
 * heights.
 */
#include "game/legacy/scenery/TerrainDataToMesh.h"

#include "game/legacy/scenery/ShowMesh.h"

COMPONENT(TerrainDataToMesh, FIELD(_terrainData), FIELD(_resolution))

std::pair<int, int> TerrainDataToMesh::SampleIndexToOffset(int sampleIndex) {
    static constexpr int xOffsets[] = {1, 1, 1, 0, -1, -1, -1, 0}, zOffsets[] = {-1, 0, 1, 1, 1, 0, -1, -1};
    return {xOffsets[sampleIndex], zOffsets[sampleIndex]};
}

void TerrainDataToMesh::Generate() {
    // A single vertex a side would leave no cells, and the shares below would be 0/0.
    if (_resolution < 2) throw RangeError(fmt::format("a mesh needs two vertices a side, not {}", _resolution));
    const Vec3 size = _terrainData->Size();
    const auto cells = static_cast<float>(_resolution - 1);
    _mesh = New<engine::Mesh>();
    // Rows of x within z, the order that PositionToIndex relies on. At 200 vertices a side there
    // are 199 cells, so the last vertex lands exactly on share 1.
    for (float z = 0; z <= cells; z++)
        for (float x = 0; x <= cells; x++) {
            const float u = x / cells, w = z / cells;
            _mesh->vertices.push_back({size.x * u, _terrainData->HeightAt(u, w), size.z * w});
            _mesh->normals.push_back(_terrainData->NormalAt(u, w));
        }
    for (int x = 0; x < _resolution - 1; x++)
        for (int z = 1; z < _resolution; z++) {
            // Two triangles a cell. At 200 a side the first cell has near = 0 and far = 200,
            // giving (0, 200, 1) and (200, 201, 1).
            const uint32_t near = PositionToIndex(x, z - 1), far = PositionToIndex(x, z);
            _mesh->triangles.insert(_mesh->triangles.end(), {near, far, near + 1, far, far + 1, near + 1});
        }
    DarkenHollows();
    _mesh->Changed();

    Ref<engine::MeshRenderer> renderer = ShowMesh(Owner(), _mesh);
    Ref<engine::Terrain> terrain = Find<engine::Terrain>();
    renderer->Properties = terrain->Properties;
    // A material already on the renderer is kept; the terrain's only fills the gap.
    if (!renderer->SharedMaterial) renderer->SharedMaterial = terrain->SharedMaterial;
}

void TerrainDataToMesh::DarkenHollows() {
    _mesh->colours.assign(_mesh->vertices.size(), {0, 0, 0, 0});
    // Stays off the border so that all eight neighbours exist. The vertices left out keep the zero
    // colour.
    for (int x = 1; x < _resolution - 2; x++)
        for (int z = 1; z < _resolution - 2; z++) {
            const uint32_t here = PositionToIndex(x, z);
            float above = 0; // how far the neighbours rise over the ground here
            for (int k = 0; k < 8; k++) {
                auto [right, ahead] = SampleIndexToOffset(k);
                Vec3 way = _mesh->vertices[PositionToIndex(x + right, z + ahead)] - _mesh->vertices[here];
                // Measured along the normal, so an even slope counts as flat and only ground above
                // the tangent plane darkens.
                above += std::max(0.f, Dot(way, _mesh->normals[here]));
            }
            // 0.125 averages the eight neighbours: if each rises by 0.5, the sum is 4 and the
            // factor 0.5.
            _mesh->colours[here] = Colour() * (1 - 0.125f * above);
        }
}

void TerrainDataToMesh::OnDisabled() {
    _mesh = {};
    if (Ref<engine::MeshHolder> holder = Find<engine::MeshHolder>()) holder->SharedMesh = {};
}
