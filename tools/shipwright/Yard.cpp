#include "Yard.h"

#include "GltfFile.h"
#include "Model.h"
#include "Portrait.h"

namespace fs = std::filesystem;

namespace shipwright {
namespace {

// The faces of a fine draft with its screws in their places.
std::vector<Face> Complete(const Draft& draft) {
    std::vector<Face> faces = draft.Faces();
    size_t screw = 0;
    for (const Point& point : draft.points) {
        if (!point.name.starts_with("Propeller") || screw == draft.screws.size()) continue;
        for (Face face : draft.screws[screw].faces) {
            for (Vec3& corner : face.corners) corner = corner + point.at;
            faces.push_back(face);
        }
        ++screw;
    }
    return faces;
}

} // namespace

void BuildModel(const fs::path& recipe, const fs::path& model, const fs::path& portraits) {
    const Draft draft = Build(recipe, 1);
    std::vector<Mesh> levels, screws;
    std::vector<Face> blockers; // a middle level shades as well as the finest, in a third of the time
    for (size_t i = 0; i < draft.levels.size(); ++i) {
        const std::vector<Face> faces = FitLevel(recipe, int(i), draft.levels[i]);
        if (i < 2) blockers = faces;
        levels.push_back(Weld(faces));
    }
    for (Mesh& level : levels) BakeShade(level, blockers);
    for (const Part& screw : draft.screws) screws.push_back(Weld(screw.faces));
    WriteGltf(model, levels, screws, draft.points);
    if (portraits.empty()) return;

    constexpr double Fine = 3; // pictures need no limit of triangles
    Mesh mesh = Weld(Complete(Build(recipe, Fine)));
    BakeShade(mesh, blockers);
    fs::create_directories(portraits);
    const std::string name = recipe.stem().string();
    WritePortrait(portraits / (name + ".png"), mesh, 256, 128);
    WritePortrait(portraits / (name + "_full.png"), mesh, 480, 200);
}

} // namespace shipwright
