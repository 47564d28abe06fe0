#include "engine/render/Draw.h"

#include "engine/core/Layers.h"
#include "engine/render/DrawQueue.h"
#include "engine/render/Gl.h"
#include "engine/render/Program.h"
#include "engine/render/Screen.h"
#include "engine/render/Shader.h"
#include "engine/render/View.h"

namespace engine {

namespace {

TargetRef drawTarget;
View drawView;
GLuint viewBuffer = 0;
bool viewIsStale = true;

// One triangle that covers the whole picture.
const Ref<engine::Mesh>& CoveringTriangle() {
    static Ref<engine::Mesh> mesh;
    if (!mesh) {
        mesh = New<engine::Mesh>();
        mesh->vertices = {{-1, -1, 0}, {-1, 3, 0}, {3, -1, 0}};
        mesh->uv = {{0, 0}, {0, 2}, {2, 0}};
        mesh->triangles = {0, 1, 2};
        mesh->Changed();
    }
    return mesh;
}

void SetInstance(const Mat4& matrix) {
    for (int i = 0; i < 4; i++) glVertexAttrib4fv(static_cast<GLuint>(8 + i), &matrix[i].x);
}

} // namespace

std::vector<DrawQueue::Entry> DrawQueue::Entries;
std::vector<Draw::Figures> DrawQueue::Figures;

void Draw::Mesh(const Ref<engine::Mesh>& mesh, const Ref<Material>& material, const Mat4& matrix, int layer,
                const Ref<ShaderValues>& block) {
    if (mesh && material) DrawQueue::Entries.push_back({mesh, material, block, {matrix}, layer});
}
void Draw::Mesh(const Ref<engine::Mesh>& mesh, const Ref<Material>& material, std::span<const Mat4> matrices,
                int layer) {
    if (mesh && material && !matrices.empty())
        DrawQueue::Entries.push_back({mesh, material, {}, {matrices.begin(), matrices.end()}, layer});
}
const std::vector<Draw::Figures>& Draw::LastFrame() { return DrawQueue::Figures; }

const TargetRef& Draw::Target() { return drawTarget; }

void Draw::SetTarget(const TargetRef& target) {
    drawTarget = target;
    if (!Gl::Draws) return;
    TargetRef to = target ? target : Screen::World();
    drawTarget = target;
    Gl::UseFramebuffer(to->Framebuffer(), to->Width(), to->Height());
}

void Draw::Clear(Colour colour, bool colours, bool depth) {
    if (!Gl::Draws) return;
    Gl::Use({}); // clearing follows the masks
    glClearColor(colour.r, colour.g, colour.b, colour.a);
    glClear((colours ? GL_COLOR_BUFFER_BIT : 0u) | (depth ? GL_DEPTH_BUFFER_BIT : 0u));
}

void Draw::Discard(const TargetRef&) {} // needs OpenGL 4.3; targets are cleared or covered before they are read

void Draw::Copy(const Ref<Texture>& source, const TargetRef& to, const Ref<Material>& material, int pass) {
    SetTarget(to);
    if (!Gl::Draws || !source) return;
    static const ShaderName mainTexture("_MainTex"), mainTexel("_MainTexel");
    static Ref<Material> plain;
    if (!material && (!plain || !plain->Shader())) plain = New<Material>(Shader::Find("Hidden/Copy"));
    const Ref<Material>& with = material ? material : plain;
    if (!with->Shader()) return;
    static ShaderValues block; // kept, since a frame should allocate nothing
    block.Set(mainTexture, source);
    block.Set(mainTexel, Vec4(1 / source->Size().x, 1 / source->Size().y, source->Size().x, source->Size().y));
    if (viewIsStale) UseView(drawView);
    for (int i = pass < 0 ? 0 : pass; i < (pass < 0 ? with->PassCount() : pass + 1); i++) {
        Program* program = i < with->PassCount() ? with->Shader()->ProgramOf(i, false) : nullptr;
        if (!program) continue;
        PassState state = with->Shader()->State(i);
        state.depthRead = state.depthWrite = false;
        state.cull = CullKind::Off;
        Gl::Use(state);
        program->Use(&block, with.Get(), with->Shader()->Defaults());
        MeshNow(*CoveringTriangle(), Mat4());
    }
    block.Set(mainTexture, nullptr);
}

bool Draw::UsePass(Material& material, int pass) {
    if (pass < 0 || pass >= material.PassCount()) return false;
    Program* program = material.Shader()->ProgramOf(pass, false);
    if (!program) return !Gl::Draws;
    if (viewIsStale) UseView(drawView);
    Gl::Use(material.Shader()->State(pass));
    program->Use(nullptr, &material, material.Shader()->Defaults());
    return true;
}

void Draw::MeshNow(const engine::Mesh& mesh, const Mat4& matrix) {
    if (!Gl::Draws || mesh.triangles.empty()) return;
    if (viewIsStale) UseView(drawView);
    mesh.Use();
    SetInstance(matrix);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(mesh.triangles.size()),
                   mesh.HasShortIndices() ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, nullptr);
    Gl::Drew(mesh.TriangleCount());
}

void Draw::InvertCulling(bool on) { Gl::InvertCulling(on); }

void Draw::SetProjection(const Mat4& projection) {
    drawView.SetCamera(drawView.view, projection);
    viewIsStale = true;
}
void Draw::SetView(const Mat4& worldToCamera) {
    drawView.SetCamera(worldToCamera, drawView.projection);
    viewIsStale = true;
}

void Draw::KeepView(const View& view) {
    drawView = view;
    viewIsStale = true;
}
const View& Draw::PresentView() { return drawView; }

void Draw::UseView(const View& view) {
    if (&view != &drawView) drawView = view;
    viewIsStale = false;
    if (!Gl::Draws) return;
    if (!viewBuffer) glGenBuffers(1, &viewBuffer);
    glBindBuffer(GL_UNIFORM_BUFFER, viewBuffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(View), &drawView, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, viewBuffer);
}

} // namespace engine
