/*
 * Finds sprites by name in the list of atlases and cuts them from the textures of their pages. The
 * list is read at the first request. A page's picture becomes a texture when its first sprite is
 * made, or in WarmUp if it is large. Sprites and pages are then kept until the application part
 * stops, so a name gives the same object each time. Inline numbers lead to names and from there
 * the same way.
 */
#include "engine/render/Sprite.h"

#include "base/Log.h"
#include "engine/core/App.h"
#include "engine/core/Frame.h"
#include "engine/render/Gl.h"

#include <fstream>
#include <future>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace engine {

namespace {

// The atlases as the build wrote them. The pictures of large ones are read ahead by other threads, since a screen that
// needs one must not wait for it.
class SpriteAtlases {
public:
    // A missing or damaged list is logged and leaves `_list` null. The object still answers then:
    // each name counts as unknown and there are no inline ones.
    SpriteAtlases() {
        std::filesystem::path file = App::AssetFolder() / "art/atlases/atlases.json";
        std::ifstream stream(file);
        if (!stream) {
            Log::Warning("There are no sprites: {} is missing", file.string());
            return;
        }
        try {
            _list = nlohmann::json::parse(stream);
            for (auto& atlas : _list.at("atlases")) {
                std::string page = file.parent_path() / atlas.at("file").get<std::string>();
                _pages.push_back({atlas.at("width"), atlas.at("height"), {}, {}});
                // Large pictures start on a thread of their own at once, small ones are unpacked
                // when somebody asks for the result. Without drawing none is read, and TextureOf
                // makes do with the size from the list.
                if (Gl::Draws)
                    _pages.back().picture = std::async(
                        _pages.back().IsLarge() ? std::launch::async : std::launch::deferred, &Pixels::Read, page);
            }
        } catch (const std::exception& error) {
            Log::Error("{}: {}", file.string(), error.what());
            _list = nullptr;
        }
    }

    Ref<Sprite> Find(std::string_view name) {
        // The empty entry goes in before the search. A name that is missing or fails therefore
        // stays as none, and is searched for and logged only once.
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
    // Large pages are waited for and sent to the device here. Small ones are only unpacked in the
    // background and become textures with their first sprite.
    void WarmUp() {
        for (Page& page : _pages)
            if (page.IsLarge())
                TextureOf(page)->DeviceName();
            else
                page.ReadAhead();
    }
    std::vector<String> InlineNames() const {
        std::vector<String> names;
        // An entry that is no string becomes an empty name, so that the ones after it keep their
        // numbers: if the third is null, Inline(2) gives none and Inline(3) is still the fourth.
        if (_list.is_object() && _list.contains("inline"))
            for (auto& name : _list["inline"])
                names.push_back(name.is_string() ? name.get<std::string>() : std::string());
        return names;
    }

private:
    struct Page {
        int width, height;
        std::future<Pixels> picture; // until the first sprite is asked for
        Ref<Texture> texture;
        // 1024 × 1024 is just not large, 2048 × 1024 is.
        bool IsLarge() const { return width * height > 1 << 20; }
        // On a thread: a screen with ten banners would else unpack them all in its first frame.
        void ReadAhead() {
            // Asking with no waiting time tells a deferred task from a started one without running
            // it. Pages already taken or under way are left alone, so a second call does no harm.
            if (!picture.valid() || picture.wait_for(std::chrono::seconds(0)) != std::future_status::deferred) return;
            // The new task owns the deferred one and runs it by calling get on its thread. An
            // error in reading travels on into the new future.
            picture = std::async(std::launch::async, [read = std::move(picture)]() mutable { return read.get(); });
        }
    };

    static const Ref<Texture>& TextureOf(Page& page) {
        if (!page.texture) {
            // A future can be emptied only once; afterwards the texture kept in the page answers.
            if (page.picture.valid())
                page.texture = New<Texture>(page.picture.get(), "atlas");
            else
                page.texture = New<Texture>(page.width, page.height);
            page.texture->SetWrap(TextureWrap::Clamp);
            page.texture->SetFilter(TextureFilter::Trilinear); // icons are shown at a third of their size too
        }
        return page.texture;
    }

    Ref<Sprite> Make(std::string_view name, const nlohmann::json& entry) {
        // Without a number the first atlas is meant. A number beyond the list throws, which Find
        // logs.
        Page& page = _pages.at(entry.value("atlas", size_t(0)));
        TextureOf(page);
        float x = entry.at("x"), y = entry.at("y"), w = entry.at("w"), h = entry.at("h");
        // On a page 1024 high, an entry with y 100 and h 50 starts at 1024 - 100 - 50 = 874 from
        // the lower edge.
        Rect pixels{x, page.texture->Size().y - y - h, w, h}; // the file counts from the upper edge
        SpriteBorder border;
        // The four numbers stand for left, bottom, right and top. A border of another length is
        // passed over, and the sprite has none.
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

// Nothing happens at the start, since the first request loads the list. Stopping lets go of
// sprites and pages; a request after that would read the list anew.
const AppPart spritesPart(
    "sprites", [] {}, [] { spriteAtlases.reset(); }, -4);

} // namespace

Sprite::Sprite(Ref<Texture> page, Rect pixels, SpriteBorder border, String name)
    : _name(std::move(name)), _page(std::move(page)), _size(pixels.Size()), _border(border) {
    // Asks the member, because the parameter `page` has been moved from by now.
    Vec2 whole = _page->Size();
    // Pixels become shares of the page: 256 wide at x 512 on a page of 1024 gives x 0.5 and width
    // 0.25.
    _uv = {pixels.x / whole.x, pixels.y / whole.y, pixels.width / whole.x, pixels.height / whole.y};
}

void Sprite::WarmUp() { Atlases().WarmUp(); }

Ref<Sprite> Sprite::Named(std::string_view name) {
    if (name.empty()) return {};
    return Atlases().Find(name);
}

Ref<Sprite> Sprite::Inline(int index) {
    // InlineCount also loads the list, so the names are there before the last line reads them.
    if (index < 0 || index >= InlineCount()) return {};
    return Named(inlineSprites[static_cast<size_t>(index)].View());
}

int Sprite::InlineCount() {
    // Called for its effect: it fills `inlineSprites`.
    Atlases();
    return static_cast<int>(inlineSprites.size());
}

} // namespace engine
