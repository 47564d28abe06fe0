/*
 * Gathers the triangles of canvas elements into as few draws as the painting order allows, keeps
 * them in one vertex and one index buffer, and draws them for cameras or over the screen. Add cuts
 * a mesh to its clip rectangle, picks a batch and reserves room there; Replace later rewrites an
 * element within that room or refuses. Both only change memory and set stale flags, which the next
 * UiPlanes::Draw turns into a whole or a partial upload. Renderers stand between the batches as
 * draws of their own. Drawings register themselves on construction, and the DrawFor and
 * DrawOverlays passes pick from that list and sort it.
 */
#include "engine/render/UiDrawing.h"

#include "engine/render/Camera.h"
#include "engine/render/Draw.h"
#include "engine/render/Gl.h"
#include "engine/render/Program.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/UiPlanes.h"

#include <algorithm>

namespace engine {

namespace {

// As it lies on the device. `effect` holds the share of grey and whether the texture is left out.
struct UiVertex {
    Vec3 position;
    Vec2 uv;
    // In `effect`, red is the grey share and green is 255 for an element without a texture. As
    // this is stored in each vertex, plain and textured elements can share one draw.
    Colour32 colour, effect;
};

// Which parts of the canvas are covered, in cells of 16 units that repeat every 2048. Two things whose cells do not
// meet cannot lie on each other, so they may change places and join other draws.
class CoveredCells {
public:
    struct Span {
        int left, right, bottom, top; // cells, upper ends included

        bool Holds(Span other) const {
            return other.left >= left && other.right <= right && other.bottom >= bottom && other.top <= top;
        }
        bool Meets(Span other) const {
            return left <= other.right && other.left <= right && bottom <= other.top && other.bottom <= top;
        }
    };
    // The half unit taken off each side keeps neighbours that merely touch apart: 16 to 32 gives
    // cells 1 to 1, not 1 to 2. Something thinner than that still gets one cell. The clamp keeps
    // the conversion to int in range for far-off or empty bounds.
    static Span Of(Vec2 min, Vec2 max) {
        auto cell = [](float x) { return static_cast<int>(std::floor(std::clamp(x, -1e6f, 1e6f) / 16)); };
        int left = cell(min.x + 0.5f), bottom = cell(min.y + 0.5f);
        return {left, std::max(left, cell(max.x - 0.5f)), bottom, std::max(bottom, cell(max.y - 0.5f))};
    }
    void Add(Span span) {
        Each(span, [](uint64_t& there, uint64_t bits) {
            there |= bits;
            return false;
        });
    }
    bool Meets(Span span) {
        return Each(span, [](uint64_t& there, uint64_t bits) { return (there & bits) != 0; });
    }

private:
    // Calls `act` with the column bits of each row until it returns true. Columns and rows wrap at
    // 128, so cell 130 shares the bit of cell 2, and -1 that of 127. Wrapping can report a meeting
    // that is none, which costs a draw, but it cannot miss a real one.
    template <class Do> bool Each(Span span, Do act) {
        uint64_t bits[2] = {};
        if (span.right - span.left >= 127)
            bits[0] = bits[1] = ~0ull;
        else
            for (int x = span.left; x <= span.right; x++) bits[x >> 6 & 1] |= 1ull << (x & 63);
        // More than 128 rows would only visit the same ones again.
        int top = std::min(span.top, span.bottom + 127);
        for (int y = span.bottom; y <= top; y++)
            for (size_t half = 0; half < 2; half++)
                if (bits[half] && act(_rows[static_cast<size_t>(y & 127)][half], bits[half])) return true;
        return false;
    }
    std::array<std::array<uint64_t, 2>, 128> _rows{};
};

struct UiBatch {
    Ref<Texture> texture; // none: only plain elements so far
    Ref<Material> material;
    Ref<Renderer> renderer; // stands alone
    std::vector<UiVertex> vertices;
    std::vector<uint32_t> indices;
    // Only grows: the cells that an element has left stay marked until the batch is gone.
    CoveredCells cells;
    // Set by UploadAll and valid until batches or their sizes change. The batch's own indices
    // count from its first vertex, not from that of the common buffer.
    size_t firstVertex = 0, firstIndex = 0; // in the common buffers
    bool stale = false;                     // only its contents changed
};

struct UiElement {
    size_t batch;
    // Offsets into the batch's arrays, each with the size reserved there, which may exceed what is
    // in use.
    size_t vertex, vertexRoom, index, indexRoom;
    CoveredCells::Span span;
};

// One element's triangles in canvas units, with what lies outside of the clip rectangle cut away.
struct UiPiece {
    std::vector<UiVertex> vertices;
    std::vector<uint32_t> indices;
    Vec2 min, max;

    // Leaves the result in the piece's fields. Bounds wholly inside of the clip rectangle skip the
    // cutting. Wholly outside, the vertices stay and only the indices go, so the element keeps its
    // place but draws nothing.
    void Take(const Mesh2D& mesh, const Mat4& toCanvas, Colour32 tint, const Rect* clip) {
        vertices.resize(mesh.vertices.size());
        indices.assign(mesh.indices.begin(), mesh.indices.end());
        Colour32 effect(static_cast<uint8_t>(std::clamp(mesh.grey, 0.f, 1.f) * 255), mesh.texture ? 0 : 255, 0, 0);
        min = Vec2(1e9f), max = Vec2(-1e9f);
        for (size_t i = 0; i < vertices.size(); i++) {
            const Vertex2D& from = mesh.vertices[i];
            Vec3 at = toCanvas.Point(from.position);
            vertices[i] = {at, from.uv, from.colour * tint, effect};
            Grow(at);
        }
        if (!clip ||
            (min.x >= clip->x && min.y >= clip->y && max.x <= clip->x + clip->width && max.y <= clip->y + clip->height))
            return;
        bool outside =
            min.x >= clip->x + clip->width || min.y >= clip->y + clip->height || max.x <= clip->x || max.y <= clip->y;
        if (outside)
            indices.clear();
        else
            Cut(*clip);
    }

private:
    void Grow(Vec3 at) {
        min = {std::min(min.x, at.x), std::min(min.y, at.y)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y)};
    }
    // `effect` is the same at all corners of a mesh, so it is taken over rather than mixed.
    static UiVertex Between(const UiVertex& a, const UiVertex& b, float t) {
        auto mix = [t](uint8_t x, uint8_t y) {
            return static_cast<uint8_t>(static_cast<float>(x) + (static_cast<float>(y) - static_cast<float>(x)) * t +
                                        0.5f);
        };
        return {a.position + (b.position - a.position) * t,
                a.uv + (b.uv - a.uv) * t,
                {mix(a.colour.r, b.colour.r), mix(a.colour.g, b.colour.g), mix(a.colour.b, b.colour.b),
                 mix(a.colour.a, b.colour.a)},
                a.effect};
    }
    // Each triangle becomes the polygon that is left of it between the four edges.
    void Cut(const Rect& clip) {
        // Corners are no longer shared between triangles afterwards, so a cut can need more room
        // than the whole mesh. A square from 0 to 10 cut at x = 5 turns from 4 vertices and 6
        // indices into 7 and 9.
        std::vector<UiVertex> corners = std::move(vertices);
        std::vector<uint32_t> triangles = std::move(indices);
        vertices.clear(), indices.clear();
        std::vector<UiVertex> polygon, next;
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            polygon = {corners[triangles[i]], corners[triangles[i + 1]], corners[triangles[i + 2]]};
            for (int edge = 0; edge < 4 && !polygon.empty(); edge++) {
                int axis = edge & 1;
                // Edges 0 and 1 are the lower limits in x and y, 2 and 3 the upper ones. The sign
                // makes `inside` positive on the side that is kept, whichever edge it is.
                float sign = edge < 2 ? 1.f : -1.f, limit = (edge < 2 ? clip.Min() : clip.Max())[axis];
                auto inside = [&](const UiVertex& v) { return (v.position[axis] - limit) * sign; };
                next.clear();
                for (size_t c = 0; c < polygon.size(); c++) {
                    const UiVertex &a = polygon[c], &b = polygon[(c + 1) % polygon.size()];
                    float da = inside(a), db = inside(b);
                    if (da >= 0) next.push_back(a);
                    // Only a true change of sign adds a corner, so the divisor cannot be zero and
                    // a corner exactly on the edge is not doubled. Distances 3 and -1 give t =
                    // 0.75.
                    if (da * db < 0) next.push_back(Between(a, b, da / (da - db)));
                }
                polygon.swap(next);
            }
            // The polygon is convex, so a fan around its first corner covers it: five corners give
            // the triangles 0 1 2, 0 2 3 and 0 3 4. The indices must be made before the corners
            // are appended, as they start from the current vertex count.
            for (size_t c = 2; c < polygon.size(); c++)
                for (size_t corner : {size_t(0), c - 1, c})
                    indices.push_back(static_cast<uint32_t>(vertices.size() + corner));
            vertices.insert(vertices.end(), polygon.begin(), polygon.end());
        }
        min = {std::max(min.x, clip.x), std::max(min.y, clip.y)};
        max = {std::min(max.x, clip.x + clip.width), std::min(max.y, clip.y + clip.height)};
    }
};

std::vector<UiDrawing*>& AllDrawings() { // in the order in which they were made
    static std::vector<UiDrawing*> drawings;
    return drawings;
}
// Holds just the last element taken, so it must be written to its batch before the next Take.
UiPiece uiPiece; // reused, since canvases hand over thousands

} // namespace

struct UiDrawing::Parts {
    std::vector<UiBatch> batches;
    std::vector<UiElement> elements;
    GLuint vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    // Set when batches or their sizes change, because that moves the offsets of the batches
    // behind. UiBatch::stale is enough while all sizes stay.
    bool stale = false; // everything must go to the device anew

    UiBatch& BatchFor(const Mesh2D& mesh, CoveredCells::Span span);
    bool MoveTo(size_t item, CoveredCells::Span span);
    void Write(const UiElement& element, const UiPiece& piece);
    void Upload();
    void UploadAll();
};

UiDrawing::UiDrawing() : _parts(std::make_unique<Parts>()) { AllDrawings().push_back(this); }

UiDrawing::~UiDrawing() {
    std::erase(AllDrawings(), this);
    // The device objects are made at the first upload, so a drawing that was never drawn has
    // nothing to delete.
    if (!_parts->vertexArray || !Gl::Ready) return;
    Gl::UseVertexArray(0);
    glDeleteVertexArrays(1, &_parts->vertexArray);
    glDeleteBuffers(1, &_parts->vertexBuffer);
    glDeleteBuffers(1, &_parts->indexBuffer);
}

// Item numbers given out by Add are void after this. The device buffers stay and are filled anew
// by the next upload.
void UiDrawing::Clear() {
    for (UiBatch& batch : _parts->batches)
        if (batch.renderer) batch.renderer->_inCanvas = false;
    _parts->batches.clear();
    _parts->elements.clear();
    _parts->stale = true;
}

// The last draw that fits, unless something between lies on the same cells.
UiBatch& UiDrawing::Parts::BatchFor(const Mesh2D& mesh, CoveredCells::Span span) {
    // Looks back over at most 12 draws. For elements with textures A, B and A, the third joins the
    // first draw if it does not meet the cells of the second; otherwise it opens a third draw. A
    // fitting batch needs no cell test, since the new triangles go behind those already in it. A
    // renderer ends the search, because its cells are unknown.
    for (size_t i = batches.size(); i-- > 0 && batches.size() - i <= 12;) {
        UiBatch& batch = batches[i];
        bool fits = !batch.renderer && batch.material == mesh.material &&
                    (!mesh.texture || !batch.texture || batch.texture == mesh.texture);
        if (fits) return batch;
        if (batch.renderer || batch.cells.Meets(span)) break;
    }
    batches.emplace_back();
    return batches.back();
}

int UiDrawing::Add(const Mesh2D& mesh, const Mat4& toCanvas, Colour32 tint, const Rect* clip) {
    uiPiece.Take(mesh, toCanvas, tint, clip);
    // Texts get room to grow, in length and on the canvas.
    bool isText = mesh.texture && mesh.texture->Format() == TextureFormat::Coverage;
    // The margin goes into the reserved span, so a text that grows by less than 8 units passes
    // MoveTo at its first test.
    float margin = isText ? 8 : 0;
    UiElement element{};
    element.span = CoveredCells::Of(uiPiece.min - Vec2(margin), uiPiece.max + Vec2(margin));
    UiBatch& batch = _parts->BatchFor(mesh, element.span);
    // A batch of plain elements takes the first texture that comes along, and from then on accepts
    // only that one or none.
    if (!batch.texture) batch.texture = mesh.texture;
    batch.material = mesh.material;
    batch.cells.Add(element.span);

    // A text of 40 vertices, or 10 letters, gets 4 + 2 = 6 spare letters: room for 64 vertices
    // and, with 60 indices used, for 96.
    size_t spare = isText ? 4 + mesh.vertices.size() / 16 : 0; // in letters of four corners
    // The index is kept instead of the reference, which a later `emplace_back` on the batches may
    // invalidate.
    element.batch = static_cast<size_t>(&batch - _parts->batches.data());
    element.vertex = batch.vertices.size();
    element.index = batch.indices.size();
    // The larger of the cut and the whole mesh is reserved, so an element that starts half hidden
    // can scroll fully into view without a rebuild.
    element.vertexRoom = std::max(uiPiece.vertices.size(), mesh.vertices.size()) + spare * 4;
    element.indexRoom = std::max(uiPiece.indices.size(), mesh.indices.size()) + spare * 6;
    batch.vertices.resize(element.vertex + element.vertexRoom);
    batch.indices.resize(element.index + element.indexRoom);
    _parts->Write(element, uiPiece);
    _parts->elements.push_back(element);
    _parts->stale = true;
    // Item numbers follow the order of Add, which is also the painting order that MoveTo defends.
    // Renderers get no number.
    return ElementCount() - 1;
}

void UiDrawing::Add(Ref<Renderer> renderer) {
    renderer->_inCanvas = true;
    _parts->batches.emplace_back();
    _parts->batches.back().renderer = std::move(renderer);
    _parts->stale = true;
}

// False means that the element no longer fits its batch, room or painting order; the drawing is
// then as it was before, since nothing is written until all tests have passed. A mesh without a
// texture fits any batch of its material.
bool UiDrawing::Replace(int item, const Mesh2D& mesh, const Mat4& toCanvas, Colour32 tint, const Rect* clip) {
    if (item < 0 || item >= ElementCount()) return false;
    const UiElement& element = _parts->elements[static_cast<size_t>(item)];
    UiBatch& batch = _parts->batches[element.batch];
    if (batch.material != mesh.material || (mesh.texture && mesh.texture != batch.texture)) return false;
    uiPiece.Take(mesh, toCanvas, tint, clip);
    if (uiPiece.vertices.size() > element.vertexRoom || uiPiece.indices.size() > element.indexRoom) return false;
    // An element that is cut away entirely covers nothing, so it needs no test and keeps its
    // former span for its return.
    if (!uiPiece.indices.empty() &&
        !_parts->MoveTo(static_cast<size_t>(item), CoveredCells::Of(uiPiece.min, uiPiece.max)))
        return false;
    _parts->Write(element, uiPiece);
    batch.stale = true;
    return true;
}

// An element stays in its draw wherever it goes, unless it meets one there that would be drawn out of turn.
bool UiDrawing::Parts::MoveTo(size_t item, CoveredCells::Span span) {
    UiElement& element = elements[item];
    if (element.span.Holds(span)) return true;
    for (size_t i = 0; i < elements.size(); i++) {
        // Batching may already have swapped elements that did not meet. With items 0, 1 and 2 in
        // batches 0, 1 and 0, item 2 is drawn before item 1 and so must not move onto it.
        // Renderers need no test, since BatchFor never joins elements across one.
        bool isOutOfTurn = i < item ? elements[i].batch > element.batch : elements[i].batch < element.batch;
        if (isOutOfTurn && elements[i].span.Meets(span)) return false;
    }
    element.span = span;
    batches[element.batch].cells.Add(span);
    return true;
}

// Indices that are left over make triangles without area.
void UiDrawing::Parts::Write(const UiElement& element, const UiPiece& piece) {
    UiBatch& batch = batches[element.batch];
    std::copy(piece.vertices.begin(), piece.vertices.end(),
              batch.vertices.begin() + static_cast<ptrdiff_t>(element.vertex));
    // The whole room is written, so no index of a longer former content survives. With `vertex` 8,
    // room for 6 and piece indices 0 1 2, this gives 8 9 10 8 8 8.
    for (size_t i = 0; i < element.indexRoom; i++)
        batch.indices[element.index + i] =
            static_cast<uint32_t>(element.vertex) + (i < piece.indices.size() ? piece.indices[i] : 0);
}

int UiDrawing::ElementCount() const { return static_cast<int>(_parts->elements.size()); }
int UiDrawing::DrawCount() const { return static_cast<int>(_parts->batches.size()); }
// Counts the reserved room too, so it can exceed the number of triangles that are visible.
int UiDrawing::TriangleCount() const {
    size_t indices = 0;
    for (const UiBatch& batch : _parts->batches) indices += batch.indices.size();
    return static_cast<int>(indices / 3);
}

void UiDrawing::Parts::UploadAll() {
    if (!vertexArray) {
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &vertexBuffer);
        glGenBuffers(1, &indexBuffer);
        Gl::UseVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        // The vertex array remembers the index buffer, so it must be in use before this line. It
        // does not remember the GL_ARRAY_BUFFER binding, which is why later uploads bind only that
        // one again.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        auto attribute = [](GLuint place, GLint count, GLenum type, size_t offset) {
            glEnableVertexAttribArray(place);
            // Bytes are normalised, so the shader sees 255 as 1.
            glVertexAttribPointer(place, count, type, type != GL_FLOAT, sizeof(UiVertex),
                                  reinterpret_cast<const void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, offsetof(UiVertex, position));
        attribute(3, 2, GL_FLOAT, offsetof(UiVertex, uv));
        attribute(5, 4, GL_UNSIGNED_BYTE, offsetof(UiVertex, colour));
        attribute(4, 4, GL_UNSIGNED_BYTE, offsetof(UiVertex, effect));
    }
    // Shared by all drawings and kept between calls, so their memory is reused.
    static std::vector<UiVertex> vertices;
    static std::vector<uint32_t> indices;
    vertices.clear(), indices.clear();
    for (UiBatch& batch : batches) {
        batch.firstVertex = vertices.size();
        batch.firstIndex = indices.size();
        vertices.insert(vertices.end(), batch.vertices.begin(), batch.vertices.end());
        indices.insert(indices.end(), batch.indices.begin(), batch.indices.end());
        batch.stale = false;
    }
    Gl::UseVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(UiVertex)), vertices.data(),
                 GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 4), indices.data(), GL_DYNAMIC_DRAW);
    Gl::Uploads++;
}

void UiDrawing::Parts::Upload() {
    // The whole upload must come first: after a change of sizes the old offsets no longer hold. It
    // also clears the flags of the batches.
    if (std::exchange(stale, false)) return UploadAll();
    for (UiBatch& batch : batches) {
        if (!std::exchange(batch.stale, false)) continue;
        Gl::UseVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        // Replace stays within the reserved room, so the batch has the same size as at the last
        // whole upload and cannot run into its neighbour.
        glBufferSubData(GL_ARRAY_BUFFER, static_cast<GLintptr>(batch.firstVertex * sizeof(UiVertex)),
                        static_cast<GLsizeiptr>(batch.vertices.size() * sizeof(UiVertex)), batch.vertices.data());
        glBufferSubData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLintptr>(batch.firstIndex * 4),
                        static_cast<GLsizeiptr>(batch.indices.size() * 4), batch.indices.data());
        Gl::Uploads++;
    }
}

// Batches are drawn in their order, which is the painting order. `view` is a copy, so moving it by
// the drawing's place does not touch the caller's.
void UiPlanes::Draw(UiDrawing& drawing, View view) {
    static const ShaderName mainTexture("_MainTex");
    static Ref<Shader> ownShader;
    if (!ownShader) ownShader = Shader::Find("Interface/Default");
    UiDrawing::Parts& parts = *drawing._parts;
    parts.Upload();
    view.SetCamera(view.view * drawing.place, view.projection);
    Draw::UseView(view);
    static ShaderValues block; // kept, since a frame should allocate nothing
    for (const UiBatch& batch : parts.batches) {
        if (batch.renderer) {
            if (!batch.renderer->Enabled() || !batch.renderer->Owner().IsActiveInHierarchy()) continue;
            DrawList list;
            // Renderers place themselves in the world, so the drawing's place is taken out of the
            // view again. The list needs this view before AddTo, because some, such as
            // TrailRenderer, build their mesh from it. Afterwards the canvas view must be put back
            // for the next batch.
            View world = view;
            world.SetCamera(view.view * drawing.place.Inverse(), view.projection);
            list.view = &world;
            batch.renderer->AddTo(list);
            Draw::UseView(world);
            list.DrawAll();
            Draw::UseView(view);
            continue;
        }
        if (batch.indices.empty()) continue;
        block.Set(mainTexture, batch.texture);
        Shader* shader = batch.material ? batch.material->Shader().TryGet() : ownShader.TryGet();
        for (int pass = 0; shader && pass < shader->PassCount(); pass++) {
            Program* program = shader->ProgramOf(pass, false);
            if (!program) continue;
            PassState state = shader->State(pass);
            // Only a drawing in the world can be hidden by what stands before it. None writes
            // depth, so elements on the same plane cover each other by order alone, and without
            // culling mirrored elements stay visible.
            state.depthRead = drawing.plane == UiPlane::World;
            state.depthWrite = false;
            state.cull = CullKind::Off;
            Gl::Use(state);
            program->Use(batch.texture ? &block : nullptr, batch.material.TryGet(), shader->Defaults());
            Gl::UseVertexArray(parts.vertexArray);
            // Vertices are already in canvas units, so attributes 8 to 11 get the rows of an
            // identity matrix. Constant values serve here because this vertex array enables only
            // 0, 3, 4 and 5.
            for (GLuint i = 0; i < 4; i++) glVertexAttrib4f(8 + i, i == 0, i == 1, i == 2, i == 3);
            // The start is in bytes, four to an index, and the base vertex is added to each index
            // by the device.
            glDrawElementsBaseVertex(GL_TRIANGLES, static_cast<GLsizei>(batch.indices.size()), GL_UNSIGNED_INT,
                                     reinterpret_cast<const void*>(batch.firstIndex * 4),
                                     static_cast<GLint>(batch.firstVertex));
            Gl::Drew(static_cast<int>(batch.indices.size() / 3));
        }
    }
    // The block outlives the call and would otherwise go on naming the last batch's texture.
    block.Set(mainTexture, nullptr);
}

namespace {
// Gives the visible, filled drawings that pass the test, from back to front. The result lives in a
// static vector of this test type, so it holds until the next call with the same test.
template <class Test> std::vector<UiDrawing*>& SortedDrawings(Test test) {
    static std::vector<UiDrawing*> sorted;
    sorted.clear();
    auto isBefore = [](const UiDrawing* a, const UiDrawing* b) {
        return a->sortingLayer != b->sortingLayer ? a->sortingLayer < b->sortingLayer : a->order < b->order;
    };
    for (UiDrawing* drawing : AllDrawings())
        if (drawing->visible && drawing->DrawCount() && test(*drawing))
            sorted.insert(std::upper_bound(sorted.begin(), sorted.end(), drawing, isBefore), drawing);
    return sorted;
}
} // namespace

void UiPlanes::DrawFor(Camera& camera, const View& view) {
    auto isSeen = [&](const UiDrawing& drawing) {
        if (drawing.plane == UiPlane::Overlay || !camera.layers.Has(drawing.layer)) return false;
        // A drawing in the world shows in each camera that has its layer; one that is neither
        // there nor an overlay shows only in its own camera.
        return drawing.plane == UiPlane::World || drawing.camera.TryGet() == &camera;
    };
    for (UiDrawing* drawing : SortedDrawings(isSeen)) Draw(*drawing, view);
}

void UiPlanes::DrawOverlays() {
    for (UiDrawing* drawing : SortedDrawings([](const UiDrawing& d) { return d.plane == UiPlane::Overlay; }))
        DrawOverlay(*drawing);
}

void UiPlanes::DrawOverlay(UiDrawing& drawing) {
    Vec2 size = Screen::Size();
    View view{};
    view.SetPicture(size.x, size.y);
    view.SetAtmosphere();
    view.fogRange = {}; // no water lies before the interface
    // One unit is one pixel of the screen, with the origin at the lower left before the shift. The
    // wide depth range keeps elements that are tilted or moved in depth from being cut off.
    view.SetCamera(Mat4::Translate(Vec3(UiDrawing::Shift, 0)), Mat4::Orthographic(0, size.x, 0, size.y, -10000, 10000));
    Draw(drawing, view);
}

} // namespace engine
