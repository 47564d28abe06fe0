// What one canvas shows. The canvas hands its elements over from the back to the front whenever something in it
// changed, and does nothing at all while nothing did: the buffers stay on the device. Elements join into few draws by
// themselves.
//
//     _drawing->Clear();
//     for (each visible graphic) graphic.item = _drawing->Add(graphic.mesh, graphic.toCanvas, tint, clip);
//
//     // one text changed, no other element moved:
//     if (!_drawing->Replace(graphic.item, graphic.mesh, graphic.toCanvas, tint, clip)) …hand all over again…
#pragma once

#include "engine/render/Mesh2D.h"

#include <memory>

namespace engine {

class Camera;
class Renderer;

ENUM_HERE(UiPlane,
          Overlay, // above all cameras; canvas units are pixels of `Screen::Size()` from the lower left
          Camera,  // a plane that `place` puts before `camera`, drawn by that one only
          World)   // anywhere, drawn by each camera that sees the layer

class UiDrawing : public Referable {
public:
    UiDrawing();
    ~UiDrawing();
    UiDrawing(const UiDrawing&) = delete;

    static inline Vec2 Shift; // moves everything above the cameras, in pixels: the picture shakes

    // Can be written at any time and cost nothing.
    bool visible = true;
    UiPlane plane = UiPlane::Overlay;
    int sortingLayer = 0; // later layers lie on top, then higher orders, then those made later
    int order = 0;
    int layer = 5;      // number of the object's layer, which cameras pick by
    Mat4 place;         // from canvas units to pixels (overlay) or into the world
    Ref<Camera> camera; // for UiPlane::Camera

    void Clear();
    // `toCanvas` leads from the mesh's units to canvas units. What lies outside of `clip` (canvas units) is cut away.
    // The tint multiplies all colours. Returns the element's number for `Replace`.
    int Add(const Mesh2D& mesh, const Mat4& toCanvas, Colour32 tint = {}, const Rect* clip = nullptr);
    // A scene renderer, such as a particle system, that is drawn at this place in the order.
    void Add(Ref<Renderer> renderer);
    // Gives one element a new look in place. False, and nothing changes, when it needs another texture or more room
    // than it had (there is some to spare), or would be drawn out of turn: then hand over all elements again.
    bool Replace(int item, const Mesh2D& mesh, const Mat4& toCanvas, Colour32 tint = {}, const Rect* clip = nullptr);

    int ElementCount() const;
    int DrawCount() const; // draws that it takes
    int TriangleCount() const;

private:
    friend class UiPlanes;
    struct Parts; // the device's side
    std::unique_ptr<Parts> _parts;
};

} // namespace engine
