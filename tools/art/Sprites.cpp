#include "Sprites.h"

#include "Save.h"

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <fstream>
#include <map>
#include <mutex>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>

#include <nlohmann/json.hpp>

#include <stb/stb_image.h>
#include <stb/stb_rect_pack.h>

namespace fs = std::filesystem;
using nlohmann::json;

namespace art {
namespace {

constexpr int AtlasSize = 2048;
constexpr int Padding = 2; // pixels around each sprite that repeat its edge
// Longest sides of the sprites that are packed in one round. Panels, buttons and icons come first and so share an
// atlas, which lets a screen be drawn in few calls. Larger pictures stand alone: a screen loads only what it shows.
constexpr int Rounds[] = {120, 500};

using Values = std::map<std::string, std::string>;

struct Picture {
    std::string name;
    int w = 0, h = 0;
    std::vector<uint8_t> rgba;
    int atlas = -1, x = 0, y = 0;
};

std::string ReadText(const fs::path& path) {
    std::ifstream in(path, std::ios::binary);
    if (!in) throw std::runtime_error(path.string() + ":1: cannot be read");
    return {std::istreambuf_iterator<char>(in), {}};
}

int LineOf(const std::string& text, size_t offset) {
    return 1 + static_cast<int>(std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n'));
}

// What stands between the root's tags, on one line, so that the lines of the including file keep their numbers.
std::string InnerOnOneLine(const std::string& svg) {
    const size_t open = svg.find('>', svg.find("<svg"));
    const size_t close = svg.rfind("</svg>");
    if (open == std::string::npos || close == std::string::npos || close < open) return {};
    std::string inner = svg.substr(open + 1, close - open - 1);
    std::replace(inner.begin(), inner.end(), '\n', ' ');
    return inner;
}

// The end of the ${ at mark; others may stand inside it.
size_t ClosingBrace(const std::string& text, size_t mark) {
    int open = 0;
    for (size_t at = mark; at < text.size(); ++at) {
        if (text.compare(at, 2, "${") == 0)
            ++open;
        else if (text[at] == '}' && --open == 0)
            return at;
    }
    return std::string::npos;
}

// Drawings refer to values as ${name} and take in others as ${art:file}.
class Expander {
public:
    explicit Expander(fs::path folder) : _folder(std::move(folder)) {
        for (const auto& entry : fs::recursive_directory_iterator(_folder))
            if (entry.path().extension() == ".svg" &&
                !_files.emplace(entry.path().stem().string(), entry.path()).second)
                throw std::runtime_error(entry.path().string() + ":1: another folder has a drawing of this name");
        if (_files.contains("_palette")) _palette = InnerOnOneLine(ReadText(_files["_palette"]));
    }

    const std::map<std::string, fs::path>& Files() const { return _files; }

    std::string Draw(const std::string& name, const Values& values, const std::string& asked) const {
        const auto file = _files.find(name);
        if (file == _files.end()) throw std::runtime_error(asked + ": no drawing is called \"" + name + "\"");
        std::string svg = Expand(ReadText(file->second), file->second.string(), values, 0);
        const size_t root = svg.find('>', svg.find("<svg"));
        if (svg.find("<svg") == std::string::npos || root == std::string::npos)
            throw std::runtime_error(file->second.string() + ":1: is no SVG picture");
        return svg.insert(root + 1, _palette);
    }

    std::string Expand(const std::string& text, const std::string& file, const Values& values, int depth) const {
        std::string out;
        size_t at = 0;
        for (size_t mark; (mark = text.find("${", at)) != std::string::npos;) {
            const size_t end = ClosingBrace(text, mark);
            const std::string where = file + ":" + std::to_string(LineOf(text, mark));
            if (end == std::string::npos || depth > 8) throw std::runtime_error(where + ": ${ without an end");
            out.append(text, at, mark - at);
            out += Value(Expand(text.substr(mark + 2, end - mark - 2), file, values, depth + 1), where, values, depth);
            at = end + 1;
        }
        return out.append(text, at);
    }

private:
    std::string Value(const std::string& key, const std::string& where, const Values& values, int depth) const {
        if (key.starts_with("art:")) {
            const std::string name = key.substr(4);
            const auto file = _files.find(name);
            if (file == _files.end()) throw std::runtime_error(where + ": no drawing is called \"" + name + "\"");
            return InnerOnOneLine(Expand(ReadText(file->second), file->second.string(), values, depth + 1));
        }
        const auto value = values.find(key);
        if (value == values.end()) throw std::runtime_error(where + ": ${" + key + "} has no value");
        return Expand(value->second, where, values, depth + 1);
    }

    fs::path _folder;
    std::map<std::string, fs::path> _files;
    std::string _palette;
};

json ReadList(const fs::path& path) {
    try {
        json list = json::parse(ReadText(path));
        for (const json& family : list.at("families"))
            if (!family.contains("from") || !family.contains("name") || !family.contains("each"))
                throw std::runtime_error(path.string() + ":1: a family lacks from, name or each: " + family.dump());
        list.at("borders");
        list.at("inline");
        return list;
    } catch (const json::parse_error& error) {
        throw std::runtime_error(path.string() + ":" + std::to_string(LineOf(ReadText(path), error.byte)) + ": " +
                                 error.what());
    } catch (const json::exception& error) {
        throw std::runtime_error(path.string() + ":1: " + error.what());
    }
}

// A family has one drawing and lists of values; each combination is a sprite. "n" counts from 1, unless given.
void AddFamily(const json& family, const Expander& expander, const std::string& list, std::vector<Drawing>& drawings) {
    std::vector<Values> members(1);
    for (const json& choices : family.at("each")) {
        std::vector<Values> longer;
        for (const Values& member : members)
            for (const json& choice : choices) {
                Values values = member;
                for (const auto& [key, value] : choice.items())
                    values[key] = value.is_string() ? value.get<std::string>() : value.dump();
                longer.push_back(std::move(values));
            }
        members = std::move(longer);
    }
    int n = 0;
    for (Values& values : members) {
        values.try_emplace("n", std::to_string(++n));
        const std::string name = expander.Expand(family.at("name"), list, values, 0);
        const std::string from = expander.Expand(family.at("from"), list, values, 0);
        drawings.push_back({name, expander.Files().contains(from) ? expander.Files().at(from).string() : list,
                            expander.Draw(from, values, list)});
    }
}

// rsvg-convert names the line in its message; ours starts with file and line, so that editors can jump there.
[[noreturn]] void RefuseDrawing(const Drawing& drawing, const fs::path& messages) {
    std::string message = ReadText(messages);
    std::replace(message.begin(), message.end(), '\n', ' ');
    const size_t line = message.find("line ");
    const int number = line == std::string::npos ? 1 : std::atoi(message.c_str() + line + 5);
    throw std::runtime_error(drawing.file + ":" + std::to_string(std::max(number, 1)) + ": sprite " + drawing.name +
                             ": " + message);
}

Picture LoadPicture(const std::string& name, const fs::path& png) {
    Picture picture;
    picture.name = name;
    uint8_t* pixels = stbi_load(png.c_str(), &picture.w, &picture.h, nullptr, 4);
    if (!pixels) throw std::runtime_error(png.string() + ":1: " + stbi_failure_reason());
    picture.rgba.assign(pixels, pixels + size_t(4) * picture.w * picture.h);
    stbi_image_free(pixels);
    return picture;
}

// The name of a drawn picture in the cache: equal drawings share one.
std::string CacheName(const Drawing& drawing) {
    std::ostringstream name;
    name << std::hex << std::hash<std::string>{}(drawing.svg);
    return name.str();
}

Picture Render(const Drawing& drawing, const fs::path& cache) {
    const std::string key = CacheName(drawing);
    const fs::path png = cache / (key + ".png");
    if (!fs::exists(png)) {
        const fs::path svg = cache / (key + "." + drawing.name + ".svg");
        const fs::path log = cache / (key + "." + drawing.name + ".log"), part = cache / (svg.stem() += ".part");
        Save(svg, drawing.svg);
        const std::string command =
            "rsvg-convert '" + svg.string() + "' -o '" + part.string() + "' 2>'" + log.string() + "'";
        if (std::system(command.c_str()) != 0) RefuseDrawing(drawing, log);
        fs::rename(part, png);
        fs::remove(svg);
        fs::remove(log);
    }
    return LoadPicture(drawing.name, png);
}

template <class Work> void InParallel(size_t count, Work work) {
    std::atomic<size_t> next = 0;
    std::mutex guard;
    std::string failures;
    std::vector<std::jthread> threads;
    for (unsigned i = 0; i < std::clamp(std::thread::hardware_concurrency() / 2, 1u, 8u); ++i)
        threads.emplace_back([&] {
            for (size_t at; (at = next++) < count;) {
                try {
                    work(at);
                } catch (const std::exception& error) {
                    std::scoped_lock lock(guard);
                    failures += failures.empty() ? error.what() : std::string("\n") + error.what();
                }
            }
        });
    threads.clear();
    if (!failures.empty()) throw std::runtime_error(failures);
}

// Gives transparent pixels the colour of their nearest neighbours: filtering would otherwise draw dark rims.
void SpreadColour(Picture& picture) {
    const int w = picture.w, h = picture.h;
    std::vector<uint8_t> known(size_t(w) * h);
    for (size_t i = 0; i < known.size(); ++i) known[i] = picture.rgba[i * 4 + 3] > 0;
    for (int pass = 0; pass < 6; ++pass) {
        const std::vector<uint8_t> before = known;
        for (int y = 0; y < h; ++y)
            for (int x = 0; x < w; ++x) {
                if (before[size_t(y) * w + x]) continue;
                int sum[3] = {}, count = 0;
                for (const auto& [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
                    const int u = x + dx, v = y + dy;
                    if (u < 0 || v < 0 || u >= w || v >= h || !before[size_t(v) * w + u]) continue;
                    for (int c = 0; c < 3; ++c) sum[c] += picture.rgba[(size_t(v) * w + u) * 4 + c];
                    ++count;
                }
                if (count == 0) continue;
                for (int c = 0; c < 3; ++c) picture.rgba[(size_t(y) * w + x) * 4 + c] = uint8_t(sum[c] / count);
                known[size_t(y) * w + x] = 1;
            }
    }
}

int Pack(std::vector<Picture>& pictures) {
    const auto longest = [](const Picture& picture) { return std::max(picture.w, picture.h); };
    int atlases = 0;
    size_t alone = size_t(std::count_if(pictures.begin(), pictures.end(),
                                        [&](const Picture& picture) { return longest(picture) > Rounds[1]; }));
    for (size_t packed = alone; packed < pictures.size(); ++atlases) {
        stbrp_context context;
        std::vector<stbrp_node> nodes(AtlasSize);
        stbrp_init_target(&context, AtlasSize, AtlasSize, nodes.data(), AtlasSize);
        int above = 0;
        for (const int limit : Rounds) {
            std::vector<stbrp_rect> rects;
            for (int i = 0; i < int(pictures.size()); ++i)
                if (pictures[i].atlas < 0 && longest(pictures[i]) > above && longest(pictures[i]) <= limit)
                    rects.push_back({i, pictures[i].w + 2 * Padding, pictures[i].h + 2 * Padding, 0, 0, 0});
            above = limit;
            if (rects.empty()) continue;
            stbrp_pack_rects(&context, rects.data(), int(rects.size()));
            for (const stbrp_rect& rect : rects) {
                if (!rect.was_packed) continue;
                pictures[rect.id].atlas = atlases;
                pictures[rect.id].x = rect.x + Padding;
                pictures[rect.id].y = rect.y + Padding;
                ++packed;
            }
        }
    }
    for (Picture& picture : pictures)
        if (picture.atlas < 0) {
            picture.atlas = atlases++;
            picture.x = picture.y = Padding;
        }
    return atlases;
}

void Blit(const Picture& from, std::vector<uint8_t>& to) {
    for (int y = -Padding; y < from.h + Padding; ++y)
        for (int x = -Padding; x < from.w + Padding; ++x) {
            const size_t source = size_t(std::clamp(y, 0, from.h - 1)) * from.w + std::clamp(x, 0, from.w - 1);
            const size_t target = size_t(from.y + y) * AtlasSize + from.x + x;
            std::copy_n(&from.rgba[source * 4], 4, &to[target * 4]);
        }
}

json WriteAtlas(int index, const std::vector<Picture>& pictures, const fs::path& folder) {
    std::vector<uint8_t> pixels(size_t(AtlasSize) * AtlasSize * 4);
    int width = 1, height = 1;
    for (const Picture& picture : pictures) {
        if (picture.atlas != index) continue;
        Blit(picture, pixels);
        width = std::max(width, picture.x + picture.w + Padding);
        height = std::max(height, picture.y + picture.h + Padding);
    }
    const std::string file = "atlas_" + std::to_string(index) + ".png";
    SavePng(folder / file, width, height, 4, pixels.data(), AtlasSize * 4);
    return {{"file", file}, {"width", width}, {"height", height}};
}

void RemoveUnused(const fs::path& cache, const std::vector<Drawing>& drawings) {
    std::set<std::string> used;
    for (const Drawing& drawing : drawings) used.insert(CacheName(drawing) + ".png");
    for (const auto& entry : fs::directory_iterator(cache))
        if (!used.contains(entry.path().filename().string())) fs::remove(entry.path());
}

} // namespace

std::vector<Drawing> CollectDrawings(const SpriteFolders& folders) {
    const Expander expander(folders.sources);
    std::vector<Drawing> drawings;
    for (const auto& [name, file] : expander.Files())
        if (!name.starts_with("_")) drawings.push_back({name, file.string(), expander.Draw(name, {}, name)});
    const json list = ReadList(folders.list);
    for (const json& family : list["families"]) AddFamily(family, expander, folders.list.string() + ":1", drawings);
    std::sort(drawings.begin(), drawings.end(), [](const Drawing& a, const Drawing& b) { return a.name < b.name; });
    for (size_t i = 1; i < drawings.size(); ++i)
        if (drawings[i].name == drawings[i - 1].name)
            throw std::runtime_error(drawings[i].file + ":1: sprite " + drawings[i].name + " exists twice");
    return drawings;
}

void BuildAtlases(const SpriteFolders& folders) {
    fs::create_directories(folders.cache);
    // Relative, since the shell gets it in quotes: the project may lie in a folder with an apostrophe.
    const fs::path cache = fs::proximate(folders.cache);
    fs::create_directories(folders.output);
    const std::vector<Drawing> drawings = CollectDrawings(folders);
    std::vector<fs::path> portraits;
    if (fs::exists(folders.portraits))
        for (const auto& entry : fs::directory_iterator(folders.portraits)) portraits.push_back(entry.path());
    std::sort(portraits.begin(), portraits.end());

    std::vector<Picture> pictures(drawings.size() + portraits.size());
    InParallel(pictures.size(), [&](size_t i) {
        pictures[i] = i < drawings.size()
                          ? Render(drawings[i], cache)
                          : LoadPicture(portraits[i - drawings.size()].stem().string(), portraits[i - drawings.size()]);
        SpreadColour(pictures[i]);
    });
    RemoveUnused(folders.cache, drawings);

    for (const Picture& picture : pictures)
        if (std::max(picture.w, picture.h) + 2 * Padding > AtlasSize)
            throw std::runtime_error("sprite " + picture.name + " is larger than an atlas");
    const int atlases = Pack(pictures);
    json out = {{"atlases", json::array()}, {"sprites", json::object()}, {"inline", json::array()}};
    std::vector<json> sheets(atlases);
    InParallel(sheets.size(), [&](size_t i) { sheets[i] = WriteAtlas(int(i), pictures, folders.output); });
    for (json& sheet : sheets) out["atlases"].push_back(std::move(sheet));
    for (const Picture& p : pictures)
        out["sprites"][p.name] = {{"atlas", p.atlas}, {"x", p.x}, {"y", p.y}, {"w", p.w}, {"h", p.h}};

    const json list = ReadList(folders.list);
    const auto mustExist = [&](const std::string& name) {
        if (!out["sprites"].contains(name))
            throw std::runtime_error(folders.list.string() + ":1: no sprite is called \"" + name + "\"");
    };
    for (const auto& [name, border] : list["borders"].items()) {
        mustExist(name);
        out["sprites"][name]["border"] = border;
    }
    for (const json& name : list["inline"]) {
        mustExist(name);
        out["inline"].push_back(name);
    }
    Save(folders.output / "atlases.json", out.dump(1) + "\n");
}

} // namespace art
