#include "Model.h"

#include "Shapes.h"

#include <algorithm>
#include <map>

namespace shipwright {
namespace {

constexpr int DeepestUse = 8;

Paint ReadColour(const art::Step& step) {
    const std::string hex = step.words.size() > 1 ? step.words[1] : "";
    if (hex.size() != 7 || hex[0] != '#' || hex.find_first_not_of("0123456789abcdefABCDEF", 1) != std::string::npos)
        step.Fail("colour needs a name and #RRGGBB");
    step.Word(hex);
    const int rgb = std::stoi(hex.substr(1), nullptr, 16);
    return {{(rgb >> 16) / 255.f, (rgb >> 8 & 255) / 255.f, (rgb & 255) / 255.f},
            step.Word("paint") ? 1.f : 0.f,
            float(step.Number("glow", 0))};
}

Vec3 ToVec3(const std::vector<double>& v) { return {v[0], v[1], v[2]}; }

class Builder {
public:
    explicit Builder(double detail) : _detail(detail) {}

    Draft draft;

    void Run(const std::filesystem::path& path, const art::Names& names, const Placement& place, int depth) {
        for (const art::Step& step : art::ReadRecipe(path, names)) {
            if (step.verb == "levels")
                ReadLevels(step);
            else if (step.verb == "colour")
                _colours[step.FirstWord()] = ReadColour(step);
            else if (step.verb == "use")
                Use(step, place, depth);
            else if (step.verb == "point")
                AddPoints(step, place);
            else
                AddShape(step, place);
            step.CheckAllRead();
        }
    }

private:
    void ReadLevels(const art::Step& step) {
        draft.levels.clear();
        for (const std::string& word : step.words) {
            step.Word(word);
            const int limit = std::atoi(word.c_str());
            if (limit < 4 || limit > 100000) step.Fail("a level needs a number of triangles");
            draft.levels.push_back(limit);
        }
        if (draft.levels.empty()) step.Fail("levels needs numbers of triangles");
    }

    void Use(const art::Step& step, const Placement& place, int depth) {
        const auto folder = std::filesystem::path(step.file).parent_path();
        auto file = folder / (step.FirstWord() + ".model");
        if (!std::filesystem::exists(file)) file = folder.parent_path() / "parts" / file.filename();
        if (!std::filesystem::exists(file)) step.Fail("no recipe is called \"" + step.FirstWord() + "\"");
        if (depth >= DeepestUse) step.Fail("recipes use one another without end");
        art::Names names;
        static const std::vector<std::string> own{"at", "turn", "scale", "each", "step", "ring", "if"};
        for (const auto& [name, value] : step.values)
            if (std::find(own.begin(), own.end(), name) == own.end() && step.Has(name)) names[name] = value;
        for (const Placement& copy : Copies(step)) Run(file, names, place * copy, depth + 1);
    }

    void AddPoints(const art::Step& step, const Placement& place) {
        static const std::vector<std::string> numbered{"Turret", "Fire_main", "Fire_aux", "Light"};
        const std::string kind = step.FirstWord();
        for (const Placement& copy : Copies(step)) {
            const int number = _counts[kind]++;
            const bool always = std::find(numbered.begin(), numbered.end(), kind) != numbered.end();
            const std::string name = always || number > 0 ? kind + "_" + std::to_string(number) : kind;
            draft.points.push_back({name, (place * copy).at});
        }
    }

    void AddShape(const art::Step& step, const Placement& place) {
        const std::string colour = step.FirstWord();
        const auto paint = [&](const std::string& name) {
            const auto found = _colours.find(name);
            if (found == _colours.end()) step.Fail("no colour is called \"" + name + "\"");
            return found->second;
        };
        const bool fine = step.Word("fine");
        const std::vector<Face> shape = MakeShape(step, paint(colour), paint, _detail);
        for (const Placement& copy : Copies(step)) {
            const Placement whole = place * copy;
            if (step.verb == "screw")
                AddScrew(shape, whole);
            else
                draft.parts.push_back(Placed(shape, whole));
            if (fine && step.verb != "screw") draft.parts.back().size = 0;
        }
    }

    // A screw turns about its own point, so its faces stay around the origin.
    void AddScrew(const std::vector<Face>& shape, const Placement& whole) {
        const int number = _counts["Propeller"]++;
        draft.points.push_back({number > 0 ? "Propeller_" + std::to_string(number) : "Propeller", whole.at});
        Placement turn = whole;
        turn.at = {};
        draft.screws.push_back(Placed(shape, turn));
    }

    Part Placed(const std::vector<Face>& shape, const Placement& place) {
        Part part{shape, 0};
        Vec3 low{1e9, 1e9, 1e9}, high{-1e9, -1e9, -1e9};
        _smooth += 100000; // no smoothing across parts
        for (Face& face : part.faces) {
            for (Vec3& corner : face.corners) {
                corner = place(corner);
                low = {std::min(low.x, corner.x), std::min(low.y, corner.y), std::min(low.z, corner.z)};
                high = {std::max(high.x, corner.x), std::max(high.y, corner.y), std::max(high.z, corner.z)};
            }
            if (place.Mirrors()) {
                std::swap(face.corners[1], face.corners[2]);
                std::swap(face.girth[1], face.girth[2]);
            }
            face.smooth += _smooth;
        }
        part.size = Length(high - low);
        draft.size = std::max(draft.size, part.size);
        return part;
    }

    std::vector<Placement> Copies(const art::Step& step) {
        const Vec3 at = ToVec3(step.Numbers("at", 3, {0, 0, 0})), turn = ToVec3(step.Numbers("turn", 3, {0, 0, 0})),
                   pace = ToVec3(step.Numbers("step", 3, {0, 0, 0}));
        const double scale = step.Number("scale", 1);
        const int each = int(step.Number("each", 1)), ring = int(step.Number("ring", 1));
        if (each < 0 || each > 200 || ring < 1 || ring > 64) step.Fail("each and ring are numbers of copies");
        Placement base = Turned(turn.x, turn.y, turn.z);
        base = {base.right * scale, base.up * scale, base.forward * scale, at};
        std::vector<Placement> copies;
        for (int i = 0; i < each; ++i)
            for (int r = 0; r < ring; ++r) {
                Placement moved = base;
                moved.at = at + pace * i;
                copies.push_back(Turned(0, 0, 360.0 * r / ring) * moved);
            }
        if (!step.Word("mirror")) return copies;
        const size_t count = copies.size();
        const Placement mirror{{-1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {}};
        for (size_t i = 0; i < count; ++i) copies.push_back(mirror * copies[i]);
        return copies;
    }

    double _detail;
    int _smooth = 0;
    std::map<std::string, Paint> _colours;
    std::map<std::string, int> _counts;
};

} // namespace

std::vector<Face> Draft::Faces(double smallest) const {
    std::vector<Face> faces;
    for (const Part& part : parts)
        if (part.size >= smallest * size) faces.insert(faces.end(), part.faces.begin(), part.faces.end());
    return faces;
}

Draft Build(const std::filesystem::path& recipe, double detail) {
    Builder builder(detail);
    builder.Run(recipe, {}, {}, 0);
    if (builder.draft.parts.empty()) throw art::RecipeError(recipe.string(), 1, "has no shape");
    return std::move(builder.draft);
}

std::vector<Face> FitLevel(const std::filesystem::path& recipe, int level, int limit) {
    static constexpr double Smallest[] = {0, 0.04, 0.11, 0.2, 0.4};
    size_t fewest = SIZE_MAX;
    for (int stricter = std::min(level, 2); stricter < 5; ++stricter)
        for (double detail = 1.5 / (level + 1); detail > 0.12; detail *= 0.93) {
            std::vector<Face> faces = Build(recipe, detail).Faces(Smallest[stricter]);
            if (int(faces.size()) <= limit) return faces;
            fewest = std::min(fewest, faces.size());
            if (detail < 0.3 && level == 0) break; // rather without small parts than angular
        }
    throw art::RecipeError(recipe.string(), 1,
                           "takes at least " + std::to_string(fewest) + " triangles, and LOD" + std::to_string(level) +
                               " may have " + std::to_string(limit));
}

} // namespace shipwright
