// What one canvas shows, kept from frame to frame. Graphics say what changed about them; only that is built and handed
// to the drawing again. A canvas where nothing changed costs nothing.
#pragma once

#include "engine/render/UiDrawing.h"
#include "engine/ui/canvas/Canvas.h"

namespace engine {

class Graphic;
class Renderer;

class Surface {
public:
    explicit Surface(Canvas& canvas) : _canvas(canvas), _drawing(New<UiDrawing>()) {}
    ~Surface();

    void ContentChanged() { _orderChanged = true; }
    void Add(Graphic& changed) { _changed.push_back(&changed); }
    void Remove(Graphic& graphic);

    // In drawing order; empty places are those of graphics that went since.
    struct Shown {
        Graphic* graphic; // none for a particle system
        Ref<Renderer> particles;
        float alpha;
        int clip; // index into `_clips`, -1: none
    };
    const std::vector<Shown>& Order();
    const Rect* ClipOf(const Shown& shown) const {
        return shown.clip < 0 ? nullptr : &_clips[static_cast<size_t>(shown.clip)];
    }

    void Update(); // once a frame
    void PlaceDrawing();
    const UiDrawing& Drawing() const { return *_drawing; }
    int Serial() const { return _serial; }

    // Pixels a unit of a graphic that lies on the canvas by this matrix. One that is drawn larger counts in steps, so
    // that a movement builds its texts anew a few times only; one that shrinks keeps its pixels.
    static float Fineness(const Mat4& toCanvas, float canvasScale);

private:
    struct Above { // what ancestors say
        float alpha = 1;
        int clip = -1;
    };
    Above AboveCanvas();
    void Collect(UiTransform& place, Above above);
    void CollectParticles(const Object& object, Where where);
    void Claim(Graphic& graphic, size_t index);
    bool IsSame(const Shown& now, const Shown& before) const;
    int AddClip(const UiTransform& place, int outer);
    void HandOver();
    bool Replace(Graphic& graphic, const Shown& shown);
    void Rescale();
    bool IsTooCoarse(const Graphic& graphic) const;
    bool PlaceOf(Graphic& graphic); // true when it is another one than before

    Canvas& _canvas;
    Ref<UiDrawing> _drawing;
    std::vector<Shown> _order, _before;
    std::vector<Rect> _clips, _clipsBefore;
    std::vector<Graphic*> _changed;
    Mat4 _toCanvas;   // from the world
    float _scale = 1; // pixels a unit, which texts are built for
    bool _orderChanged = true, _handOver = true;
    int _serial = ++_lastSerial;
    static inline int _lastSerial = 0;
};

} // namespace engine
