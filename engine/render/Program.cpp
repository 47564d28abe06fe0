/*
 * Compiles the two texts of a pass, links them and then feeds the program its values. The
 * constructor ends by listing the active uniforms and giving 2D textures and the bone buffer fixed
 * units of their own. Use finds a table entry for each listed uniform and hands it to Set, which
 * compares single vectors, numbers and matrices with those last sent and leaves out calls that
 * would change nothing. UseBones stands apart: its buffer is not in that list.
 */
#include "engine/render/Program.h"

#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <cstring>

namespace engine {

namespace {

// The shader it returns belongs to the caller; on failure it deletes the shader itself and throws
// what the compiler said.
GLuint CompileStage(GLenum stage, const std::string& text) {
    GLuint shader = glCreateShader(stage);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char messages[4096] = "";
    glGetShaderInfoLog(shader, sizeof messages, nullptr, messages);
    glDeleteShader(shader);
    throw Error(messages);
}

} // namespace

Program::Program(const std::string& vertex, const std::string& fragment) {
    GLuint first = CompileStage(GL_VERTEX_SHADER, vertex), second = 0;
    // No destructor runs for an object whose constructor throws, so the first stage has to be
    // deleted by hand.
    try {
        second = CompileStage(GL_FRAGMENT_SHADER, fragment);
    } catch (...) {
        glDeleteShader(first);
        throw;
    }
    _program = glCreateProgram();
    glAttachShader(_program, first);
    glAttachShader(_program, second);
    glLinkProgram(_program);
    // Attached shaders are merely marked here and go when the program does.
    glDeleteShader(first);
    glDeleteShader(second);
    GLint fine = 0;
    glGetProgramiv(_program, GL_LINK_STATUS, &fine);
    if (!fine) {
        char messages[4096] = "";
        glGetProgramInfoLog(_program, sizeof messages, nullptr, messages);
        glDeleteProgram(_program);
        throw Error(messages);
    }
    FindUniforms();
}

Program::~Program() {
    if (Gl::Ready) glDeleteProgram(_program);
}

void Program::FindUniforms() {
    // glUniform1i below writes to the active program, so this one must be active first.
    Gl::UseProgram(_program);
    if (GLuint block = glGetUniformBlockIndex(_program, "View"); block != GL_INVALID_INDEX)
        glUniformBlockBinding(_program, block, 0);
    GLint count = 0;
    glGetProgramiv(_program, GL_ACTIVE_UNIFORMS, &count);
    int unit = 0;
    for (GLint i = 0; i < count; i++) {
        char name[128];
        GLint size;
        GLenum type;
        glGetActiveUniform(_program, static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
        GLint place = glGetUniformLocation(_program, name);
        if (place < 0) continue; // of a block
        if (type == GL_SAMPLER_BUFFER) {
            // Takes a unit from the same count as the pictures, but stays out of `_uniforms`, so
            // Use leaves it alone.
            glUniform1i(place, _boneUnit = unit++);
            continue;
        }
        std::string_view plainName = name;
        // An array is reported as `name[0]`, while the tables hold it as `name`.
        Uniform uniform{ShaderName(plainName.substr(0, plainName.find('['))), place, type, -1, size, {}};
        std::memset(static_cast<void*>(&uniform.last), 0, sizeof uniform.last); // as the device has them at first
        if (type == GL_SAMPLER_2D) glUniform1i(place, uniform.unit = unit++);
        _uniforms.push_back(uniform);
    }
    // OpenGL 3.3 promises a fragment shader no more than 16 units. The bone buffer counts too: 16
    // pictures and bones throw.
    if (unit > 16) throw Error("uses more than 16 textures");
}

void Program::Use(const ShaderValues* block, const ShaderValues* material, const ShaderValues& defaults) {
    Gl::UseProgram(_program);
    const ShaderValues& globals = Shader::Globals();
    for (Uniform& uniform : _uniforms) {
        const ShaderValues::Entry* entry = block && !block->IsEmpty() ? block->Find(uniform.name) : nullptr;
        if (!entry && material) entry = material->Find(uniform.name);
        if (!entry) entry = globals.Find(uniform.name);
        // A texture that was set to none counts as not set.
        if (const Ref<Texture>* texture = entry ? std::get_if<Ref<Texture>>(&entry->value) : nullptr;
            texture && !*texture)
            entry = nullptr;
        // The search ended at the first entry found, so a material's texture of none leads here
        // and not to the globals.
        if (!entry) entry = defaults.Find(uniform.name);
        Set(uniform, entry);
    }
}

void Program::Set(Uniform& uniform, const ShaderValues::Entry* entry) {
    if (uniform.unit >= 0) {
        const Ref<Texture>* texture = entry ? std::get_if<Ref<Texture>>(&entry->value) : nullptr;
        Gl::UseTexture(uniform.unit, GL_TEXTURE_2D, (texture && *texture ? **texture : *Texture::White()).DeviceName());
        return;
    }
    if (uniform.count > 1) {
        const std::vector<Vec4>* list = entry ? std::get_if<std::vector<Vec4>>(&entry->value) : nullptr;
        // Sent at every use, without comparing. 40 vectors for an array of 32 send 32; 10 send 10
        // and leave the others as they were.
        if (list && uniform.type == GL_FLOAT_VEC4 && !list->empty())
            glUniform4fv(uniform.place, std::min(uniform.count, static_cast<int>(list->size())), &list->front().x);
        return;
    }
    if (uniform.type == GL_FLOAT_MAT4) {
        const Mat4* matrix = entry ? std::get_if<Mat4>(&entry->value) : nullptr;
        Mat4 value = matrix ? *matrix : Mat4();
        if (value == uniform.last) return;
        uniform.last = value;
        glUniformMatrix4fv(uniform.place, 1, GL_FALSE, value.Data());
        return;
    }
    const Vec4* vector = entry ? std::get_if<Vec4>(&entry->value) : nullptr;
    Vec4 value = vector ? *vector : Vec4();
    // Vectors use the first four numbers of `last`. They start as 0, so a first value of 0 needs
    // no call.
    if (value == uniform.last[0]) return;
    uniform.last[0] = value;
    switch (uniform.type) {
    case GL_FLOAT: glUniform1f(uniform.place, value.x); break;
    case GL_FLOAT_VEC2: glUniform2f(uniform.place, value.x, value.y); break;
    case GL_FLOAT_VEC3: glUniform3f(uniform.place, value.x, value.y, value.z); break;
    case GL_FLOAT_VEC4: glUniform4f(uniform.place, value.x, value.y, value.z, value.w); break;
    default: glUniform1i(uniform.place, static_cast<GLint>(value.x)); break; // int, bool
    }
}

void Program::UseBones(GLuint buffer) {
    if (_boneUnit >= 0) Gl::UseTexture(_boneUnit, GL_TEXTURE_BUFFER, buffer);
}

} // namespace engine
