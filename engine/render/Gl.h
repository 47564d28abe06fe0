// What this folder knows of the graphics device: the state that was last set, so that nothing is set twice, and the
// figures of the frame. Nobody else includes this.
#pragma once

#include "engine/render/PassState.h"

#include <epoxy/gl.h>

namespace engine {

class Gl {
public:
    static inline bool Ready = false; // a device is there
    static inline bool Draws = false; // and the application draws with it

    static void Use(const PassState& state);
    static void UseProgram(GLuint program);
    static void UseTexture(int unit, GLenum kind, GLuint name);
    static void EditTexture(GLenum kind, GLuint name); // on a unit that no shader reads, so also between two bindings
    static void UseVertexArray(GLuint name);
    static void UseFramebuffer(GLuint name, int width, int height);
    static void InvertCulling(bool on);
    static void Forget(); // after others used the device
    static void ForgetTexture(GLuint name);

    static void Drew(int triangles) {
        DrawCount++;
        TriangleCount += triangles;
    }
    static inline int DrawCount = 0, TriangleCount = 0, Uploads = 0; // since the frame began
};

} // namespace engine
