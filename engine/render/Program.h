// A compiled pass with the places of its values. Sets only what differs from what the program was last drawn with.
#pragma once

#include "engine/render/Gl.h"
#include "engine/render/ShaderValues.h"

namespace engine {

class Program {
public:
    // Throws Error with the compiler's messages, in which "2:17" is line 17 of source 2.
    Program(const std::string& vertex, const std::string& fragment);
    ~Program();
    Program(const Program&) = delete;

    // Makes it the active one, with values from the first table that has them.
    void Use(const ShaderValues* block, const ShaderValues* material, const ShaderValues& defaults);
    void UseBones(GLuint buffer);
    GLuint Name() const { return _program; }

private:
    struct Uniform {
        ShaderName name;
        GLint place;
        GLenum type;
        int unit;  // of textures
        int count; // of arrays
        Mat4 last;
    };
    void FindUniforms();
    void Set(Uniform& uniform, const ShaderValues::Entry* entry);

    GLuint _program = 0;
    int _boneUnit = -1;
    std::vector<Uniform> _uniforms;
};

} // namespace engine
