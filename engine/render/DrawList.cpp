#include "engine/render/DrawList.h"

#include "engine/render/Draw.h"
#include "engine/render/Gl.h"
#include "engine/render/Program.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"

#include <algorithm>

namespace engine {

namespace {

constexpr int SeeThroughOrder = 2600; // from here on the back comes first

} // namespace

void DrawList::Add(const Mesh& mesh, const Ref<Material>& material, const Mat4& matrix, const ShaderValues* block,
                   unsigned bones, int orderShift) {
    if (!material || !material->Shader() || mesh.triangles.empty()) return;
    int order = (material->drawOrder >= 0 ? material->drawOrder : material->Shader()->DrawOrder()) + orderShift;
    float distance = -(view->view * Vec4(matrix.Point(mesh.bounds.centre), 1)).z;
    // Solid things hide each other: what ends near goes first, floors and halls around it last.
    if (order < SeeThroughOrder) distance += matrix.Direction(mesh.bounds.half).Length();
    _items.push_back({order, distance, &mesh, material.Get(), block, bones, matrix, {}});
}

void DrawList::Add(const Mesh& mesh, const Ref<Material>& material, std::span<const Mat4> matrices) {
    if (matrices.empty()) return;
    size_t before = _items.size();
    Add(mesh, material, matrices[0]);
    if (_items.size() > before) _items.back().more = matrices;
}

const Mesh& DrawList::Fitting(const Mesh& mesh, const Mat4& matrix) const {
    if (mesh.coarser.empty()) return mesh;
    if (auxiliary) return *mesh.coarser.back();
    float scale =
        std::max({matrix[0].XYZ().LengthSquared(), matrix[1].XYZ().LengthSquared(), matrix[2].XYZ().LengthSquared()});
    float distance =
        isOrthographic ? 1 : std::max(0.1f, Distance(matrix.Point(mesh.bounds.centre), view->cameraPosition.XYZ()));
    float pixels = 2 * mesh.bounds.half.Length() * std::sqrt(scale) * pixelsPerUnit / distance;
    // Each level has about a third of the triangles of the one before, so it does for a half of its size.
    static constexpr float finest[] = {300, 220, 170, 130};
    float enough = finest[std::clamp(Quality::Level, 0, 3)];
    size_t level = 0;
    for (; level < mesh.coarser.size() && pixels < enough; level++) enough *= 0.4f;
    return level ? *mesh.coarser[level - 1] : mesh;
}

void DrawList::DrawAll(const Ref<Shader>& replacement) {
    _sorted.resize(_items.size());
    for (size_t i = 0; i < _items.size(); i++) _sorted[i] = static_cast<uint32_t>(i);
    std::sort(_sorted.begin(), _sorted.end(), [this](uint32_t i, uint32_t j) {
        const Item &a = _items[i], &b = _items[j];
        if (a.order != b.order) return a.order < b.order;
        if (a.order >= SeeThroughOrder) return a.distance != b.distance ? a.distance > b.distance : i < j;
        if (a.material != b.material) return a.material < b.material;
        if (a.mesh != b.mesh) return a.mesh < b.mesh;
        return a.distance < b.distance;
    });
    _runs.clear();
    for (size_t from = 0, to; from < _sorted.size(); from = to) {
        const Item& first = _items[_sorted[from]];
        for (to = from + 1; to < _sorted.size(); to++) {
            const Item& next = _items[_sorted[to]];
            if (next.mesh != first.mesh || next.material != first.material || next.block || first.block || next.bones ||
                first.bones || !next.more.empty() || !first.more.empty() || next.order != first.order)
                break;
        }
        _runs.emplace_back(&_sorted[from], to - from);
    }
    std::stable_sort(_runs.begin(), _runs.end(), [this](std::span<const uint32_t> a, std::span<const uint32_t> b) {
        const Item &first = _items[a[0]], &second = _items[b[0]];
        if (first.order != second.order) return first.order < second.order;
        return first.order < SeeThroughOrder && first.distance < second.distance;
    });
    for (std::span<const uint32_t> run : _runs) DrawRun(run, replacement);
}

void DrawList::DrawRun(std::span<const uint32_t> run, const Ref<Shader>& replacement) {
    const Item& item = _items[run[0]];
    Shader& own = *item.material->Shader();
    Shader& shader = replacement ? *replacement : own;
    int first = 0, last = shader.PassCount() - 1;
    if (replacement) first = last = replacement->PassFor("RenderType", own.Tag("RenderType").View());
    size_t copies = item.more.empty() ? run.size() : item.more.size();
    if (copies > 1) {
        _matrices.assign(item.more.begin(), item.more.end());
        if (_matrices.empty())
            for (uint32_t i : run) _matrices.push_back(_items[i].matrix);
    }
    for (int pass = std::max(0, first); pass <= last; pass++) {
        Program* program = shader.ProgramOf(pass, item.bones != 0);
        if (!program) continue;
        Gl::Use(shader.State(pass));
        program->Use(item.block, item.material, shader.Defaults());
        if (item.bones) program->UseBones(item.bones);
        if (copies == 1) {
            Draw::MeshNow(*item.mesh, item.matrix);
            continue;
        }
        item.mesh->Use(_matrices);
        glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(item.mesh->triangles.size()),
                                item.mesh->HasShortIndices() ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, nullptr,
                                static_cast<GLsizei>(copies));
        Gl::Drew(item.mesh->TriangleCount() * static_cast<int>(copies));
    }
}

} // namespace engine
