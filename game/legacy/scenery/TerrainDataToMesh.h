// Shows a terrain's heights as one ordinary mesh while it is enabled, with hollows darkened in its vertex colours. It
// draws with the values of the terrain on its own object, which is usually that same one, switched off.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/terrain/Terrain.h"

class TerrainDataToMesh : public engine::Behaviour {
public:
    void Generate(); // throws RangeError for fewer than two vertices a side

protected:
    void OnEnabled() override { Generate(); }
    void OnDisabled() override;

private:
    uint32_t PositionToIndex(int x, int z) const { return static_cast<uint32_t>(x + z * _resolution); }
    static std::pair<int, int> SampleIndexToOffset(int sampleIndex); // the eight neighbours
    void DarkenHollows();

    Ref<engine::Terrain> _terrainData;
    int _resolution = 200; // vertices a side
    Ref<engine::Mesh> _mesh;
};
