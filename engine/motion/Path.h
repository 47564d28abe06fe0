// A smooth way through points of a level, given in the space of its object. A share of 0 is its beginning, 1 its end,
// and equal shares are equal distances.
#pragma once

#include "engine/core/Behaviour.h"

namespace engine {

class Path : public Component {
public:
    const List<Vec3>& Points() const { return _points; }
    void SetPoints(List<Vec3> points);
    float Length() const;
    Vec3 PointAt(float share) const;     // in the world
    Vec3 DirectionAt(float share) const; // of length 1

protected:
    void OnFieldsWritten() override { _shares.clear(); }

private:
    static constexpr int StepsPerPiece = 16;
    Vec3 Local(float piece) const; // whole numbers are the points
    float PieceAt(float share) const;
    void Measure() const;

    List<Vec3> _points;
    bool _closed = false;
    mutable std::vector<float> _shares; // of the length, StepsPerPiece for each piece
    mutable float _length = 0;
};

} // namespace engine
