/*
 * Keeps a square grid of heights, answers which height and normal lie at a spot, and draws the
 * grid in chunks with four levels of detail. Heights come from a picture or from SetHeights and
 * are read on first use; queries and drawing share them in `_heights`. AddTo makes the chunks when
 * there are none, skips those outside the picture or behind fog, picks a level by distance and
 * makes its mesh when first needed. Changed drops the chunks and tells the collider, so a change
 * of heights, size or resolution has to end in it.
 */
#include "engine/terrain/Terrain.h"

#include "engine/core/App.h"
#include "engine/maths/Maths.h"
#include "engine/render/Atmosphere.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/terrain/TerrainCollider.h"

namespace engine {

// A static inside a function exists from the first call on, whatever the order in which globals
// start. The pointers keep nothing alive, so OnDisabled has to take them out.
static std::vector<Terrain*>& EnabledTerrains() {
    static std::vector<Terrain*> terrains;
    return terrains;
}

// The terrain that has been enabled longest; when it is disabled, the next in line takes over.
Ref<Terrain> Terrain::Active() { return EnabledTerrains().empty() ? nullptr : EnabledTerrains().front(); }

void Terrain::OnCreated() {
    if (!SharedMaterial) SharedMaterial = engine::Material::Named("seabed");
}
void Terrain::OnEnabled() {
    Renderer::OnEnabled();
    EnabledTerrains().push_back(this);
}
void Terrain::OnDisabled() {
    std::erase(EnabledTerrains(), this);
    Renderer::OnDisabled();
}
// The fields may name another picture or resolution, so the heights are read anew when next asked
// for. Values given to SetHeights are lost here.
void Terrain::OnFieldsWritten() {
    _heights.clear();
    Changed();
}

// ---- heights

static void CheckResolution(int resolution) {
    // Below 2 there is no cell, and R - 1, which is a divisor in much of the code below, would be
    // 0.
    if (resolution < 2 || resolution > 4097)
        throw RangeError(fmt::format("a terrain has 2 to 4097 heights a side, not {}", resolution));
}

// The check comes first, so a refused number changes nothing. The picture's name goes too, or
// ReadHeights would fill the new grid from it instead of with zeros.
void Terrain::SetResolution(int resolution) {
    CheckResolution(resolution);
    _resolution = resolution;
    _heightsFrom = "";
    _heights.clear();
    Changed();
}

// Heights are shares of `_size.y` and stay valid; chunks hold real lengths and do not.
void Terrain::SetSize(Vec3 size) {
    _size = size;
    Changed();
}

// Empty means not read yet. A grid that was read has at least 2 × 2 values, even when its picture
// failed, so it is not read again until a change.
const std::vector<float>& Terrain::Heights() const {
    if (_heights.empty()) ReadHeights();
    return _heights;
}

void Terrain::SetHeights(std::span<const float> heights) {
    // Heights() also brings `_heights` to its full size, which the loop below relies on.
    size_t count = Heights().size();
    if (heights.size() != count)
        throw RangeError(fmt::format("a terrain of {} heights was given {}", count, heights.size()));
    for (size_t i = 0; i < count; i++) _heights[i] = heights[i] > 0 ? std::min(heights[i], 1.f) : 0; // no NaN either
    Changed();
}

void Terrain::ReadHeights() const {
    // Checked here as well, since the field can be written without SetResolution.
    CheckResolution(_resolution);
    auto r = static_cast<size_t>(_resolution);
    // Flat to begin with: these zeros stay when there is no picture or it cannot be read, and the
    // error is then logged once instead of at each query.
    _heights.assign(r * r, 0);
    if (_heightsFrom.IsNullOrEmpty()) return;
    Pixels picture;
    try {
        picture = Pixels::Read((App::AssetFolder() / "art/textures" / (_heightsFrom.Std() + ".png")).string());
    } catch (const FormatError& error) {
        return Log::Error("{}: {}", Owner().Path(), error.what());
    }
    auto grey = [&](int x, int y) {
        // For the last row and column, `low + 1` and `left + 1` lie one past the picture; the edge
        // pixel is taken again.
        x = std::min(x, picture.width - 1), y = std::min(y, picture.height - 1);
        return static_cast<float>(picture.rgba[static_cast<size_t>(y * picture.width + x) * 4]) / 255;
    };
    for (size_t i = 0; i < r; i++)
        for (size_t j = 0; j < r; j++) {
            // Lays the grid over the picture from corner to corner and mixes the four pixels
            // around each height. With R = 257 and a width of 512, j = 128 gives 128 * 511 / 256 =
            // 255.5: half of pixel 255, half of 256.
            float x = static_cast<float>(j) * static_cast<float>(picture.width - 1) / static_cast<float>(r - 1);
            float y = static_cast<float>(i) * static_cast<float>(picture.height - 1) / static_cast<float>(r - 1);
            int left = static_cast<int>(x), low = static_cast<int>(y);
            x -= static_cast<float>(left), y -= static_cast<float>(low);
            _heights[i * r + j] = (grey(left, low) * (1 - x) + grey(left + 1, low) * x) * (1 - y) +
                                  (grey(left, low + 1) * (1 - x) + grey(left + 1, low + 1) * x) * y;
        }
}

void Terrain::Changed() {
    _chunks.clear();
    // The collider's shape reads `_heights` in place, so it must hear of each change.
    if (Ref<TerrainCollider> collider = Find<TerrainCollider>()) collider->HeightsChanged();
}

// ---- what lies where. Only exact operations in a fixed order, and no mathematical functions but the square root.

Terrain::Spot Terrain::SpotAt(float u, float w) const {
    (void)Heights();
    auto cells = static_cast<float>(_resolution - 1);
    float x = (u > 0 ? std::min(u, 1.f) : 0) * cells, z = (w > 0 ? std::min(w, 1.f) : 0) * cells; // 0 also for NaN
    // At u = 1 and R = 257, x is 256, but j stops at 255 and `right` becomes 1, so that j + 1 is
    // still a height. Callers pass these indices to At, which checks nothing.
    int j = std::min(static_cast<int>(x), _resolution - 2), i = std::min(static_cast<int>(z), _resolution - 2);
    return {i, j, z - static_cast<float>(i), x - static_cast<float>(j)};
}

float Terrain::HeightAt(float u, float w) const {
    Spot s = SpotAt(u, w);
    float near = At(s.i, s.j) * (1 - s.right) + At(s.i, s.j + 1) * s.right;
    float far = At(s.i + 1, s.j) * (1 - s.right) + At(s.i + 1, s.j + 1) * s.right;
    return (near * (1 - s.down) + far * s.down) * _size.y;
}

// Ignores the point's y. The result counts from the terrain's position: add Position().y for a
// height in the world.
float Terrain::HeightAt(Vec3 worldPoint) const {
    Vec3 from = worldPoint - Position();
    return HeightAt(from.x / _size.x, from.z / _size.z);
}

// Takes the slope between the neighbours on both sides, two cells apart; at an edge the corner
// itself replaces the absent one and the distance is one cell. With 257 heights over 1000 units a
// cell is 3.90625 wide, so a rise of 8 over two cells is a slope of 1.024.
Vec3 Terrain::CornerNormal(int i, int j) const {
    int left = std::max(j - 1, 0), right = std::min(j + 1, _resolution - 1);
    int near = std::max(i - 1, 0), far = std::min(i + 1, _resolution - 1);
    auto cells = static_cast<float>(_resolution - 1);
    float slopeX = (At(i, right) - At(i, left)) * _size.y / (static_cast<float>(right - left) * (_size.x / cells));
    float slopeZ = (At(far, j) - At(near, j)) * _size.y / (static_cast<float>(far - near) * (_size.z / cells));
    return Vec3(-slopeX, 1, -slopeZ).Normalized();
}

Vec3 Terrain::NormalAt(float u, float w) const {
    Spot s = SpotAt(u, w);
    Vec3 near = CornerNormal(s.i, s.j) * (1 - s.right) + CornerNormal(s.i, s.j + 1) * s.right;
    Vec3 far = CornerNormal(s.i + 1, s.j) * (1 - s.right) + CornerNormal(s.i + 1, s.j + 1) * s.right;
    // A mix of unit vectors is shorter than 1 where they differ, hence the second Normalized.
    return (near * (1 - s.down) + far * s.down).Normalized();
}

Vec3 Terrain::PointAt(int i, int j) const {
    auto cells = static_cast<float>(_resolution - 1);
    return {static_cast<float>(j) / cells * _size.x, At(i, j) * _size.y, static_cast<float>(i) / cells * _size.z};
}

// ---- drawing

void Terrain::MakeChunks() {
    (void)Heights();
    // MakeMesh hangs the skirts by this depth, so it has to be final, over all chunks, before the
    // first mesh is made.
    _skirt = 0;
    for (int row = 0; row < _resolution - 1; row += ChunkCells)
        for (int column = 0; column < _resolution - 1; column += ChunkCells) {
            Chunk& chunk = _chunks.emplace_back(Chunk{row, column, {}, {}, {}});
            Measure(chunk);
            _skirt = std::max(_skirt, chunk.error.back());
        }
}

// Finds the box of a chunk and, for each coarser level, the greatest distance between its surface
// and a true height. Level 0 uses all heights and keeps the error 0. The last row and column are
// shared with the next chunk, so no gap is left between them.
void Terrain::Measure(Chunk& chunk) const {
    int lastRow = std::min(chunk.row + ChunkCells, _resolution - 1);
    int lastColumn = std::min(chunk.column + ChunkCells, _resolution - 1);
    Vec3 low = PointAt(chunk.row, chunk.column), high = PointAt(lastRow, lastColumn);
    if (low.y > high.y) std::swap(low.y, high.y);
    for (int i = chunk.row; i <= lastRow; i++)
        for (int j = chunk.column; j <= lastColumn; j++) {
            float height = At(i, j) * _size.y;
            low.y = std::min(low.y, height);
            high.y = std::max(high.y, height);
            for (int level = 1; level < Levels; level++) {
                // Rounds down to the corner of the coarse cell: at level 3 the step is 8, so i =
                // 45 gives i0 = 40, i1 = 48 and `down` = 5/8.
                int step = 1 << level, i0 = i & ~(step - 1), j0 = j & ~(step - 1); // chunks begin at multiples
                int i1 = std::min(i0 + step, lastRow), j1 = std::min(j0 + step, lastColumn);
                // On the chunk's last row i0 can equal i1, which would divide by 0.
                float down = i1 > i0 ? static_cast<float>(i - i0) / static_cast<float>(i1 - i0) : 0;
                float right = j1 > j0 ? static_cast<float>(j - j0) / static_cast<float>(j1 - j0) : 0;
                float near = Lerp(At(i0, j0), At(i0, j1), right), far = Lerp(At(i1, j0), At(i1, j1), right);
                float& error = chunk.error[static_cast<size_t>(level)];
                error = std::max(error, std::abs(Lerp(near, far, down) * _size.y - height));
            }
        }
    chunk.bounds = Bounds::Between(low, high);
}

// The coarsest level that looks the same from there; `Levels` when fog hides all of it.
int Terrain::LevelFor(const Chunk& chunk, const DrawList& list) const {
    if (list.auxiliary) return Levels - 1;
    Vec3 eye = list.view->cameraPosition.XYZ() - Position();
    // The point of the box closest to the eye; the eye itself when it is inside, which makes the
    // distance 0.
    Vec3 nearest = Min(Max(eye, chunk.bounds.Min()), chunk.bounds.Max());
    float distance = Distance(eye, nearest);
    if (Fog::Mode == FogMode::Linear && distance > Fog::End) return Levels;
    static constexpr float pixels[] = {20, 16, 12, 10}; // by quality: how far the surface may lie off
    float allowed = pixels[std::clamp(Quality::Level, 0, 3)] / list.pixelsPerUnit;
    // In perspective an error shrinks on the screen with distance. 20 pixels at 1000 pixels per
    // unit allow 0.02 units close by, and 2 units at a distance of 100.
    if (!list.isOrthographic) allowed *= std::max(1.f, distance);
    int level = Levels - 1;
    while (level > 0 && chunk.error[static_cast<size_t>(level)] > allowed) level--;
    return level;
}

// Whether any corner of a box lies on the inner side of each edge of the picture.
static bool IsInPicture(const Mat4& toClip, const Bounds& box) {
    // One bit for each of the six sides, kept while all corners so far lie beyond that side. A box
    // is dropped if a bit survives all eight; one that merely surrounds the picture stays.
    // Comparing with w instead of dividing by it also works for corners behind the camera.
    int outside = 63;
    for (int corner = 0; corner < 8 && outside; corner++) {
        Vec3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        Vec4 p = toClip * Vec4(box.centre + box.half * side, 1);
        outside &= (p.x < -p.w) | (p.x > p.w) << 1 | (p.y < -p.w) << 2 | (p.y > p.w) << 3 | (p.z < -p.w) << 4 |
                   (p.z > p.w) << 5;
    }
    return !outside;
}

void Terrain::AddTo(DrawList& list) {
    if (_chunks.empty()) MakeChunks();
    // Chunk boxes and meshes count from the terrain's position, so both matrices begin with this
    // shift.
    Mat4 matrix = Mat4::Translate(Position()), toClip = list.view->viewProjection * matrix;
    for (Chunk& chunk : _chunks) {
        if (!IsInPicture(toClip, chunk.bounds)) continue;
        int level = LevelFor(chunk, list);
        if (level == Levels) continue;
        Ref<Mesh>& mesh = chunk.mesh[static_cast<size_t>(level)];
        // Kept until Changed drops the chunks; other levels of the same chunk stay beside it.
        if (!mesh) mesh = MakeMesh(chunk, level);
        list.Add(*mesh, SharedMaterial, matrix, Block());
    }
}

Ref<Mesh> Terrain::MakeMesh(const Chunk& chunk, int level) const {
    Ref<Mesh> mesh = New<Mesh>();
    int step = 1 << level;
    int cellRows = std::min(ChunkCells, _resolution - 1 - chunk.row),
        cellColumns = std::min(ChunkCells, _resolution - 1 - chunk.column);
    // Rounded up, so a chunk cut short by the terrain's edge is still covered: 20 cells with a
    // step of 8 give 3 rows of cells, and `add` puts their corners at 0, 8, 16 and 20.
    int rows = (cellRows + step - 1) / step, columns = (cellColumns + step - 1) / step;
    auto add = [&](int row, int column, float lower) {
        int i = chunk.row + std::min(row * step, cellRows), j = chunk.column + std::min(column * step, cellColumns);
        mesh->vertices.push_back(PointAt(i, j) - Vec3(0, lower, 0));
        // Taken from the full grid at each level, so neighbouring chunks agree on the light along
        // their border.
        mesh->normals.push_back(CornerNormal(i, j));
    };
    auto quad = [&](int a, int b, int c, int d) { // a, b on one side, c, d on the other
        for (int corner : {a, b, c, c, b, d}) mesh->triangles.push_back(static_cast<uint32_t>(corner));
    };
    for (int row = 0; row <= rows; row++)
        for (int column = 0; column <= columns; column++) add(row, column, 0);
    auto index = [&](int row, int column) { return row * (columns + 1) + column; };
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++)
            quad(index(row, column), index(row + 1, column), index(row, column + 1), index(row + 1, column + 1));

    // The skirt goes once around, with the inside on its right.
    std::vector<std::pair<int, int>> edge;
    // Each of the four loops leaves its last corner to the next one, so no point appears twice: 4
    // by 4 cells give 16 points.
    for (int row = 0; row < rows; row++) edge.emplace_back(row, 0);
    for (int column = 0; column < columns; column++) edge.emplace_back(rows, column);
    for (int row = rows; row > 0; row--) edge.emplace_back(row, columns);
    for (int column = columns; column > 0; column--) edge.emplace_back(0, column);
    // The first skirt vertex comes right after the grid's, so this must be read before any is
    // added.
    int hem = static_cast<int>(mesh->vertices.size()), count = static_cast<int>(edge.size());
    for (auto [row, column] : edge) add(row, column, _skirt);
    for (int i = 0; i < count; i++) {
        int next = (i + 1) % count;
        auto [row, column] = edge[static_cast<size_t>(i)];
        auto [nextRow, nextColumn] = edge[static_cast<size_t>(next)];
        quad(hem + i, hem + next, index(row, column), index(nextRow, nextColumn));
    }
    mesh->Changed();
    return mesh;
}

COMPONENT(Terrain, BASE(Renderer), FIELD(_resolution), FIELD(_size), FIELD(_heightsFrom, "heights"))

} // namespace engine
