// Colours the graphic on its object from corner to corner.
#pragma once

#include "engine/ui/widgets/MeshEffect.h"

namespace engine {

class Gradient : public MeshEffect {
public:
    void SetColours(Colour lowerLeft, Colour upperLeft, Colour upperRight, Colour lowerRight);

protected:
    void Change(Mesh2D& mesh, const Rect& rect) override;

private:
    Colour _lowerLeft, _upperLeft, _upperRight, _lowerRight;
};

} // namespace engine
