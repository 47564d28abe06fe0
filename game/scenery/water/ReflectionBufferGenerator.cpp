/*
 * Places the mirror camera before each cull, inverts culling for its draw, and decides frame by
 * frame whether the picture is drawn anew or kept. The steps rely on their order: what the cull
 * step inverts, the step after rendering restores. Enabling and rendering share the counter of
 * kept frames, and a new target restarts it.
 */
#include "game/scenery/water/ReflectionBufferGenerator.h"

#include "engine/render/Draw.h"

COMPONENT(ReflectionBufferGenerator, FIELD(Light, "light"), FIELD(VerticalOffset, "verticalOffset"))

Mat4 ReflectionBufferGenerator::CalculateReflectionMatrix(Vec4 plane) {
    // Takes twice the normal times each plane factor from the matching column, so the normal must
    // have unit length. For the plane (0, 1, 0, 0) only column 1 changes, its y going from 1 to
    // -1, which negates a point's y.
    const Vec4 normal(plane.XYZ(), 0);
    const float factors[] = {plane.x, plane.y, plane.z, plane.w};
    Mat4 matrix;
    for (int column = 0; column < 4; column++) matrix[column] = matrix[column] - normal * (2 * factors[column]);
    return matrix;
}

void ReflectionBufferGenerator::OnCreated() {
    BufferGenerator::OnCreated();
    if (Light) return;
    if (Ref<engine::Object> sun = engine::Scenes::FindNamed("Directional Light")) Light = sun->Find<engine::Light>();
}

void ReflectionBufferGenerator::OnEnabled() {
    BufferGenerator::OnEnabled();
    // The base must have enabled the camera by now, or RefreshRT would return at once. A counter
    // of zero makes the next render fill the new target.
    RefreshRT(true);
    _framesKept = 0;
}

void ReflectionBufferGenerator::OnDisabled() {
    BufferGenerator::OnDisabled();
    CacheReflection = false; // whoever set it watched this view
}

void ReflectionBufferGenerator::OnBeforeCull() {
    static const engine::ShaderName up("_ReflectionUp"), right("_ReflectionRight");
    if (!_source) return;
    BufferGenerator::OnBeforeCull();
    const Vec3 offset(0, VerticalOffset, 0);
    // With an offset of 3.2, a source at y = 10 is lifted to 13.2 and mirrored to -13.2.
    Place().SetPosition(_reflection.Point(_source->Place().Position() + offset));
    Place().SetForward(_reflection.Direction(_source->Place().Forward()));
    _camera->ViewOverride = _source->WorldToCamera() * _reflection * Mat4::Translate(offset);
    // A mirrored view reverses the winding of triangles, so without this the front faces would be
    // culled.
    engine::Draw::InvertCulling(true);
    engine::Shader::SetGlobal(up, Place().Up());
    engine::Shader::SetGlobal(right, Place().Right());
}

void ReflectionBufferGenerator::OnBeforeRender() {
    constexpr int MostFramesKept = 4;
    static const engine::ShaderName direction("_LightDir"), colour("_LightCol");
    // While caching, the counter draws at 0, keeps the picture at 1, 2 and 3, and returns to 0 on
    // reaching 4: one draw in four frames.
    if (RefreshRT(false) || !CacheReflection || _framesKept == MostFramesKept) _framesKept = 0;
    _camera->draws = IsShown() && _framesKept++ == 0;
    if (!Light) return;
    engine::Shader::SetGlobal(direction, Light->Place().Forward());
    engine::Shader::SetGlobal(colour, Light->colour * Light->intensity);
}

void ReflectionBufferGenerator::OnAfterRender() { engine::Draw::InvertCulling(false); }
