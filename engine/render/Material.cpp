/*
 * Reads materials from XML files by name and answers for values that the material or its shader
 * holds. A name is looked up in a shared table first; on a miss the file is parsed, and the
 * shader's declared defaults decide which properties it may set and of what kind. Errors in a file
 * carry its path and line up to `Named`, which logs them and gives none. A texture's scale and
 * offset share one vector property.
 */
#include "engine/render/Material.h"

#include "base/Log.h"
#include "engine/render/Draw.h"
#include "engine/render/NamedAssets.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

#include <charconv>
#include <fstream>
#include <pugixml.hpp>

namespace engine {

namespace {

const AppPart materialsPart("materials", &NamedAssets<Material>::Start, &NamedAssets<Material>::Stop, -4);

// "_MainTex" becomes "_MainTex_ST", whose x and y are the scale and z and w the offset.
ShaderName PlaceOf(ShaderName texture) { return ShaderName(texture.Text() + "_ST"); }

[[noreturn]] void MaterialError(const std::filesystem::path& file, const pugi::xml_node& node,
                                const std::string& what) {
    std::ifstream stream(file, std::ios::binary);
    std::string text(static_cast<size_t>(std::max<ptrdiff_t>(0, node.offset_debug())), 0);
    stream.read(text.data(), static_cast<std::streamsize>(text.size()));
    throw FormatError(fmt::format("{}:{}: {}", file.string(), 1 + std::count(text.begin(), text.end(), '\n'), what));
}

// "2", "1,0.5,0" or "#3FA3A0".
std::optional<Vec4> ReadVector(std::string_view text) {
    // Numbers left out keep these values: "2" reads as (2, 0, 0, 1).
    Vec4 value(0, 0, 0, 1);
    if (text.starts_with('#') && (text.size() == 7 || text.size() == 9)) {
        uint32_t bits = 0;
        auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
        if (error != std::errc() || end != text.data() + text.size()) return {};
        // Six digits get a full alpha: 3FA3A0 becomes 3FA3A0FF, and its first byte, 63, gives a
        // red of about 0.247.
        if (text.size() == 7) bits = bits << 8 | 255;
        for (int i = 0; i < 4; i++) value[i] = static_cast<float>(bits >> (24 - 8 * i) & 255) / 255.f;
        return value;
    }
    const char* at = text.data();
    const char* textEnd = at + text.size();
    for (int i = 0; i < 4; i++) {
        auto [end, error] = std::from_chars(at, textEnd, value[i]);
        // `from_chars` skips no spaces, so "1, 0.5" is refused, as is a comma at the end.
        if (error != std::errc()) return {};
        if (end == textEnd) return value;
        if (*end != ',') return {};
        at = end + 1;
    }
    // Reached when a comma follows the fourth number: five numbers are no value.
    return {};
}

Ref<Material> ReadMaterial(const std::filesystem::path& file) {
    pugi::xml_document document;
    if (auto result = document.load_file(file.c_str()); !result) MaterialError(file, document, result.description());
    pugi::xml_node root = document.child("material");
    if (!root) MaterialError(file, document.first_child(), "the root must be a <material>");
    Ref<Shader> shader = Shader::Find(root.attribute("shader").value());
    if (!shader) MaterialError(file, root, fmt::format("there is no shader \"{}\"", root.attribute("shader").value()));

    Ref<Material> material = New<Material>(shader);
    for (pugi::xml_attribute attribute : root.attributes()) {
        std::string_view name = attribute.name(), text = attribute.value();
        if (name == "shader") continue;
        // "shader" and "order" are taken before the properties, so a property of either name
        // cannot be set from a file.
        if (name == "order") {
            material->drawOrder = attribute.as_int(-1);
            continue;
        }
        const ShaderValues::Entry* declared = shader->Defaults().Find(name);
        if (!declared) MaterialError(file, root, fmt::format("the shader has no property \"{}\"", name));
        // The kind of the shader's default decides: a texture is found by its name, anything else
        // is read as a vector, even a single number.
        if (std::holds_alternative<Ref<Texture>>(declared->value)) {
            Ref<Texture> texture = Texture::Named(text);
            if (!texture) MaterialError(file, root, fmt::format("there is no texture \"{}\"", text));
            material->Set(name, texture);
        } else if (auto value = ReadVector(text)) {
            material->Set(name, *value);
        } else {
            MaterialError(file, root, fmt::format("\"{}\" is no value for {}", text, name));
        }
    }
    return material;
}

} // namespace

Ref<Material> Material::Named(std::string_view name) {
    if (name.empty()) return {};
    // The empty entry goes in before the file is read and stays there on failure. A bad name is
    // therefore logged once, and later calls get none without touching the disk.
    auto [at, isNew] = NamedAssets<Material>::All().try_emplace(String(name));
    if (!isNew) return at->second;
    std::filesystem::path file = App::AssetFolder() / "art/materials" / (std::string(name) + ".xml");
    if (name.find("..") != name.npos || !std::filesystem::exists(file)) {
        Log::Warning("No material \"{}\"", name);
        return {};
    }
    try {
        Ref<Material> material = ReadMaterial(file);
        material->_name = String(name);
        // Looked up anew, so that nothing depends on `at` still being valid after the file was
        // read.
        return NamedAssets<Material>::All()[String(name)] = material;
    } catch (const Error& error) {
        Log::Error("{}", error.what());
        return {};
    }
}

Material::Material(Ref<engine::Shader> shader) : _shader(std::move(shader)) {}

// The copy has its own values but refers to the same shader.
Ref<Material> Material::Copy() const { return New<Material>(*this); }

void Material::SetShader(Ref<engine::Shader> shader) { _shader = std::move(shader); }

const ShaderValues* Material::Defaults() const { return _shader ? &_shader->Defaults() : nullptr; }

bool Material::Has(ShaderName property) const {
    return Find(property) || (_shader && _shader->Defaults().Has(property));
}

Vec2 Material::TextureOffset(ShaderName texture) const {
    Vec4 place = Get<Vec4>(PlaceOf(texture));
    return {place.z, place.w};
}
Vec2 Material::TextureScale(ShaderName texture) const {
    // With no value in the material or the shader, the scale is 1, which shows the texture once.
    Vec4 place = Has(PlaceOf(texture)) ? Get<Vec4>(PlaceOf(texture)) : Vec4(1, 1, 0, 0);
    return {place.x, place.y};
}
void Material::SetTextureOffset(Vec2 offset, ShaderName texture) {
    // Both halves lie in one vector, so the other half is read first and written back. Afterwards
    // the material holds both itself, even where one came from the shader.
    Vec2 scale = TextureScale(texture);
    Set(PlaceOf(texture), Vec4(scale.x, scale.y, offset.x, offset.y));
}
void Material::SetTextureScale(Vec2 scale, ShaderName texture) {
    Vec2 offset = TextureOffset(texture);
    Set(PlaceOf(texture), Vec4(scale.x, scale.y, offset.x, offset.y));
}

int Material::PassCount() const { return _shader ? _shader->PassCount() : 0; }
bool Material::SetPass(int pass) { return Draw::UsePass(*this, pass); }

} // namespace engine
