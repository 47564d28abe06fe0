/*
 * Turns one recipe step into painted triangles, with MakeShape choosing the builder by the step's
 * verb. Hulls and rods are rings of points that AddSkin joins and closes, towers join their own
 * rings, and the rest set out corners directly or over a grid. Triangles go through AddTriangle,
 * which drops those without area, so a shape may run out into a point or an edge. Corner order
 * decides which way a face looks. Colour bands are looked up by height relative to the shape,
 * roughly -1 to 1, not in units of length.
 */
#include "Shapes.h"

#include <algorithm>
#include <sstream>

namespace shipwright {
namespace {

constexpr double Pi = 3.14159265358979;

// The least keeps a shape closed at low detail: 20 sides at detail 0.1 round to 2, which a least
// of 4 raises to 4.
int Sides(double usual, double detail, int least) { return std::max(least, int(std::lround(usual * detail))); }

void AddTriangle(std::vector<Face>& faces, const Vec3& a, const Vec3& b, const Vec3& c, const Paint& paint,
                 int smooth) {
    // Corners that fall together add nothing, so a quad may yield two faces, one or none, and
    // callers must not count on two. The -1s stand for no girth; AddSkin overwrites them for
    // hulls.
    if (Length(Cross(b - a, c - a)) > 1e-9) faces.push_back({{a, b, c}, {-1, -1, -1}, paint, smooth});
}

// Corners run so that (b - a) × (c - a) points outwards.
void AddQuad(std::vector<Face>& faces, const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& d, const Paint& paint,
             int smooth) {
    // Both halves share the diagonal from a to c and keep the order of corners, so one order sets
    // the side for both.
    AddTriangle(faces, a, b, c, paint, smooth);
    AddTriangle(faces, a, c, d, paint, smooth);
}

// Colours between two heights of a hull or tower.
struct Band {
    Paint paint;
    double from, to;
};

// "below" reaches from -9 up to its height and "above" from its height to 9, far outside the usual
// -1 to 1: "red,-0.2" under "below" covers -9 to -0.2. The order of the names matters, because
// BandAt takes the first band that fits.
std::vector<Band> ReadBands(const art::Step& step, const PaintByName& paints) {
    std::vector<Band> bands;
    for (const char* name : {"below", "above", "stripe"}) {
        if (!step.Has(name)) continue;
        std::istringstream in(step.Text(name));
        std::string colour, low, high;
        std::getline(in, colour, ',');
        std::getline(in, low, ',');
        std::getline(in, high, ',');
        const bool stripe = std::string(name) == "stripe";
        // A stripe must have a second height and the other two must not, so the step fails when
        // both sides of the comparison agree.
        if (low.empty() || stripe == high.empty()) step.Fail(std::string(name) + " needs a colour and its heights");
        const double at = std::atof(low.c_str());
        bands.push_back({paints(colour), std::string(name) == "below" ? -9 : at,
                         stripe                         ? std::atof(high.c_str())
                         : std::string(name) == "below" ? at
                                                        : 9});
    }
    return bands;
}

// Limits are excluded: a height exactly on an edge falls through to the next band or to the plain
// paint. The result refers into bands or to paint, so both must outlive its use.
const Paint& BandAt(const std::vector<Band>& bands, double height, const Paint& paint) {
    for (const Band& band : bands)
        if (height > band.from && height < band.to) return band.paint;
    return paint;
}

// A smooth curve through points that never swings beyond them (Fritsch and Carlson).
class Curve {
public:
    // Needs at least two points, which CheckRows ensures for Hull. An inner slope is the harmonic
    // mean of the rises on both sides, so rises of 1 and 3 give 1.5; where the rise turns round or
    // is zero the slope is 0, which keeps a peak at its own point.
    Curve(std::vector<double> x, std::vector<double> y) : _x(std::move(x)), _y(std::move(y)), _slope(_x.size()) {
        const size_t n = _x.size();
        std::vector<double> rise(n - 1);
        // Neighbouring rows may share a place, so the least distance prevents a division by zero.
        for (size_t i = 0; i + 1 < n; ++i) rise[i] = (_y[i + 1] - _y[i]) / std::max(_x[i + 1] - _x[i], 1e-6);
        _slope[0] = rise[0];
        _slope[n - 1] = rise[n - 2];
        for (size_t i = 1; i + 1 < n; ++i)
            _slope[i] = rise[i - 1] * rise[i] <= 0 ? 0 : 2 * rise[i - 1] * rise[i] / (rise[i - 1] + rise[i]);
    }

    // Finds the stretch around x and blends its two values and slopes by cubic weights. As t is
    // held within 0 to 1, an x outside the points gets the value of the nearest end.
    double operator()(double x) const {
        size_t i = 0;
        while (i + 2 < _x.size() && x > _x[i + 1]) ++i;
        const double h = std::max(_x[i + 1] - _x[i], 1e-6), t = std::clamp((x - _x[i]) / h, 0.0, 1.0), u = 1 - t;
        return _y[i] * (1 + 2 * t) * u * u + _slope[i] * h * t * u * u + _y[i + 1] * t * t * (3 - 2 * t) -
               _slope[i + 1] * h * t * t * u;
    }

private:
    // Keep _x before _slope: members are initialised in this order, and _slope takes its size from
    // the filled _x.
    std::vector<double> _x, _y, _slope;
};

// Lets rows leave out their last numbers, as Hull does with the optional centre height in column
// 3.
std::vector<double> Column(const art::Step& step, size_t column, double fallback) {
    std::vector<double> values;
    for (const std::vector<double>& row : step.rows) values.push_back(column < row.size() ? row[column] : fallback);
    return values;
}

// Equal neighbours pass as rising; only a step back fails. Hull and Tower need the order, since
// their faces would look inwards if the rings ran the other way. Row numbers in messages count
// from 1.
void CheckRows(const art::Step& step, size_t columns, bool rising) {
    if (step.rows.size() < 2) step.Fail(step.verb + " needs at least two rows");
    for (size_t i = 0; i < step.rows.size(); ++i) {
        if (step.rows[i].size() < columns)
            step.Fail("row " + std::to_string(i + 1) + " needs " + std::to_string(columns) + " numbers");
        if (rising && i > 0 && step.rows[i][0] < step.rows[i - 1][0])
            step.Fail("row " + std::to_string(i + 1) + " lies before the one above it");
    }
}

// Rings of one skin need equally many points, because they are joined index by index. The group of
// the last ring goes unused.
struct Ring {
    std::vector<Vec3> points;
    int smooth = 0; // group of the skin that follows
};

// Skin between rings, with flat ends. Ring points run so that the skin faces outwards.
void AddSkin(std::vector<Face>& faces, const std::vector<Ring>& rings, const std::vector<double>& heights,
             const std::vector<Band>& bands, const Paint& paint, bool girth) {
    const size_t sides = heights.size();
    for (size_t r = 0; r + 1 < rings.size(); ++r)
        for (size_t s = 0; s < sides; ++s) {
            // Remembers where this quad begins, as the number of faces it adds isn't fixed.
            const size_t next = (s + 1) % sides, first = faces.size();
            const Paint& own = BandAt(bands, (heights[s] + heights[next]) / 2, paint);
            AddQuad(faces, rings[r].points[s], rings[r].points[next], rings[r + 1].points[next], rings[r + 1].points[s],
                    own, rings[r].smooth);
            if (!girth) continue;
            for (size_t f = first; f < faces.size(); ++f)
                for (int c = 0; c < 3; ++c) {
                    // A dropped triangle shifts the indices, so the corner is matched by its
                    // position to point s or next on either ring.
                    const Vec3& corner = faces[f].corners[c];
                    const auto isAt = [&](size_t i) {
                        return Length(corner - rings[r].points[i]) < 1e-6 ||
                               Length(corner - rings[r + 1].points[i]) < 1e-6;
                    };
                    // Turns a height into a share of the way from bottom to top: -1 gives 0, 0
                    // gives 0.5 and 1 gives 1. The clamp keeps rounding errors out of asin's
                    // forbidden range.
                    faces[f].girth[c] = std::asin(std::clamp(heights[isAt(s) ? s : next], -1.0, 1.0)) / Pi + 0.5;
                }
        }
    // Each end is a fan from point 0. The two fans run in opposite directions so that both look
    // outwards, and groups 9000 and 9001 set them apart from the skin. A ring shrunk to a point
    // leaves no end face.
    for (const bool last : {false, true}) {
        const std::vector<Vec3>& points = (last ? rings.back() : rings.front()).points;
        for (size_t s = 1; s + 1 < sides; ++s)
            AddTriangle(faces, points[0], points[last ? s : s + 1], points[last ? s + 1 : s],
                        BandAt(bands, heights[s], paint), 9000 + last);
    }
}

// Keeps the sign apart, since pow of a negative base with a broken exponent is not a number.
double Power(double base, double exponent) { return std::copysign(std::pow(std::abs(base), exponent), base); }

// Angles around a section, with one at every edge of a band, as far as there are enough of them.
std::vector<double> Angles(int sides, const std::vector<Band>& bands, double square) {
    // Works on one side from bottom to top and mirrors it, so the count comes out even: 20 sides
    // make 11 rising angles and 9 mirrored ones, 7 sides make only 6.
    const int half = std::max(2, sides / 2);
    std::vector<double> rising;
    for (int i = 0; i <= half; ++i) rising.push_back(-Pi / 2 + Pi * i / half);
    std::vector<bool> taken(rising.size());
    for (const Band& band : bands)
        for (const double edge : {band.from, band.to}) {
            // Skips edges outside the section, among them the -9 and 9 of open bands.
            if (std::abs(edge) >= 1) continue;
            // Undoes the power that Hull applies to the sine, so the point lands exactly at the
            // edge's height. With square 2, an edge at 0.5 gives 30 degrees; with 20 sides the
            // nearest angle, 36, moves there.
            const double angle = std::asin(Power(edge, square / 2));
            int best = -1;
            // Bottom and top stay where they are, and an angle already given to one edge isn't
            // moved again for another.
            for (int i = 1; i < half; ++i)
                if (!taken[i] && (best < 0 || std::abs(rising[i] - angle) < std::abs(rising[best] - angle))) best = i;
            if (best < 0) continue;
            rising[best] = angle;
            taken[best] = true;
        }
    // A moved angle may have passed its neighbour, and the skin needs them in order.
    std::sort(rising.begin(), rising.end());
    std::vector<double> angles = rising;
    for (int i = half - 1; i > 0; --i) angles.push_back(Pi - rising[i]);
    return angles;
}

// Rows hold the place along z, half the width, half the height and optionally the centre's height.
// A square of 2 makes the section an ellipse and larger ones make it boxier. Bands follow the
// section at each station, so their edges rise and sink with the hull.
std::vector<Face> Hull(const art::Step& step, const Paint& paint, const PaintByName& paints, double detail) {
    CheckRows(step, 3, true);
    const double square = std::clamp(step.Number("square", 2), 0.8, 12.0);
    const bool straight = step.Word("straight"), facets = step.Word("facets");
    const double floor = step.Number("floor", -1e9); // cut off flat below this height
    const std::vector<Band> bands = ReadBands(step, paints);
    const std::vector<double> place = Column(step, 0, 0);
    const auto squares = [](std::vector<double> v) {
        for (double& x : v) x *= x; // a round end rises like a root: its square is a straight line
        return v;
    };
    // Squares are interpolated and the root is taken afterwards: between half widths 0 and 2 the
    // middle comes to the root of 2, about 1.41, where a straight line would give 1.
    const Curve width(place, squares(Column(step, 1, 0))), height(place, squares(Column(step, 2, 0))),
        centre(place, Column(step, 3, 0));

    // Straight hulls keep the rows as stations, and the loop below relies on that when it reads
    // step.rows[i].
    std::vector<double> stations = place;
    if (!straight) {
        const int rings = Sides(step.Number("rings", 20), detail, 4);
        stations.clear();
        for (int i = 0; i <= rings; ++i) { // denser at the ends, where the outline bends
            // Mixes even steps with cosine steps: of 20 rings the first lies at about 2 per cent
            // of the length instead of 5.
            const double t = double(i) / rings, even = 0.5 - 0.5 * std::cos(Pi * t);
            stations.push_back(place.front() + (place.back() - place.front()) * (0.35 * t + 0.65 * even));
        }
    }
    const std::vector<double> angles = Angles(Sides(step.Number("sides", 20), detail, 4), bands, square);
    std::vector<double> heights;
    for (const double angle : angles) heights.push_back(Power(std::sin(angle), 2 / square));
    std::vector<Ring> rings;
    int smooth = 0;
    for (size_t i = 0; i < stations.size(); ++i) {
        const double z = stations[i];
        // The curve's value is kept from falling below zero before the root is taken.
        const double w = straight ? step.rows[i][1] : std::sqrt(std::max(width(z), 0.0)),
                     h = straight ? step.rows[i][2] : std::sqrt(std::max(height(z), 0.0)),
                     c = straight ? (step.rows[i].size() > 3 ? step.rows[i][3] : 0) : centre(z);
        Ring ring;
        for (size_t a = 0; a < angles.size(); ++a)
            ring.points.push_back({w * Power(std::cos(angles[a]), 2 / square), std::max(c + h * heights[a], floor), z});
        // Straight shapes have an edge at every ring but where two cones meet at a flat angle.
        const bool edge = straight && !step.Word("smooth");
        // A new number at each ring parts the skin there; otherwise the whole skin shares group 0.
        ring.smooth = edge ? ++smooth : smooth;
        rings.push_back(std::move(ring));
    }
    std::vector<Face> faces;
    AddSkin(faces, rings, heights, bands, paint, true);
    // Replaces the groups of skin and ends alike: faces 0 and 1 get 10000, faces 2 and 3 get
    // 10001.
    if (facets)
        for (size_t i = 0; i < faces.size(); ++i) faces[i].smooth = 10000 + int(i / 2);
    return faces;
}

// Rows hold the height, half the length along z, half the width and optionally a shift along z.
// Only the top is closed; the bottom stays open.
std::vector<Face> Tower(const art::Step& step, const Paint& paint, const PaintByName& paints, double detail) {
    CheckRows(step, 3, true);
    const std::vector<Band> bands = ReadBands(step, paints);
    const double tail = std::clamp(step.Number("tail", 1), 0.0, 1.0); // 1: ends in an edge, 0: as round as the front
    const bool facets = step.Word("facets");
    // An even count puts one point at the very front and one at the very back.
    const int sides = Sides(step.Number("sides", 16), detail, 6) / 2 * 2;
    // Keeps the division below from failing when all rows have the same height.
    const double low = step.rows.front()[0], high = std::max(step.rows.back()[0], low + 1e-6);
    std::vector<Face> faces;
    std::vector<Ring> rings;
    for (const std::vector<double>& row : step.rows) {
        Ring ring;
        for (int s = 0; s < sides; ++s) {
            const double angle = 2 * Pi * s / sides, along = std::cos(angle), across = std::sin(angle);
            // Only the rear half is narrowed. With tail 1, a point 45 degrees off the stern keeps
            // about 0.43 of its width, so x falls from 0.71 to 0.30 of the half width.
            const double narrow = along < 0 ? 1 - tail * std::pow(-along, 1.6) : 1;
            ring.points.push_back({row[2] * across * narrow, row[0], row[1] * along + (row.size() > 3 ? row[3] : 0)});
        }
        rings.push_back(std::move(ring));
    }
    for (size_t r = 0; r + 1 < rings.size(); ++r) {
        // Maps the middle of two rows to -1 to 1 over the whole tower: rows at 0, 2 and 4 give
        // -0.5 and 0.5.
        const double middle = ((step.rows[r][0] + step.rows[r + 1][0]) / 2 - low) / (high - low) * 2 - 1;
        for (int s = 0; s < sides; ++s) {
            const int next = (s + 1) % sides;
            AddQuad(faces, rings[r].points[s], rings[r].points[next], rings[r + 1].points[next], rings[r + 1].points[s],
                    BandAt(bands, middle, paint), facets ? int(r * sides) + s : 0);
        }
    }
    const std::vector<Vec3>& top = rings.back().points;
    // Asks at 0.99 because limits are excluded: a stripe that ends at 1 still colours the top.
    for (int s = 1; s + 1 < sides; ++s)
        AddTriangle(faces, top[0], top[s], top[s + 1], BandAt(bands, 0.99, paint), 9000);
    return faces;
}

// A diamond section that thins to 0.55 of its thickness at the tip and is open at the root. With
// the defaults the root runs from z 2 to -2 and the tip from 0 to -2, so the rear edge stands
// upright.
std::vector<Face> Fin(const art::Step& step, const Paint& paint) {
    const double root = step.Number("root", 4) / 2, tip = step.Number("tip", 2) / 2, span = step.Number("span", 4),
                 sweep = step.Number("sweep", 1), thick = step.Number("thick", 0.5) / 2;
    const Vec3 low[] = {{0, 0, root}, {thick, 0, 0}, {0, 0, -root}, {-thick, 0, 0}};
    const double slim = thick * 0.55;
    const Vec3 high[] = {{0, span, tip - sweep}, {slim, span, -sweep}, {0, span, -tip - sweep}, {-slim, span, -sweep}};
    std::vector<Face> faces;
    for (int i = 0; i < 4; ++i) AddQuad(faces, low[i], low[(i + 1) % 4], high[(i + 1) % 4], high[i], paint, i);
    AddQuad(faces, high[0], high[1], high[2], high[3], paint, 5);
    return faces;
}

// Stands on height 0 instead of being centred on it. The two numbers of "top" scale the upper face
// in x and z: 0.5 and 1 halve its width only, and two zeros make a pyramid whose top face drops
// out.
std::vector<Face> Box(const art::Step& step, const Paint& paint) {
    const std::vector<double> size = step.Numbers("size", 3, {1, 1, 1}), top = step.Numbers("top", 2, {1, 1});
    const double x = size[0] / 2, z = size[2] / 2;
    const Vec3 low[] = {{x, 0, z}, {x, 0, -z}, {-x, 0, -z}, {-x, 0, z}};
    Vec3 high[4];
    for (int i = 0; i < 4; ++i) high[i] = {low[i].x * top[0], size[1], low[i].z * top[1]};
    std::vector<Face> faces;
    for (int i = 0; i < 4; ++i) AddQuad(faces, low[i], low[(i + 1) % 4], high[(i + 1) % 4], high[i], paint, i);
    AddQuad(faces, high[0], high[1], high[2], high[3], paint, 4);
    AddQuad(faces, low[3], low[2], low[1], low[0], paint, 5);
    return faces;
}

// The end radius defaults to the first one; an end of 0 gives a cone.
std::vector<Face> Rod(const art::Step& step, const Paint& paint, double detail) {
    const std::vector<double> from = step.Numbers("from", 3, {0, 0, 0}), to = step.Numbers("to", 3, {0, 1, 0});
    const double radius = step.Number("radius", 0.2), end = step.Number("end", radius);
    const int sides = Sides(step.Number("sides", 7), detail, 3);
    // Two axes square to the rod carry its rings. A nearly upright rod is crossed with x instead
    // of y, as the cross product of parallel directions is zero. The order of the products makes
    // the skin look outwards whichever way the rod points.
    const Vec3 a{from[0], from[1], from[2]}, b{to[0], to[1], to[2]},
        along = Normal(b - a), side = Normal(Cross(std::abs(along.y) < 0.9 ? Vec3{0, 1, 0} : Vec3{1, 0, 0}, along)),
        other = Cross(along, side);
    std::vector<Ring> rings(2);
    for (int s = 0; s < sides; ++s) {
        const double angle = 2 * Pi * s / sides;
        const Vec3 out = side * std::cos(angle) + other * std::sin(angle);
        rings[0].points.push_back(a + out * radius);
        rings[1].points.push_back(b + out * end);
    }
    std::vector<Face> faces;
    // The zeros matter only by their number, which tells AddSkin how many sides there are.
    AddSkin(faces, rings, std::vector<double>(sides, 0), {}, paint, false);
    return faces;
}

// Value noise over whole numbers, blended; enough for stones.
double Roughness(Vec3 p, int seed) {
    // Scrambles a grid point and the seed into a fixed value from -1 to just under 1, so a recipe
    // gives the same stone each time. Unsigned numbers are needed, as the products overflow and
    // have to wrap.
    const auto corner = [seed](int x, int y, int z) {
        uint32_t h =
            uint32_t(x) * 374761393u + uint32_t(y) * 668265263u + uint32_t(z) * 2147483647u + uint32_t(seed) * 974711u;
        h = (h ^ (h >> 13)) * 1274126177u;
        return ((h ^ (h >> 16)) & 0xffff) / 32768.0 - 1;
    };
    // floor, not a plain cast, keeps the fraction within 0 to 1 below zero: -0.3 lies in cell -1
    // at 0.7.
    const int x = int(std::floor(p.x)), y = int(std::floor(p.y)), z = int(std::floor(p.z));
    // Flat at both ends, so no crease shows where two cells meet.
    const auto ease = [](double t) { return t * t * (3 - 2 * t); };
    const double u = ease(p.x - x), v = ease(p.y - y), w = ease(p.z - z);
    double sum = 0;
    // The bits of i choose the cell's corner in x, y and z. The eight weights add up to 1, so the
    // sum stays between -1 and 1.
    for (int i = 0; i < 8; ++i)
        sum += corner(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2)) * (i & 1 ? u : 1 - u) * (i & 2 ? v : 1 - v) *
               (i & 4 ? w : 1 - w);
    return sum;
}

// A ball of rows and sides whose points are pushed in and out by noise; it is centred on the
// origin.
std::vector<Face> Rock(const art::Step& step, const Paint& paint, const PaintByName& paints, double detail) {
    const std::vector<double> size = step.Numbers("size", 3, {2, 2, 2});
    const double rough = step.Number("rough", 0.3), grain = step.Number("grain", 1.6), flat = step.Number("flat", -1e9);
    const int seed = int(step.Number("seed", 1)), sides = Sides(step.Number("sides", 14), detail, 5),
              rows = std::max(3, sides / 2);
    const bool smooth = step.Word("smooth");
    const std::vector<Band> bands = ReadBands(step, paints);
    const auto point = [&](int row, int side) {
        // The remainder makes the last side end on exactly the points of the first, leaving no
        // gap. Odd rows are turned by half a side to stagger the triangles.
        const double up = Pi * row / rows - Pi / 2, turn = 2 * Pi * (side % sides + row % 2 * 0.5) / sides;
        const Vec3 d{std::cos(up) * std::cos(turn), std::sin(up), std::cos(up) * std::sin(turn)};
        // The second noise is finer and half as strong. Together they reach at most 1.5, so rough
        // 0.3 keeps the factor between 0.55 and 1.45.
        const double grow = 1 + rough * (Roughness(d * grain + Vec3{7, 7, 7}, seed) +
                                         0.5 * Roughness(d * (grain * 2.3) + Vec3{3, 9, 5}, seed + 1));
        return Vec3{d.x * size[0] / 2 * grow, std::max(d.y * size[1] / 2 * grow, flat), d.z * size[2] / 2 * grow};
    };
    std::vector<Face> faces;
    for (int row = 0; row < rows; ++row)
        for (int side = 0; side < sides; ++side) {
            const Vec3 a = point(row, side), b = point(row, side + 1), c = point(row + 1, side + 1),
                       d = point(row + 1, side);
            // The mean of two heights over half the size, shortened: both halves cancel out.
            const Paint& own = BandAt(bands, (a.y + c.y) / size[1], paint);
            // The running count gives each triangle a group of its own, for hard edges.
            AddTriangle(faces, a, d, c, own, smooth ? 0 : int(faces.size()));
            AddTriangle(faces, a, c, b, own, smooth ? 0 : int(faces.size()));
        }
    return faces;
}

// Rows hold a centre point and half the width along x, and may run in any direction.
std::vector<Face> Leaf(const art::Step& step, const Paint& paint) {
    CheckRows(step, 4, false);
    std::vector<Face> faces;
    for (size_t i = 0; i + 1 < step.rows.size(); ++i) {
        const std::vector<double>&a = step.rows[i], &b = step.rows[i + 1];
        const Vec3 al{a[0] - a[3], a[1], a[2]}, ar{a[0] + a[3], a[1], a[2]}, bl{b[0] - b[3], b[1], b[2]},
            br{b[0] + b[3], b[1], b[2]};
        AddQuad(faces, al, ar, br, bl, paint, 0);
        // The same quad turned round, so the leaf shows from behind too; its own group parts the
        // two sides.
        AddQuad(faces, ar, al, bl, br, paint, 1);
    }
    return faces;
}

// Blades stand around the z axis, each made of three triangles per side, with a tapering rod as
// the hub.
std::vector<Face> Screw(const art::Step& step, const Paint& paint, double detail) {
    const double radius = step.Number("radius", 2), wide = radius * step.Number("wide", 0.36);
    const int blades = int(step.Number("blades", 5));
    if (blades < 2 || blades > 12) step.Fail("a screw has 2 to 12 blades");
    std::vector<Face> faces;
    for (int i = 0; i < blades; ++i) {
        const double angle = 2 * Pi * i / blades;
        const auto at = [&](double out, double across, double along) {
            // Across is a length along the arc, so it is divided by the distance from the axis:
            // -0.252 at 1.4 turns by -0.18 radians. The least of 0.1 limits the turn close to the
            // axis.
            const double turn = angle + across / std::max(out, 0.1);
            return Vec3{out * std::cos(turn), out * std::sin(turn), along};
        };
        const Vec3 a = at(radius * 0.16, -wide * 0.3, wide * 0.4), b = at(radius * 0.16, wide * 0.3, -wide * 0.4),
                   c = at(radius * 0.7, -wide * 0.35, wide * 0.45), d = at(radius * 0.7, wide * 0.9, -wide * 0.4),
                   e = at(radius, wide * 0.55, 0);
        for (const bool back : {false, true}) {
            const auto add = [&](const Vec3& p, const Vec3& q, const Vec3& r) {
                // The back swaps two corners to look the other way. Blade 0 uses groups 0 and 1,
                // blade 1 uses 2 and 3.
                AddTriangle(faces, p, back ? r : q, back ? q : r, paint, i * 2 + back);
            };
            add(a, c, b);
            add(b, c, d);
            add(c, e, d);
        }
    }
    art::Step hub;
    hub.values = {{"from", "0,0," + std::to_string(wide * 0.6)},
                  {"to", "0,0," + std::to_string(-wide * 1.1)},
                  {"radius", std::to_string(radius * 0.2)},
                  {"end", std::to_string(radius * 0.06)}};
    // Extra detail adds no sides to the hub, which has 7 at most.
    const std::vector<Face> middle = Rod(hub, paint, std::min(detail, 1.0));
    for (Face face : middle) {
        // Lifts the hub's groups clear of the blades', which end at 23.
        face.smooth += 100;
        faces.push_back(face);
    }
    return faces;
}

} // namespace

// Fin, box, rod, leaf and screw take no bands, and fin, box and leaf ignore detail.
std::vector<Face> MakeShape(const art::Step& step, const Paint& paint, const PaintByName& paints, double detail) {
    if (step.verb == "hull") return Hull(step, paint, paints, detail);
    if (step.verb == "tower") return Tower(step, paint, paints, detail);
    if (step.verb == "fin") return Fin(step, paint);
    if (step.verb == "box") return Box(step, paint);
    if (step.verb == "rod") return Rod(step, paint, detail);
    if (step.verb == "rock") return Rock(step, paint, paints, detail);
    if (step.verb == "leaf") return Leaf(step, paint);
    if (step.verb == "screw") return Screw(step, paint, detail);
    // No value follows, so this relies on Fail not returning.
    step.Fail("there is no step \"" + step.verb + "\"");
}

} // namespace shipwright
