// A part of a picture that the interface shows: an entry of the atlases built from assets/art/sprites/, or a piece of
// any texture. `Uv` is where it lies on its page, from the lower left; the border is what slicing keeps unstretched.
#pragma once

#include "engine/render/Texture.h"

namespace engine {

struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0; // pixels
    bool operator==(const SpriteBorder&) const = default;
};

class Sprite : public Referable {
public:
    // By its name in the atlases. A missing one gives none and a log line.
    static Ref<Sprite> Named(std::string_view name);
    // The numbered small pictures that texts show with <sprite index=3>, or none.
    static Ref<Sprite> Inline(int index);
    static int InlineCount();
    // Hands the large atlases to the device while something is loading: a first use takes a tenth of a second.
    static void WarmUp();

    // Pixels counted from the lower left. Without a rectangle it is the whole texture.
    explicit Sprite(Ref<Texture> page) : Sprite(page, Rect{0, 0, page->Size().x, page->Size().y}) {}
    Sprite(Ref<Texture> page, Rect pixels, SpriteBorder border = {}, String name = "");

    const String& Name() const { return _name; }
    const Ref<Texture>& Page() const { return _page; }
    Vec2 Size() const { return _size; } // pixels
    Rect Uv() const { return _uv; }
    SpriteBorder Border() const { return _border; }

private:
    String _name;
    Ref<Texture> _page;
    Vec2 _size;
    Rect _uv;
    SpriteBorder _border;
};

} // namespace engine
