/*
 * Lays a quad along the axes of the camera that is drawing, so the matrix is built anew for each
 * draw list.
 */
#include "engine/render/Billboard.h"

namespace engine {

void Billboard::AddTo(DrawList& list) {
    static const ShaderName tint("_Color");
    // The first two columns of the inverse view are the camera's right and up in the world.
    Vec3 right = list.view->viewInverse[0].XYZ(), up = upright ? Vec3::Up() : list.view->viewInverse[1].XYZ();
    Mat4 matrix;
    matrix[0] = Vec4(right * size.x, 0);
    matrix[1] = Vec4(up * size.y, 0);
    matrix[2] = Vec4(Cross(right, up), 0);
    matrix[3] = Vec4(Place().Position(), 1);
    if (colour != Colour()) Properties.Set(tint, colour);
    list.Add(*engine::Mesh::Named("quad"), SharedMaterial, matrix, Block(), 0, OrderShift);
}

COMPONENT(Billboard, BASE(Renderer), FIELD(size), FIELD(colour), FIELD(upright))

} // namespace engine
