// Gives a canvas units of its own, so that a screen made for 1920×1080 fits any window. In windows narrower than 4:3
// it is as wide as in those, and higher: screens need that width.
#pragma once

#include "engine/ui/canvas/Canvas.h"

namespace engine {

ENUM_HERE(ScaleMode,
          screen, // as large as `reference`, in one direction
          pixels) // a unit is a pixel

class CanvasScaler : public Switchable {
public:
    ScaleMode Mode() const { return _mode; }
    Vec2 Reference() const { return _reference; }
    float Match() const { return _match; } // 0: the width is as in `reference`, 1: the height
    float PixelsPerUnit() const { return _pixelsPerUnit; }
    void SetMode(ScaleMode mode);
    void SetReference(Vec2 size);
    void SetMatch(float share);
    void SetPixelsPerUnit(float pixels);

    float ScaleFor(Vec2 screen) const;
    static float PixelsAUnit(); // of the screen, for a scaler as it comes

protected:
    void OnEnabled() override { Tell(); }
    void OnDisabled() override { Tell(); }
    void OnFieldsWritten() override { Tell(); }

private:
    void Tell();

    static constexpr Vec2 UsualReference{1920, 1080};
    ScaleMode _mode = ScaleMode::screen;
    Vec2 _reference = UsualReference;
    float _match = 1;
    float _pixelsPerUnit = 100;
};

} // namespace engine
