/*
 * Puts a mesh into the draw list, bent by bones if it has them. The matrices of the bones go into
 * a buffer that shaders read as a texture; buffer and texture are made at the first upload and
 * belong to this renderer.
 */
#include "engine/render/SkinnedRenderer.h"

#include "engine/render/Gl.h"

namespace engine {

SkinnedRenderer::~SkinnedRenderer() {
    if (!_buffer || !Gl::Ready) return;
    // Told before the deletion, since the driver may give the same number to another texture
    // later.
    Gl::ForgetTexture(_texture);
    glDeleteTextures(1, &_texture);
    glDeleteBuffers(1, &_buffer);
}

// The vertices may go wherever a bone takes them.
Bounds SkinnedRenderer::WorldBounds() const {
    if (!SharedMesh) return {Place().Position(), {}};
    if (Bones.empty()) return SharedMesh->bounds.Under(Place().Matrix());
    std::optional<Bounds> all;
    // The box of the whole mesh is carried along by each bone, and the result encloses them all.
    // Only bones with a bind pose count; if all are empty, a point at the renderer's position
    // remains.
    for (size_t i = 0; i < Bones.size() && i < SharedMesh->bindPoses.size(); i++) {
        if (!Bones[i]) continue;
        Bounds bone = SharedMesh->bounds.Under(Bones[i]->Matrix() * SharedMesh->bindPoses[i]);
        all = all ? all->With(bone) : bone;
    }
    return all.value_or(Bounds{Place().Position(), {}});
}

unsigned SkinnedRenderer::UploadBones() {
    if (!Gl::Draws) return 0;
    static std::vector<Mat4> matrices;
    matrices.resize(SharedMesh->bindPoses.size());
    // There is one matrix for each bind pose, so the mesh's bone numbers stay valid when `Bones`
    // is shorter or has gaps.
    for (size_t i = 0; i < matrices.size(); i++)
        matrices[i] = i < Bones.size() && Bones[i] ? Bones[i]->Matrix() * SharedMesh->bindPoses[i] : Mat4();
    if (!_buffer) {
        glGenBuffers(1, &_buffer);
        glGenTextures(1, &_texture);
    }
    glBindBuffer(GL_TEXTURE_BUFFER, _buffer);
    glBufferData(GL_TEXTURE_BUFFER, static_cast<GLsizeiptr>(matrices.size() * sizeof(Mat4)), matrices.data(),
                 GL_STREAM_DRAW);
    Gl::EditTexture(GL_TEXTURE_BUFFER, _texture);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, _buffer);
    Gl::ForgetTexture(_texture);
    return _texture;
}

void SkinnedRenderer::AddTo(DrawList& list) {
    if (!SharedMesh) return;
    if (Bones.empty() || SharedMesh->bindPoses.empty() || SharedMesh->bones.empty()) {
        const Mat4& matrix = Place().Matrix();
        list.Add(list.Fitting(*SharedMesh, matrix), SharedMaterial, matrix, Block(), 0, OrderShift);
    } else {
        // The bone matrices lead straight into the world, so the renderer's own matrix is left out
        // here; it would move the mesh twice.
        list.Add(*SharedMesh, SharedMaterial, Mat4(), Block(), UploadBones(), OrderShift);
    }
}

COMPONENT(SkinnedRenderer, BASE(Renderer), FIELD(SharedMesh, "mesh"), FIELD(Bones, "bones"),
          FIELD(UpdatesUnseen, "updatesUnseen"))

} // namespace engine
