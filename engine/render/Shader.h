// A program for the graphics device with the state it is drawn in. The file assets/shaders/NAME.glsl reads so:
//
//     #property _Color colour 1,1,1,1        also float, vector, matrix, texture (white, black, grey, clear, normal); a
//                                            texture _X comes with _X_ST, its scale and offset
//     #tag RenderType=Opaque
//     #order 3000                            2000 solid, 3000 see-through: usually follows from the blending
//     #pass                                  one or more; what stands before the first one holds for all
//     #state blend=alpha depth=read cull=off
//     #vertex
//     void main() { gl_Position = ToClip(WorldPosition()); }
//     #fragment
//     void main() { outColour = _Color; }
//
// Properties and keywords need no declaration in the code. `#include "Common/Water"` takes in another file. `DETAIL` is
// the present `Quality::ShaderDetail`. Common/View, Vertex and Fragment are always there and tell what they offer.
#pragma once

#include "engine/render/PassState.h"
#include "engine/render/ShaderValues.h"

#include <filesystem>
#include <memory>

namespace engine {

class Program;

class Shader : public Referable {
public:
    static Ref<Shader> Find(std::string_view name); // none for an unknown or damaged one
    static Ref<Shader> Named(std::string_view name) { return Find(name); }
    static std::vector<String> AllNames();
    // Readies shaders while something is loading: a first use takes 20 ms. Their materials' names do as well.
    static void WarmUp(const std::vector<String>& names);

    // Values for all shaders that don't find them nearer. Readable again, also without graphics.
    template <class T> static void SetGlobal(ShaderName name, const T& value) { Globals().Set(name, value); }
    template <class T> static T GetGlobal(ShaderName name) { return Globals().Get<T>(name); }
    static ShaderValues& Globals();
    static void SetKeyword(ShaderName name, bool on) { Globals().Set(name, on ? 1.f : 0.f); } // a uniform to branch on
    static bool IsKeywordOn(ShaderName name) { return Globals().Get<float>(name) != 0; }

    const String& Name() const { return _name; }
    int PassCount() const { return static_cast<int>(_passes.size()); }
    int DrawOrder() const { return _order; }
    String Tag(std::string_view name, int pass = 0) const; // null when it has none
    const ShaderValues& Defaults() const { return _defaults; }

    // For code in this folder.
    struct Pass {
        std::vector<std::pair<String, String>> tags;
        PassState state;
        std::string vertex, fragment;
        std::vector<std::pair<int, std::unique_ptr<Program>>> programs; // by variant
        Pass();
        Pass(Pass&&) noexcept;
        ~Pass();
    };
    const PassState& State(int pass) const { return _passes[static_cast<size_t>(pass)].state; }
    // Compiled when first asked for; none when that fails (one log line with file and line) or without graphics.
    Program* ProgramOf(int pass, bool skinned);
    // The pass of a replacement shader that stands in for one with that tag, or -1.
    int PassFor(std::string_view tag, std::string_view value) const;

    explicit Shader(String name) : _name(std::move(name)) {}
    void Read(const std::filesystem::path& file); // throws FormatError with file and line

private:
    friend class ShaderReader;
    String _name;
    ShaderValues _defaults;
    std::string _declarations; // of properties
    std::vector<std::string> _files;
    std::vector<Pass> _passes;
    int _order = -1;
};

} // namespace engine
