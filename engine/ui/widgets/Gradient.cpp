/*
 * Multiplies each vertex's colour by a mix of the four corner colours, weighted by where the
 * vertex lies in the rectangle.
 */
#include "engine/ui/widgets/Gradient.h"

#include "engine/maths/Maths.h"

namespace engine {

void Gradient::SetColours(Colour lowerLeft, Colour upperLeft, Colour upperRight, Colour lowerRight) {
    _lowerLeft = lowerLeft;
    _upperLeft = upperLeft;
    _upperRight = upperRight;
    _lowerRight = lowerRight;
    Redraw();
}

void Gradient::Change(Mesh2D& mesh, const Rect& rect) {
    for (Vertex2D& vertex : mesh.vertices) {
        float x = InverseLerp(rect.x, rect.x + rect.width, vertex.position.x);
        float y = InverseLerp(rect.y, rect.y + rect.height, vertex.position.y);
        // Mixes along the lower and the upper edge first, then between them: at y 0.25 the lower
        // mix counts three quarters.
        vertex.colour =
            vertex.colour * Colour32(Lerp(Lerp(_lowerLeft, _lowerRight, x), Lerp(_upperLeft, _upperRight, x), y));
    }
}

COMPONENT(Gradient, BASE(MeshEffect), FIELD(_lowerLeft), FIELD(_upperLeft), FIELD(_upperRight), FIELD(_lowerRight))

} // namespace engine
