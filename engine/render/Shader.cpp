/*
 * Loads shaders by name, takes their files apart and compiles a pass when its program is first
 * asked for. Find keeps one shader a name and has ShaderReader fill in its passes, tags, defaults
 * and uniform declarations. ProgramOf joins these declarations, the common files and the code of a
 * pass, and keeps a program for each detail and skinning it was asked for. File numbers run
 * through it all: the reader writes them into `#line` marks, and ProgramOf turns them back into
 * file names when compiling fails.
 */
#include "engine/render/Shader.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/render/Gl.h"
#include "engine/render/Material.h"
#include "engine/render/Program.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <unordered_map>

namespace engine {

namespace {

// A static inside a function is made at first use, so code that runs before main may call this
// too.
std::unordered_map<String, Ref<Shader>>& NamedShaders() {
    static std::unordered_map<String, Ref<Shader>> shaders;
    return shaders;
}
std::filesystem::path ShaderFolder() { return App::AssetFolder() / "shaders"; }

// The second function empties both tables, and with them the references to textures and shaders
// that they hold.
const AppPart shadersPart(
    "shaders", [] {},
    [] {
        NamedShaders().clear();
        Shader::Globals().Clear();
    },
    -5);

// The words are views into the text, which must outlive them. Counting \r as a blank lets files
// with Windows line ends read the same: "float  0.5\r" gives "float" and "0.5".
std::vector<std::string_view> ShaderWords(std::string_view text) {
    std::vector<std::string_view> words;
    for (size_t at = text.find_first_not_of(" \t\r"); at != text.npos;) {
        size_t end = text.find_first_of(" \t\r", at);
        words.push_back(text.substr(at, end == text.npos ? end : end - at));
        at = end == text.npos ? end : text.find_first_not_of(" \t\r", end);
    }
    return words;
}

} // namespace

// Takes a shader file apart. Lines that begin with one of our words steer it; all others are code of the part they
// stand in.
class ShaderReader {
public:
    // All the work happens in this constructor. It fills the shader as it goes, so after an error
    // the shader is left half read.
    ShaderReader(Shader& shader, const std::filesystem::path& file) : _shader(shader) {
        ReadFile(file, true);
        if (_shader._passes.empty()) Fail("there is no #pass");
        for (Shader::Pass& pass : _shader._passes)
            if (pass.vertex.empty() || pass.fragment.empty()) Fail("a #pass lacks its #vertex or #fragment");
        // A negative order counts as none given. The first pass then decides for the whole shader,
        // whatever later passes blend.
        if (_shader._order < 0) _shader._order = _shader._passes[0].state.blend == BlendKind::Off ? 2000 : 3000;
    }

private:
    // When the main file cannot be opened `_files` is still empty, hence the check.
    [[noreturn]] void Fail(const std::string& what) const {
        throw FormatError(fmt::format("{}:{}: {}", _shader._files.empty() ? "" : _shader._files[_file], _line, what));
    }

    // Includes are read in place: Steer calls ReadInclude, which comes back here, and the lines go
    // wherever `_code` points at that moment. The position in the outer file is kept aside and
    // restored afterwards.
    void ReadFile(const std::filesystem::path& path, bool isMain) {
        std::ifstream stream(path);
        // Checked before `_file` and `_line` change, so a missing include is reported at the line
        // that asks for it.
        if (!stream) Fail(fmt::format("cannot read {}", path.string()));
        // A file that includes itself would go on for ever. The main file and 20 includes pass,
        // the next one fails; a file included twice counts twice.
        if (_shader._files.size() > 20) Fail("files include each other");
        size_t outerFile = _file;
        int outerLine = _line;
        _file = _shader._files.size();
        _line = 0;
        _shader._files.push_back(path.string());
        if (!isMain) MarkLine();
        for (std::string line; std::getline(stream, line);) {
            _line++;
            // The # must be the first character: an indented #pass goes to the compiler as code.
            if (!line.starts_with('#') || !Steer(line)) Code(line);
        }
        _file = outerFile;
        _line = outerLine;
        if (!isMain) MarkLine();
    }

    // False when it is a line for the compiler, such as #define.
    bool Steer(std::string_view line) {
        // Blanks after the # are skipped, so "# pass" works like "#pass".
        std::vector<std::string_view> words = ShaderWords(line.substr(1));
        if (words.empty()) Fail("a lone #");
        std::string_view what = words[0];
        words.erase(words.begin());
        if (what == "property")
            ReadProperty(words);
        else if (what == "tag")
            ReadTags(words);
        else if (what == "order")
            _shader._order = static_cast<int>(Number(words, 0));
        else if (what == "state")
            ReadState(words);
        else if (what == "include")
            ReadInclude(words);
        else if (what == "pass")
            StartPass();
        else if (what == "vertex" || what == "fragment")
            StartCode(what == "vertex");
        else
            return false;
        return true;
    }

    // Each pass starts from the state and tags given before the first #pass; what an earlier pass
    // set for itself is not handed on.
    void StartPass() {
        _shader._passes.emplace_back();
        _shader._passes.back().state = _state;
        _shader._passes.back().tags = _tags;
        // Adding a pass may move the others in memory, and a pointer into one would dangle. Code
        // before the next #vertex or #fragment goes to `_shared`, for the parts that start after
        // it.
        _code = nullptr;
    }
    void StartCode(bool vertex) {
        if (_shader._passes.empty()) Fail("#vertex and #fragment belong to a #pass");
        _code = vertex ? &_shader._passes.back().vertex : &_shader._passes.back().fragment;
        *_code += _shared;
        // The shared text just added carries marks of its own, so the count has to be brought back
        // to this place.
        MarkLine();
    }
    // The compiler names lines by file number.
    void MarkLine() {
        std::string mark = fmt::format("#line {} {}\n", _line + 1, _file);
        (_code ? *_code : _shared) += mark;
    }
    void Code(std::string_view line) {
        std::string& to = _code ? *_code : _shared; // code before the first pass serves all of them
        if (&to == &_shared && _shared.empty()) MarkLine();
        to += line;
        to += '\n';
    }

    float Number(const std::vector<std::string_view>& words, size_t index) const {
        float value = 0;
        if (index >= words.size()) Fail("a number is missing");
        // The whole word has to be a number: "0.5f" stops at the f and fails.
        auto [end, error] = std::from_chars(words[index].data(), words[index].data() + words[index].size(), value);
        if (error != std::errc() || end != words[index].data() + words[index].size())
            Fail(fmt::format("\"{}\" is no number", words[index]));
        return value;
    }
    // Numbers with commas between them and no blanks, as the caller passes a single word. Missing
    // ones keep the start values: "1,0.5" gives 1, 0.5, 0, 1, so a colour of three numbers is
    // opaque. A fifth is ignored.
    Vec4 Vector(std::string_view text) const {
        Vec4 value(0, 0, 0, 1);
        for (int i = 0; i < 4 && !text.empty(); i++) {
            size_t comma = text.find(',');
            value[i] = Number({text.substr(0, comma)}, 0);
            text = comma == text.npos ? std::string_view() : text.substr(comma + 1);
        }
        return value;
    }

    // A property leaves two things: a default, which Program::Use takes when no other table has
    // the name, and a declaration, which ProgramOf puts ahead of the code of both stages. The code
    // must therefore not declare it again.
    void ReadProperty(const std::vector<std::string_view>& words) {
        if (words.size() < 2) Fail("#property takes a name and a kind");
        ShaderName name(words[0]);
        std::string_view kind = words[1];
        std::string& declare = _shader._declarations;
        if (kind == "float") {
            _shader._defaults.Set(name, words.size() > 2 ? Number(words, 2) : 0.f);
            declare += fmt::format("uniform float {};\n", words[0]);
        } else if (kind == "colour" || kind == "vector") {
            _shader._defaults.Set(name, words.size() > 2 ? Vector(words[2]) : Vec4());
            declare += fmt::format("uniform vec4 {};\n", words[0]);
        } else if (kind == "matrix") {
            _shader._defaults.Set(name, Mat4());
            declare += fmt::format("uniform mat4 {};\n", words[0]);
        } else if (kind == "texture") {
            _shader._defaults.Set(name, OneColour(words.size() > 2 ? words[2] : "white"));
            // A texture `Main` brings a second uniform, `Main_ST`, that materials can set like any
            // other.
            _shader._defaults.Set(ShaderName(std::string_view(std::string(words[0]) + "_ST")), Vec4(1, 1, 0, 0));
            declare += fmt::format("uniform sampler2D {0};\nuniform vec4 {0}_ST;\n", words[0]);
        } else {
            Fail(fmt::format("\"{}\" is no kind of property", kind));
        }
    }
    Ref<Texture> OneColour(std::string_view name) const {
        if (name == "white") return Texture::White();
        if (name == "black") return Texture::Black();
        if (name == "grey") return New<Texture>(Pixels{1, 1, {128, 128, 128, 255}}, "grey");
        if (name == "clear") return Clear();
        // Normal maps store -1 to 1 as 0 to 255, so this one points straight out of the surface.
        if (name == "normal") return New<Texture>(Pixels{1, 1, {128, 128, 255, 255}}, "normal");
        Fail(fmt::format("\"{}\" is no built-in texture", name));
    }

    // It stands where a picture may come, and is read as one is: so a driver needs no second program when that comes.
    static Ref<Texture> Clear() {
        Ref<Texture> clear = New<Texture>(Pixels{2, 2, std::vector<uint8_t>(16)}, "clear");
        clear->SetFilter(TextureFilter::Trilinear);
        return clear;
    }

    std::pair<std::string_view, std::string_view> Pair(std::string_view word) const {
        size_t equals = word.find('=');
        if (equals == word.npos) Fail(fmt::format("\"{}\" is not of the form name=value", word));
        return {word.substr(0, equals), word.substr(equals + 1)};
    }
    // Before the first #pass these are the tags that passes start with, after it those of the
    // newest pass.
    void ReadTags(const std::vector<std::string_view>& words) {
        auto& tags = _shader._passes.empty() ? _tags : _shader._passes.back().tags;
        for (std::string_view word : words) {
            auto [name, value] = Pair(word);
            // A later value replaces an earlier one of the same name, including one the pass
            // started with.
            std::erase_if(tags, [&](auto& tag) { return tag.first == name; });
            tags.emplace_back(String(name), String(value));
        }
    }
    template <class E>
    E Choice(std::string_view value, std::initializer_list<std::pair<std::string_view, E>> choices) const {
        for (auto& [name, choice] : choices)
            if (name == value) return choice;
        Fail(fmt::format("\"{}\" is no value of #state", value));
    }
    void ReadState(const std::vector<std::string_view>& words) {
        PassState& state = _shader._passes.empty() ? _state : _shader._passes.back().state;
        for (std::string_view word : words) {
            auto [name, value] = Pair(word);
            if (name == "blend") {
                state.blend = Choice<BlendKind>(value, {{"off", BlendKind::Off},
                                                        {"alpha", BlendKind::Alpha},
                                                        {"add", BlendKind::Add},
                                                        {"multiply", BlendKind::Multiply},
                                                        {"premultiplied", BlendKind::Premultiplied},
                                                        {"screen", BlendKind::Screen}});
                // Words take effect from left to right: "blend=alpha depth=on" still writes depth,
                // "depth=on blend=alpha" does not.
                if (state.blend != BlendKind::Off) state.depthWrite = false;
            } else if (name == "cull") {
                state.cull = Choice<CullKind>(
                    value, {{"back", CullKind::Back}, {"front", CullKind::Front}, {"off", CullKind::Off}});
            } else if (name == "depth") {
                state.depthRead = Choice<bool>(value, {{"on", true}, {"read", true}, {"write", false}, {"off", false}});
                state.depthWrite = value == "on" || value == "write";
            } else if (name == "test") {
                state.test = Choice<DepthTest>(value, {{"less", DepthTest::Less},
                                                       {"always", DepthTest::Always},
                                                       {"equal", DepthTest::Equal},
                                                       {"greater", DepthTest::Greater}});
            } else if (name == "mask") {
                // Starts from nothing and adds the channels named: "rgb" gives 1 + 2 + 4 = 7.
                // Other letters are ignored, so "mask=0" writes no colour.
                state.mask = 0;
                for (char c : value)
                    if (size_t bit = std::string_view("rgba").find(c); bit != std::string_view::npos)
                        state.mask |= static_cast<uint8_t>(1 << bit);
            } else if (name == "offset") {
                state.offset = Number({value}, 0);
            } else {
                Fail(fmt::format("\"{}\" is no name of #state", name));
            }
        }
    }
    void ReadInclude(const std::vector<std::string_view>& words) {
        if (words.size() != 1 || words[0].size() < 3 || words[0].find("..") != std::string_view::npos)
            Fail("#include takes a name in quotes");
        // Cuts off the quotes. The name counts from the shader folder, not from the file that
        // includes it.
        ReadFile(ShaderFolder() / (std::string(words[0].substr(1, words[0].size() - 2)) + ".glsl"), false);
    }

    Shader& _shader;
    // Index into `_files`, and the file number in the marks.
    size_t _file = 0;
    int _line = 0;
    // The part that code goes to; null means `_shared`.
    std::string* _code = nullptr;
    std::string _shared;
    // What passes start with; lines after the first #pass no longer change it.
    PassState _state;
    std::vector<std::pair<String, String>> _tags;
};

// Defined here, where Program is a complete type, because a pass owns its programs.
Shader::Pass::Pass() = default;
Shader::Pass::Pass(Pass&&) noexcept = default;
Shader::Pass::~Pass() = default;

void Shader::Read(const std::filesystem::path& file) { ShaderReader(*this, file); }

ShaderValues& Shader::Globals() {
    static ShaderValues globals;
    return globals;
}

// None when the name is empty, unknown or its file has errors. Nothing is compiled yet, so
// mistakes in the code itself show up in ProgramOf.
Ref<Shader> Shader::Find(std::string_view name) {
    if (name.empty()) return {};
    // The empty entry goes in before loading. A shader that is missing or fails stays in the table
    // as none, so it is reported once and not at every call.
    auto [at, isNew] = NamedShaders().try_emplace(String(name));
    if (!isNew) return at->second;
    std::filesystem::path file = ShaderFolder() / (std::string(name) + ".glsl");
    if (name.find("..") != name.npos || !std::filesystem::exists(file)) {
        Log::Warning("No shader \"{}\"", name);
        return {};
    }
    try {
        Ref<Shader> shader = New<Shader>(String(name));
        shader->Read(file);
        NamedShaders()[String(name)] = shader;
        return shader;
    } catch (const Error& error) {
        Log::Error("{}", error.what());
        return {};
    }
}

std::vector<String> Shader::AllNames() {
    std::vector<String> names;
    for (auto& entry : std::filesystem::recursive_directory_iterator(ShaderFolder())) {
        // Gives names in the form that Find takes: the path below the folder without its ending.
        std::string name = std::filesystem::relative(entry.path(), ShaderFolder()).replace_extension().string();
        if (entry.path().extension() == ".glsl" && !name.starts_with("Common/")) names.push_back(name);
    }
    // Directories are listed in no set order.
    std::sort(names.begin(), names.end());
    return names;
}

// Compiles ahead of the first drawing, for the present `ShaderDetail` and without skinning; other
// variants still wait for their first use. A name is tried as a shader file first and then as a
// material.
void Shader::WarmUp(const std::vector<String>& names) {
    for (const String& name : names) {
        Ref<Shader> shader;
        if (std::filesystem::exists(ShaderFolder() / (name.Std() + ".glsl")))
            shader = Find(name);
        else if (Ref<Material> material = Material::Named(name))
            shader = material->Shader();
        for (int pass = 0; shader && pass < shader->PassCount(); pass++) shader->ProgramOf(pass, false);
    }
}

String Shader::Tag(std::string_view name, int pass) const {
    if (pass < 0 || pass >= PassCount()) return {};
    for (auto& [tag, value] : _passes[static_cast<size_t>(pass)].tags)
        if (tag == name) return value;
    return {};
}

// Tag gives an empty text for a tag that is not there, so asking for an empty value finds the
// first pass without it.
int Shader::PassFor(std::string_view tag, std::string_view value) const {
    for (int pass = 0; pass < PassCount(); pass++)
        if (Tag(tag, pass) == value) return pass;
    return -1;
}

// The index must be that of a pass; it is not checked, unlike in Tag. Null means that nothing is
// drawn or that compiling failed.
Program* Shader::ProgramOf(int index, bool skinned) {
    if (!Gl::Draws) return nullptr;
    Pass& pass = _passes[static_cast<size_t>(index)];
    // Doubling leaves the last bit for skinning: detail 400 gives 800 and 801, detail 300 gives
    // 600 and 601. Programs of another detail are kept, so going back to it compiles nothing.
    int variant = Quality::ShaderDetail * 2 + skinned;
    for (auto& [known, program] : pass.programs)
        if (known == variant) return program.get();

    auto common = [](const char* name) {
        std::ifstream stream(ShaderFolder() / "Common" / name);
        return std::string((std::istreambuf_iterator<char>(stream)), {});
    };
    // GLSL wants #version ahead of everything else, and the defines must come before the code that
    // asks for them.
    std::string head = fmt::format("#version 330 core\n#define DETAIL {}\n{}{}", Quality::ShaderDetail,
                                   skinned ? "#define SKINNED\n" : "", _declarations);
    std::unique_ptr<Program> program;
    try {
        // 98 and 99 stand for the two common files. The reader stops at 21 files, so its numbers
        // end at 20 and cannot be mistaken for these.
        program = std::make_unique<Program>(
            head + common("View.glsl") + "#line 1 98\n" + common("Vertex.glsl") + pass.vertex,
            head + common("View.glsl") + "#line 1 99\n" + common("Fragment.glsl") + pass.fragment);
    } catch (const Error& error) {
        std::string text = error.what();
        // Puts a name for the number at the start of the text: "2:17" becomes the path of file 2
        // and ":17". Later messages in the same text keep their numbers.
        for (size_t file = _files.size(); file-- > 0;)
            if (std::string mark = std::to_string(file) + ":"; text.starts_with(mark))
                text = _files[file] + ":" + text.substr(mark.size());
        Log::Error("{} (shader \"{}\", pass {})", text, _name, index);
    }
    // A failure is kept as null, so the same variant is neither compiled nor logged again at the
    // next draw.
    pass.programs.emplace_back(variant, std::move(program));
    return pass.programs.back().second.get();
}

} // namespace engine
