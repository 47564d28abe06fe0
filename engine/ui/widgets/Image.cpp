/*
 * Turns a sprite, or no sprite at all, into the mesh of a rectangle. Build picks the texture and
 * the part of it to show, then leaves the geometry to the builder for the mode. Positions come
 * from the rectangle in its own space, and UnitsPerPixel converts the sprite's pixels for borders,
 * tiles and the size reported to layouts. Setters ask for a redraw when something changed; a new
 * sprite also reports that the content's size may differ.
 */
#include "engine/ui/widgets/Image.h"

#include "engine/ui/canvas/Canvas.h"

namespace engine {

void Image::SetSprite(Ref<engine::Sprite> sprite) {
    if (_sprite == sprite) return;
    _sprite = sprite;
    Redraw();
    ContentResized();
}

void Image::SetOverrideSprite(Ref<engine::Sprite> sprite) {
    if (_overrideSprite == sprite) return;
    _overrideSprite = sprite;
    Redraw();
    ContentResized();
}

void Image::SetNativeSize() {
    if (ShownSprite()) Place().SetSize(ShownSprite()->Size() * UnitsPerPixel());
}

void Image::SetFill(float share) {
    // NaN would pass through the clamp, so shares that are not finite are ignored.
    if (std::isfinite(share)) Set(_fill, std::clamp(share, 0.f, 1.f));
}

void Image::OnFieldsWritten() {
    Graphic::OnFieldsWritten();
    // Values written straight into the fields have not gone through SetFill.
    _fill = std::clamp(_fill, 0.f, 1.f);
    ContentResized();
}

float Image::UnitsPerPixel() const {
    Ref<Canvas> canvas = Canvas::Of(Owner());
    // A canvas with 200 pixels per unit gives 0.5; without a canvas a pixel is one unit.
    return canvas && canvas->PixelsPerUnit() > 0 ? 100 / canvas->PixelsPerUnit() : 1;
}

LayoutSize Image::ContentSize(Axis axis) const {
    const Ref<engine::Sprite>& sprite = ShownSprite();
    if (!sprite) return {};
    SpriteBorder border = sprite->Border();
    // A sliced sprite asks only for its borders, as the middle can shrink to nothing.
    Vec2 size =
        _mode == ImageMode::sliced ? Vec2(border.left + border.right, border.bottom + border.top) : sprite->Size();
    return {0, size[static_cast<int>(axis)] * UnitsPerPixel(), 0};
}

// The largest rectangle of the sprite's shape, in the place that the pivot says.
Rect Image::Fitted(Rect rect) const {
    Vec2 size = ShownSprite() ? ShownSprite()->Size() : Vec2();
    if (!_keepAspect || size.x <= 0 || size.y <= 0) return rect;
    // A sprite of 100 by 50 in a square of 200 gets the scale 2 and becomes 200 by 100; a pivot of
    // 0.5 leaves 50 free below and above.
    float scale = std::min(rect.width / size.x, rect.height / size.y);
    Vec2 room = rect.Size() - size * scale, pivot = Place().Pivot();
    return {rect.x + room.x * pivot.x, rect.y + room.y * pivot.y, size.x * scale, size.y * scale};
}

void Image::Build(Mesh2D& mesh) {
    Rect rect = Place().Rect(), uv{0, 0, 1, 1};
    if (const Ref<engine::Sprite>& sprite = ShownSprite()) {
        mesh.texture = sprite->Page();
        uv = sprite->Uv();
        if (_mode == ImageMode::sliced && sprite->Border() != SpriteBorder()) return BuildSliced(mesh, rect);
        if (_mode == ImageMode::tiled) return BuildTiled(mesh, rect);
        // Reached by simple and filled images, and by sliced ones without borders; the others
        // ignore the aspect.
        rect = Fitted(rect);
    }
    if (_mode == ImageMode::filled)
        BuildFilled(mesh, rect, uv);
    else
        mesh.Quad(rect, uv, {});
}

void Image::BuildSliced(Mesh2D& mesh, Rect rect) const {
    const engine::Sprite& sprite = *ShownSprite();
    SpriteBorder border = sprite.Border();
    Rect uv = sprite.Uv();
    float unit = UnitsPerPixel();
    // Four lines along each axis. Borders that do not fit shrink together.
    float at[2][4], from[2][4];
    for (int axis = 0; axis < 2; axis++) {
        float low = axis ? border.bottom : border.left, high = axis ? border.top : border.right;
        float begin = rect.Min()[axis], size = rect.Size()[axis], pixels = sprite.Size()[axis];
        // Borders of 20 and 20 on a length of 30 get the scale 0.75 if a pixel is one unit: the
        // lines fall at 0, 15, 15 and 30, and the middle is gone.
        float scale = low + high > 0 ? std::min(unit, size / (low + high)) : unit;
        float lines[] = {begin, begin + low * scale, begin + size - high * scale, begin + size};
        float uvBegin = uv.Min()[axis], uvSize = uv.Size()[axis];
        // The texture lines stay at the sprite's true borders, whatever the scale above.
        float uvLines[] = {uvBegin, uvBegin + uvSize * low / pixels, uvBegin + uvSize * (1 - high / pixels),
                           uvBegin + uvSize};
        std::copy_n(lines, 4, at[axis]);
        std::copy_n(uvLines, 4, from[axis]);
    }
    // Row by row from below, so vertex y * 4 + x has its upper neighbour 4 further on. The indices
    // count from 0 and need a mesh without vertices.
    for (int y = 0; y < 4; y++)
        for (int x = 0; x < 4; x++) mesh.vertices.push_back({{at[0][x], at[1][y], 0}, {from[0][x], from[1][y]}, {}});
    for (int y = 0; y < 3; y++)
        for (int x = 0; x < 3; x++) {
            // Cells without width or height are left out.
            if (at[0][x + 1] <= at[0][x] || at[1][y + 1] <= at[1][y]) continue;
            auto corner = static_cast<uint16_t>(y * 4 + x);
            mesh.Triangle(corner, corner + 4, corner + 5);
            mesh.Triangle(corner + 5, corner + 1, corner);
        }
}

void Image::BuildTiled(Mesh2D& mesh, Rect rect) const {
    constexpr float MostTiles = 4000;
    const engine::Sprite& sprite = *ShownSprite();
    Rect uv = sprite.Uv();
    Vec2 tile = sprite.Size() * UnitsPerPixel();
    // A tile without size would keep the loops below from ever advancing.
    if (tile.x <= 0 || tile.y <= 0 || rect.width <= 0 || rect.height <= 0) return;
    float tiles = (rect.width / tile.x + 1) * (rect.height / tile.y + 1);
    // Larger tiles bound the mesh: for 16000 both sides grow 2.2 times, which leaves about 3300.
    // The extra tenth makes up for the added 1 per axis, which does not shrink.
    if (tiles > MostTiles) tile *= std::sqrt(tiles / MostTiles) * 1.1f;
    for (float y = 0; y < rect.height; y += tile.y)
        for (float x = 0; x < rect.width; x += tile.x) {
            // The last tile is cut, and its texture with it: on a width of 100, the second tile of
            // 64 is 36 wide and shows 36/64 of the sprite.
            Vec2 size{std::min(tile.x, rect.width - x), std::min(tile.y, rect.height - y)};
            mesh.Quad({rect.x + x, rect.y + y, size.x, size.y},
                      {uv.x, uv.y, uv.width * size.x / tile.x, uv.height * size.y / tile.y}, {});
        }
}

void Image::BuildFilled(Mesh2D& mesh, Rect rect, Rect uv) const {
    if (_fill <= 0) return;
    if (_fill >= 1) return mesh.Quad(rect, uv, {});
    if (_fillKind == engine::FillKind::radial) return BuildRadial(mesh, rect, uv);
    auto part = [&](Rect whole) {
        if (_fillKind == engine::FillKind::horizontal) {
            float width = whole.width * _fill;
            return Rect{_fillOrigin == engine::FillOrigin::right ? whole.x + whole.width - width : whole.x, whole.y,
                        width, whole.height};
        }
        float height = whole.height * _fill;
        return Rect{whole.x, _fillOrigin == engine::FillOrigin::top ? whole.y + whole.height - height : whole.y,
                    whole.width, height};
    };
    // Rectangle and texture are cut alike, so the picture is uncovered and not squeezed.
    mesh.Quad(part(rect), part(uv), {});
}

// A fan around the middle, along the edge of the rectangle. A turn is measured so that corners lie at odd eighths.
void Image::BuildRadial(Mesh2D& mesh, Rect rect, Rect uv) const {
    auto add = [&](Vec2 at) { // -1 to 1
        Vec2 share = (at + Vec2(1)) / 2;
        mesh.vertices.push_back({{rect.Min() + rect.Size() * share, 0}, uv.Min() + uv.Size() * share, {}});
    };
    auto edge = [](float turn) { // counted clockwise from the top
        Vec2 way{std::sin(turn * 2 * Pi), std::cos(turn * 2 * Pi)};
        // Dividing by the longer component pushes the direction out to the square: an eighth of a
        // turn gives (1, 1), its corner.
        return way / std::max(std::abs(way.x), std::abs(way.y));
    };
    // In the order of FillOrigin: bottom, right, top, left.
    constexpr float starts[] = {0.5f, 0.25f, 0, 0.75f};
    float start = starts[static_cast<int>(_fillOrigin)], sign = _clockwise ? 1.f : -1.f;
    add({});
    add(edge(start));
    // Each start is the middle of an edge, so corners follow after 0.125 and then every 0.25 in
    // both directions. A fill of 0.3 passes one corner and makes two triangles.
    for (float corner = 0.125f; corner < _fill; corner += 0.25f) add(edge(start + sign * corner));
    add(edge(start + sign * _fill));
    // Vertex 0 is the middle, shared by the whole fan; this too relies on a mesh that was empty
    // before.
    for (size_t i = 2; i < mesh.vertices.size(); i++)
        mesh.Triangle(0, static_cast<uint16_t>(i - 1), static_cast<uint16_t>(i));
}

COMPONENT(Image, BASE(Graphic), FIELD(_sprite), FIELD(_overrideSprite), FIELD(_mode), FIELD(_fill), FIELD(_fillKind),
          FIELD(_fillOrigin), FIELD(_clockwise), FIELD(_keepAspect), HANDLER(SetFill), HANDLER(SetNativeSize))

} // namespace engine
