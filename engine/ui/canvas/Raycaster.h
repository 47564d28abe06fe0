// Finds the element under a screen point. A canvas takes pointers only while it has one of these.
#pragma once

#include "engine/ui/canvas/Canvas.h"

namespace engine {

class Raycaster : public Switchable {
public:
    // The front element that takes pointers there, on all canvases, or none.
    static Ref<Graphic> HitAt(Vec2 screenPoint);

    bool IgnoreReversed() const { return _ignoreReversed; } // elements seen from behind are not hit
    void SetIgnoreReversed(bool on) { _ignoreReversed = on; }
    int BlockingObjects() const { return _blockingObjects; } // only kept: scene objects never block
    void SetBlockingObjects(int kinds) { _blockingObjects = kinds; }

private:
    static Graphic* HitOn(Canvas& canvas, Vec2 screenPoint);

    bool _ignoreReversed = true;
    int _blockingObjects = 0;
};

} // namespace engine
