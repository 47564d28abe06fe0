/*
 * Takes a pooled text, writes the damage into it and lets it climb the screen from the projected
 * point of this object's own place. SetupFloatingText has to run first, since OnLateFrame does
 * nothing while no text is held. After that each late frame adds to the offset and places the text
 * again, until the offset reaches its limit and the object returns itself to the pool. OnDisabled
 * restores the text's size and gives it back.
 */
#include "game/battle/hud/ship/FloatingTextHolder.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/ui/canvas/CanvasScaler.h"
#include "engine/ui/widgets/Text.h"
#include "game/core/Utilities.h"

COMPONENT(FloatingTextHolder, FIELD(_floatingTextPrefab), FIELD(_floatingSpeed), FIELD(_offsetToDestroy),
          FIELD(_colorByOffset))

void FloatingTextHolder::SetupFloatingText(float damage, engine::Transform& parent, Colour colour, bool critical) {
    _spawnedText = engine::Pool::Of("UI").Take(_floatingTextPrefab->Name(), {.parent = &parent.Owner()});
    _spawnedText->Place().SetLocalScale(Vec3(1));
    _text = _spawnedText->Find<engine::Text>();
    _text->SetText(Format("{}", static_cast<int>(damage)));
    _text->SetColour(colour);

    // A critical number is twice as large and has twice the way to go, so at the same speed it
    // also stays twice as long.
    float factor = critical ? 2 : 1;
    _baseSize = _text->Size();
    _text->SetSize(_baseSize * factor);
    _offsetOverride = _offsetToDestroy * factor;
    _currOffset = _drop = 0;
    // Placed once without a drop, because WayToFreeLine measures from where the text stands now.
    PlaceText();
    _drop = WayToFreeLine();
    PlaceText();
}

// All numbers rise at one speed, so one that starts below the others stays clear of them.
float FloatingTextHolder::WayToFreeLine() const {
    constexpr float Digits = 2.5f; // a number's width, in its own heights
    const engine::Transform& own = _text->Place();
    const Vec3 start = own.Position();
    const float pixelsAUnit = engine::CanvasScaler::PixelsAUnit();
    float y = start.y;
    for (bool moved = true; std::exchange(moved, false);)
        for (engine::Transform* other : own.Parent()->Children()) {
            if (other == &own || !other->Owner().IsActive()) continue;
            float size = other->Find<engine::Text>()->Size();
            float apart = (size + _text->Size()) / 2 * pixelsAUnit;
            float width = std::max(size, _text->Size()) * Digits * pixelsAUnit;
            Vec3 there = other->Position();
            bool overlaps = std::abs(there.x - start.x) <= width && std::abs(there.y - y) <= apart - 1;
            if (!overlaps) continue;
            // An overlap means that y lies at least a pixel above this line, so y only sinks and
            // the search ends. With both sizes 20 at one pixel a unit, `apart` is 20: a start at
            // 105 beside a number at 100 moves to 80, a drop of 25.
            y = there.y - apart;
            moved = true;
        }
    return start.y - y;
}

void FloatingTextHolder::OnLateFrame() {
    if (!_spawnedText) return;
    _currOffset += engine::Time::Delta * _floatingSpeed;
    if (_currOffset >= _offsetOverride) return engine::Pool::Of("UI").Return(&Owner());
    PlaceText();
}

void FloatingTextHolder::PlaceText() {
    Ref<engine::Camera> camera = Utilities::GetCamera();
    if (!camera) return;
    Vec3 point = camera->WorldToScreen(Place().Position());
    // Behind the camera the projected point is meaningless, so the text turns invisible there but
    // keeps its course.
    _text->SetAlpha(point.z < 0 ? 0 : _colorByOffset.At(_currOffset / _offsetOverride));
    _text->Place().SetPosition({point.x, point.y + _currOffset - _drop, 0});
}

void FloatingTextHolder::OnDisabled() {
    // The text goes back to a shared pool, and without this a critical number would leave it at
    // double size.
    if (_text) _text->SetSize(_baseSize);
    _text = {};
    std::exchange(_spawnedText, {}).Return();
}
