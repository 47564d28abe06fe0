/*
 * Lays a Catmull-Rom curve through the points and turns shares of its length into places on it.
 * Local works in pieces, from one point to the next, which differ in length; Measure therefore
 * adds up short chords into a table that PieceAt searches. The table is made at the first question
 * and emptied when the points change.
 */
#include "engine/motion/Path.h"

#include "engine/maths/Maths.h"

#include <cmath>

namespace engine {

COMPONENT(Path, FIELD(_points), FIELD(_closed))

void Path::SetPoints(List<Vec3> points) {
    _points = std::move(points);
    _shares.clear();
}

Vec3 Path::Local(float piece) const {
    // A closed path has one more piece, from the last point back to the first: four points give
    // four pieces, or three when open.
    int count = _points.Count(), last = _closed ? count : count - 1;
    if (count == 0) return {};
    int from = std::clamp(static_cast<int>(piece), 0, std::max(last - 1, 0));
    float t = std::clamp(piece - static_cast<float>(from), 0.f, 1.f);
    // The curve needs a neighbour on each side. An open path repeats its end points, a closed one
    // goes round, with `count` added because `i` may be -1.
    auto point = [&](int i) { return _points[_closed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
    Vec3 a = point(from - 1), b = point(from), c = point(from + 1), d = point(from + 2);
    return b + ((c - a) + ((a * 2 - b * 5 + c * 4 - d) + (b * 3 - a - c * 3 + d) * t) * t) * (t / 2);
}

void Path::Measure() const {
    int pieces = _closed ? _points.Count() : _points.Count() - 1;
    _length = 0;
    // The leading 0 also marks a path without pieces as measured.
    _shares = {0};
    Vec3 before = Local(0);
    for (int i = 1; i <= pieces * StepsPerPiece; i++) {
        Vec3 at = Local(static_cast<float>(i) / StepsPerPiece);
        _shares.push_back(_length += (at - before).Length());
        before = at;
    }
    if (_length > 0)
        for (float& share : _shares) share /= _length;
}

float Path::PieceAt(float share) const {
    if (_shares.empty()) Measure();
    // The search begins at the second entry so that `after[-1]` exists. A share halfway between
    // entries 8 and 9 gives (8 + 0.5) / 16, about 0.53 of the first piece.
    auto after = std::lower_bound(_shares.begin() + 1, _shares.end(), std::clamp(share, 0.f, 1.f));
    if (_shares.size() < 2 || after == _shares.end()) return static_cast<float>(_shares.size() - 1) / StepsPerPiece;
    float step = static_cast<float>(after - _shares.begin() - 1);
    return (step + InverseLerp(after[-1], after[0], share)) / StepsPerPiece;
}

float Path::Length() const {
    if (_shares.empty()) Measure();
    return _length;
}
Vec3 Path::PointAt(float share) const { return Place().ToWorld(Local(PieceAt(share))); }

Vec3 Path::DirectionAt(float share) const {
    // Looks half a step to each side. Local holds the far side at the end of the path; if both
    // points coincide, the object's own forward stands in.
    float piece = PieceAt(share), step = 0.5f / StepsPerPiece;
    Vec3 along = Place().ToWorld(Local(piece + step)) - Place().ToWorld(Local(std::max(piece - step, 0.f)));
    return along.Length() > 0 ? along.Normalized() : Place().Forward();
}

} // namespace engine
