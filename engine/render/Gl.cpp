#include "engine/render/Gl.h"

#include <array>

namespace engine {

namespace {

struct GlNow {
    PassState state;
    bool stateKnown = false, invertCulling = false;
    GLuint program = ~0u, vertexArray = ~0u, framebuffer = ~0u;
    int width = 0, height = 0;
    std::array<GLuint, 16> textures;
    int activeUnit = -1;
    GlNow() { textures.fill(~0u); }
} glNow;

void Switch(GLenum what, bool on) {
    if (on)
        glEnable(what);
    else
        glDisable(what);
}

void SetBlend(BlendKind kind) {
    Switch(GL_BLEND, kind != BlendKind::Off);
    switch (kind) {
    case BlendKind::Off: break;
    case BlendKind::Alpha:
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case BlendKind::Add: glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE); break;
    case BlendKind::Multiply: glBlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE); break;
    case BlendKind::Premultiplied: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); break;
    case BlendKind::Screen: glBlendFuncSeparate(GL_ONE_MINUS_DST_COLOR, GL_ONE, GL_ZERO, GL_ONE); break;
    }
}

void SetCull(CullKind kind) {
    Switch(GL_CULL_FACE, kind != CullKind::Off);
    bool back = (kind == CullKind::Back) != glNow.invertCulling;
    glCullFace(back ? GL_BACK : GL_FRONT);
}

void SetDepth(const PassState& state) {
    Switch(GL_DEPTH_TEST, state.depthRead || state.depthWrite);
    glDepthMask(state.depthWrite);
    static constexpr GLenum tests[] = {GL_LEQUAL, GL_ALWAYS, GL_EQUAL, GL_GEQUAL};
    glDepthFunc(state.depthRead ? tests[static_cast<int>(state.test)] : GL_ALWAYS);
}

} // namespace

void Gl::Use(const PassState& state) {
    if (glNow.stateKnown && glNow.state == state) return;
    PassState& old = glNow.state;
    bool all = !glNow.stateKnown;
    if (all || old.blend != state.blend) SetBlend(state.blend);
    if (all || old.cull != state.cull) SetCull(state.cull);
    if (all || old.depthRead != state.depthRead || old.depthWrite != state.depthWrite || old.test != state.test)
        SetDepth(state);
    if (all || old.mask != state.mask)
        glColorMask(state.mask & 1, state.mask >> 1 & 1, state.mask >> 2 & 1, state.mask >> 3 & 1);
    if (all || old.offset != state.offset) {
        Switch(GL_POLYGON_OFFSET_FILL, state.offset != 0);
        glPolygonOffset(state.offset, state.offset * 2);
    }
    old = state;
    glNow.stateKnown = true;
}

void Gl::UseProgram(GLuint program) {
    if (glNow.program == program) return;
    glNow.program = program;
    glUseProgram(program);
}

void Gl::UseTexture(int unit, GLenum kind, GLuint name) {
    GLuint& there = glNow.textures[static_cast<size_t>(unit)];
    if (there == name && name) return;
    there = name;
    if (glNow.activeUnit != unit) {
        glNow.activeUnit = unit;
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    }
    glBindTexture(kind, name);
}

void Gl::EditTexture(GLenum kind, GLuint name) {
    glNow.textures.back() = ~0u; // the unit must become the active one, whatever it holds
    UseTexture(static_cast<int>(glNow.textures.size()) - 1, kind, name);
}

void Gl::UseVertexArray(GLuint name) {
    if (glNow.vertexArray == name) return;
    glNow.vertexArray = name;
    glBindVertexArray(name);
}

void Gl::UseFramebuffer(GLuint name, int width, int height) {
    if (glNow.framebuffer != name) {
        glNow.framebuffer = name;
        glBindFramebuffer(GL_FRAMEBUFFER, name);
    }
    if (glNow.width != width || glNow.height != height) {
        glNow.width = width;
        glNow.height = height;
        glViewport(0, 0, width, height);
    }
}

void Gl::InvertCulling(bool on) {
    if (glNow.invertCulling == on) return;
    glNow.invertCulling = on;
    if (glNow.stateKnown && Ready) SetCull(glNow.state.cull);
}

void Gl::Forget() {
    bool inverted = glNow.invertCulling;
    glNow = GlNow();
    glNow.invertCulling = inverted;
    if (!Ready) return;
    glFrontFace(GL_CW);              // our triangles run clockwise when seen from the front
    glVertexAttrib4f(5, 1, 1, 1, 1); // meshes without colours are white
    glVertexAttrib4f(1, 0, 1, 0, 0);
}

void Gl::ForgetTexture(GLuint name) {
    for (GLuint& texture : glNow.textures)
        if (texture == name) texture = ~0u;
}

} // namespace engine
