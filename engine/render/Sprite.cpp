#include "engine/render/Sprite.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace engine {

namespace {

// The atlases as the build wrote them. Pages are read when a sprite on them is first asked for.
class SpriteAtlases {
public:
    SpriteAtlases() {
        std::filesystem::path file = App::AssetFolder() / "art/atlases/atlases.json";
        std::ifstream stream(file);
        if (!stream) {
            Log::Warning("There are no sprites: {} is missing", file.string());
            return;
        }
        try {
            _list = nlohmann::json::parse(stream);
            for (auto& atlas : _list.at("atlases"))
                _pages.push_back({file.parent_path() / atlas.at("file").get<std::string>(), {}});
        } catch (const std::exception& error) {
            Log::Error("{}: {}", file.string(), error.what());
            _list = nullptr;
        }
    }

    Ref<Sprite> Find(std::string_view name) {
        auto [at, isNew] = _sprites.try_emplace(String(name));
        if (!isNew) return at->second;
        try {
            if (_list.is_object() && _list.at("sprites").contains(name))
                return _sprites[String(name)] = Make(name, _list["sprites"][std::string(name)]);
            Log::Warning("No sprite \"{}\"", name);
        } catch (const std::exception& error) {
            Log::Error("Sprite \"{}\": {}", name, error.what());
        }
        return {};
    }
    std::vector<String> InlineNames() const {
        std::vector<String> names;
        if (_list.is_object() && _list.contains("inline"))
            for (auto& name : _list["inline"])
                names.push_back(name.is_string() ? name.get<std::string>() : std::string());
        return names;
    }

private:
    struct Page {
        std::filesystem::path file;
        Ref<Texture> texture;
    };

    Ref<Sprite> Make(std::string_view name, const nlohmann::json& entry) {
        Page& page = _pages.at(entry.value("atlas", size_t(0)));
        if (!page.texture) {
            page.texture = New<Texture>(Pixels::Read(page.file.string()), String(page.file.stem().string()));
            page.texture->SetWrap(TextureWrap::Clamp);
            page.texture->SetFilter(TextureFilter::Trilinear); // icons are shown at a third of their size too
        }
        float x = entry.at("x"), y = entry.at("y"), w = entry.at("w"), h = entry.at("h");
        Rect pixels{x, page.texture->Size().y - y - h, w, h}; // the file counts from the upper edge
        SpriteBorder border;
        if (auto b = entry.find("border"); b != entry.end() && b->size() == 4)
            border = {b->at(0), b->at(1), b->at(2), b->at(3)};
        return New<Sprite>(page.texture, pixels, border, String(name));
    }

    nlohmann::json _list;
    std::vector<Page> _pages;
    std::unordered_map<String, Ref<Sprite>> _sprites;
};

std::unique_ptr<SpriteAtlases> spriteAtlases;
std::vector<String> inlineSprites;

SpriteAtlases& Atlases() {
    if (!spriteAtlases) {
        spriteAtlases = std::make_unique<SpriteAtlases>();
        inlineSprites = spriteAtlases->InlineNames();
    }
    return *spriteAtlases;
}

const AppPart spritesPart(
    "sprites", [] {}, [] { spriteAtlases.reset(); }, -4);

} // namespace

Sprite::Sprite(Ref<Texture> page, Rect pixels, SpriteBorder border, String name)
    : _name(std::move(name)), _page(std::move(page)), _size(pixels.Size()), _border(border) {
    Vec2 whole = _page->Size();
    _uv = {pixels.x / whole.x, pixels.y / whole.y, pixels.width / whole.x, pixels.height / whole.y};
}

Ref<Sprite> Sprite::Named(std::string_view name) {
    if (name.empty()) return {};
    return Atlases().Find(name);
}

Ref<Sprite> Sprite::Inline(int index) {
    if (index < 0 || index >= InlineCount()) return {};
    return Named(inlineSprites[static_cast<size_t>(index)].View());
}

int Sprite::InlineCount() {
    Atlases();
    return static_cast<int>(inlineSprites.size());
}

} // namespace engine
