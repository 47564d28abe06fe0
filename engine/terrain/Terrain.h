// The seabed: a square field of heights over `Size`, with its lower corner at the object's position. Heights and
// normals are equal on all machines, to the bit, since every player of a room builds the same scenery on them. A
// `TerrainCollider` on the same object makes it solid.
//
//     <Terrain size="1000,80,1000" resolution="257" heights="reef"/> <TerrainCollider/>
#pragma once

#include "engine/render/Renderer.h"

#include <span>

namespace engine {

class Terrain : public Renderer {
public:
    static Ref<Terrain> Active(); // the first enabled one, or none

    int Resolution() const { return _resolution; } // R: heights on each side
    void SetResolution(int resolution);            // flat again
    // R × R values from 0 to 1, row by row: [i * R + j] lies at z step i, x step j.
    const std::vector<float>& Heights() const;
    void SetHeights(std::span<const float> heights); // throws RangeError unless there are R × R
    Vec3 Size() const { return _size; }              // y: how high a height of 1 is
    void SetSize(Vec3 size);
    Vec3 Position() const { return Place().Position(); } // rotation and scale do not count

    // Above the terrain's base; beyond an edge that of the edge.
    float HeightAt(Vec3 worldPoint) const;
    float HeightAt(float u, float w) const; // at shares of the size along x and z, 0 to 1
    Vec3 NormalAt(float u, float w) const;

    Bounds WorldBounds() const override { return {Position() + _size / 2, _size / 2}; }
    void AddTo(DrawList& list) override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldsWritten() override;

private:
    static constexpr int ChunkCells = 32, Levels = 4; // each level has half as many cells a side as the one before
    struct Chunk {
        int row, column;                    // of its first height
        Bounds bounds;                      // from the terrain's position
        std::array<float, Levels> error;    // how far the surface of a level lies from the heights
        std::array<Ref<Mesh>, Levels> mesh; // made when first seen
    };
    struct Spot { // between four heights
        int i, j;
        float down, right; // shares of the way to the next row and column
    };
    Spot SpotAt(float u, float w) const;
    float At(int i, int j) const { return _heights[static_cast<size_t>(i * _resolution + j)]; }
    Vec3 PointAt(int i, int j) const;
    Vec3 CornerNormal(int i, int j) const;
    void ReadHeights() const;
    void Changed();

    void MakeChunks();
    void Measure(Chunk& chunk) const;
    int LevelFor(const Chunk& chunk, const DrawList& list) const;
    Ref<Mesh> MakeMesh(const Chunk& chunk, int level) const;

    int _resolution = 129;
    Vec3 _size{1000, 100, 1000};
    String _heightsFrom = ""; // a grey picture in assets/art/textures/: black is 0, white 1, its lower edge z = 0
    mutable std::vector<float> _heights; // read on first use
    std::vector<Chunk> _chunks;          // empty while they have to be made anew
    float _skirt = 0;                    // how far the edges of chunks hang down, to hide gaps between levels
};

} // namespace engine
