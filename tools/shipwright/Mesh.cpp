#include "Mesh.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace shipwright {
namespace {

using Place = std::tuple<long, long, long>;

Place PlaceOf(const Vec3& v) { return {std::lround(v.x * 2000), std::lround(v.y * 2000), std::lround(v.z * 2000)}; }

struct Box {
    Vec3 low{1e9, 1e9, 1e9}, high{-1e9, -1e9, -1e9};

    void Add(const Vec3& v) {
        low = {std::min(low.x, v.x), std::min(low.y, v.y), std::min(low.z, v.z)};
        high = {std::max(high.x, v.x), std::max(high.y, v.y), std::max(high.z, v.z)};
    }
};

// Evenly spread directions over the half sphere around +y, denser towards the top.
std::vector<Vec3> SkyDirections(int count) {
    std::vector<Vec3> directions;
    for (int i = 0; i < count; ++i) {
        const double up = std::sqrt((i + 0.5) / count), out = std::sqrt(1 - up * up), turn = i * 2.399963;
        directions.push_back({out * std::cos(turn), up, out * std::sin(turn)});
    }
    return directions;
}

double Reach(const Vec3& from, const Vec3& along, const Face& face) {
    const Vec3 a = face.corners[1] - face.corners[0], b = face.corners[2] - face.corners[0], p = Cross(along, b);
    const double det = Dot(a, p);
    if (std::abs(det) < 1e-9) return 1e9;
    const Vec3 s = from - face.corners[0], q = Cross(s, a);
    const double u = Dot(s, p) / det, v = Dot(along, q) / det;
    if (u < 0 || v < 0 || u + v > 1) return 1e9;
    const double t = Dot(b, q) / det;
    return t > 0.02 ? t : 1e9;
}

} // namespace

Placement Turned(double pitch, double yaw, double roll) {
    const auto rad = [](double degrees) { return degrees * 3.14159265358979 / 180; };
    const double cx = std::cos(rad(pitch)), sx = std::sin(rad(pitch)), cy = std::cos(rad(yaw)), sy = std::sin(rad(yaw)),
                 cz = std::cos(rad(roll)), sz = std::sin(rad(roll));
    const Placement x{{1, 0, 0}, {0, cx, sx}, {0, -sx, cx}, {}}, y{{cy, 0, -sy}, {0, 1, 0}, {sy, 0, cy}, {}},
        z{{cz, sz, 0}, {-sz, cz, 0}, {0, 0, 1}, {}};
    return y * x * z;
}

Mesh Weld(const std::vector<Face>& faces) {
    Box box;
    std::map<std::pair<int, Place>, Vec3> normals;
    for (const Face& face : faces) {
        const Vec3 area = Cross(face.corners[1] - face.corners[0], face.corners[2] - face.corners[0]);
        for (const Vec3& corner : face.corners) {
            box.Add(corner);
            Vec3& normal = normals[{face.smooth, PlaceOf(corner)}];
            normal = normal + area;
        }
    }
    const Vec3 size = box.high - box.low;
    Mesh mesh;
    std::map<std::tuple<int, Place, std::array<float, 3>, long>, uint32_t> known;
    for (const Face& face : faces)
        for (int i = 0; i < 3; ++i) {
            const Vec3& at = face.corners[i];
            const double along = size.z > 0 ? (at.z - box.low.z) / size.z : 0;
            const double around = face.girth[i] >= 0 ? face.girth[i] : size.y > 0 ? (at.y - box.low.y) / size.y : 0;
            const auto [entry, isNew] =
                known.try_emplace({face.smooth, PlaceOf(at), face.paint.colour, std::lround(around * 1000)},
                                  uint32_t(mesh.vertices.size()));
            if (isNew)
                mesh.vertices.push_back(
                    {at, Normal(normals[{face.smooth, PlaceOf(at)}]), {float(along), float(1 - around)}, face.paint});
            mesh.indices.push_back(entry->second);
        }
    return mesh;
}

void BakeShade(Mesh& mesh, const std::vector<Face>& blockers) {
    static const std::vector<Vec3> sky = SkyDirections(40);
    Box box;
    for (const Face& face : blockers)
        for (const Vec3& corner : face.corners) box.Add(corner);
    const double far = Length(box.high - box.low) * 0.16;
    std::map<std::tuple<Place, Place>, float> known;
    for (Vertex& vertex : mesh.vertices) {
        const auto [entry, isNew] = known.try_emplace({PlaceOf(vertex.at), PlaceOf(vertex.normal)}, 1.f);
        if (isNew) {
            const Vec3 up = vertex.normal,
                       side = Normal(Cross(std::abs(up.y) < 0.9 ? Vec3{0, 1, 0} : Vec3{1, 0, 0}, up)),
                       other = Cross(up, side), from = vertex.at + up * (far * 0.01 + 0.02);
            std::vector<const Face*> near;
            for (const Face& face : blockers) {
                const Vec3 middle = (face.corners[0] + face.corners[1] + face.corners[2]) * (1 / 3.0);
                const double radius = std::max({Length(face.corners[0] - middle), Length(face.corners[1] - middle),
                                                Length(face.corners[2] - middle)});
                if (Length(middle - from) < far + radius && Dot(middle - from, up) > -radius) near.push_back(&face);
            }
            double open = 0;
            for (const Vec3& d : sky) {
                const Vec3 along = side * d.x + up * d.y + other * d.z;
                double reach = far;
                for (const Face* face : near) reach = std::min(reach, Reach(from, along, *face));
                open += reach / far;
            }
            entry->second = float(0.35 + 0.65 * open / double(sky.size()));
        }
        vertex.shade = entry->second;
    }
}

} // namespace shipwright
