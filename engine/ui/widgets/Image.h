// Shows a sprite: as it is, with borders that keep their width, repeated, or partly, as a bar or a clock hand shows it.
// Without a sprite it is a plain rectangle.
#pragma once

#include "engine/render/Sprite.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/layout/Layout.h"

namespace engine {

ENUM_HERE(ImageMode, simple, sliced, tiled, filled)
ENUM_HERE(FillKind, horizontal, vertical, radial)
// Where filling begins. Horizontal fills go from the left unless this is `right`, vertical ones from below unless
// `top`.
ENUM_HERE(FillOrigin, bottom, right, top, left)

class Image : public Graphic, public ILayoutSized {
public:
    const Ref<engine::Sprite>& Sprite() const { return _sprite; }
    void SetSprite(Ref<engine::Sprite> sprite);
    const Ref<engine::Sprite>& OverrideSprite() const { return _overrideSprite; } // shown in place of the other
    void SetOverrideSprite(Ref<engine::Sprite> sprite);
    const Ref<engine::Sprite>& ShownSprite() const { return _overrideSprite ? _overrideSprite : _sprite; }
    void SetNativeSize(); // a unit for each pixel of the sprite

    ImageMode Mode() const { return _mode; }
    void SetMode(ImageMode mode) { Set(_mode, mode); }
    float Fill() const { return _fill; }
    void SetFill(float share); // 0 to 1, clamped
    engine::FillKind FillKind() const { return _fillKind; }
    void SetFillKind(engine::FillKind kind) { Set(_fillKind, kind); }
    engine::FillOrigin FillOrigin() const { return _fillOrigin; }
    void SetFillOrigin(engine::FillOrigin origin) { Set(_fillOrigin, origin); }
    bool Clockwise() const { return _clockwise; }
    void SetClockwise(bool clockwise) { Set(_clockwise, clockwise); }
    bool KeepAspect() const { return _keepAspect; }
    void SetKeepAspect(bool keep) { Set(_keepAspect, keep); }

    LayoutSize ContentSize(Axis axis) const override;

protected:
    void Build(Mesh2D& mesh) override;
    void OnFieldsWritten() override;

private:
    template <class T> void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Redraw();
    }
    float UnitsPerPixel() const; // of borders and tiles
    Rect Fitted(Rect rect) const;
    void BuildSliced(Mesh2D& mesh, Rect rect) const;
    void BuildTiled(Mesh2D& mesh, Rect rect) const;
    void BuildFilled(Mesh2D& mesh, Rect rect, Rect uv) const;
    void BuildRadial(Mesh2D& mesh, Rect rect, Rect uv) const;

    Ref<engine::Sprite> _sprite, _overrideSprite;
    ImageMode _mode = ImageMode::simple;
    float _fill = 1;
    engine::FillKind _fillKind = engine::FillKind::horizontal;
    engine::FillOrigin _fillOrigin = engine::FillOrigin::bottom;
    bool _clockwise = true;
    bool _keepAspect = false;
};

} // namespace engine
