/*
 * Turns a held key into a synthetic finger on the control. Each frame OnFrame compares the
 * action's key with the finger it keeps: a fresh press puts one down at a point that
 * ReachablePoint found, and a release lifts it there. Changing the action or being disabled
 * cancels the press instead. The label is written again when play changes between fingers and
 * keys.
 */
#include "engine/ui/widgets/Shortcut.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/text/Translated.h"
#include "engine/ui/canvas/Canvas.h"
#include "engine/ui/canvas/Raycaster.h"
#include "engine/ui/widgets/Text.h"

#include <SDL.h>

namespace engine {

// Russian and Greek letters stand beside Latin ones on the key, and the game's texts name those.
String Shortcut::Caption(Key key) {
    if (key == Key::None) return "";
    if (key == Key::MouseLeft) return "LMB";
    if (key == Key::MouseRight) return "RMB";
    if (key >= Key::A && key <= Key::Z) {
        int place = SDL_SCANCODE_A + static_cast<int>(key) - static_cast<int>(Key::A);
        SDL_Keycode printed = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(place));
        // Small letters lie 32 above capitals: where W sits, a French layout gives 'z', 122, and
        // 122 - 32 = 90 is 'Z'. Other characters fall through to the key's own name.
        if (printed >= SDLK_a && printed <= SDLK_z) return String(std::string(1, static_cast<char>(printed - 32)));
    }
    return String(EnumText(key)).Replace("Digit", "");
}

void Shortcut::SetAction(const String& action) {
    Lift(Pointer::Cancel);
    _action = action;
    ShowKey();
}

void Shortcut::ShowKey() {
    _byFinger = Input::ByFinger;
    if (!_label) return;
    String caption = _byFinger || _action.IsNullOrEmpty() ? "" : Caption(Input::KeyOf(_action));
    _label->SetText(Translated(caption));
}

void Shortcut::OnFrame() {
    constexpr int KeyboardFinger = -1;
    if (_byFinger != Input::ByFinger) ShowKey();
    if (_action.IsNullOrEmpty()) return;
    if (!Input::Held(_action)) return Lift(Pointer::Up);
    if (_finger || !Input::Pressed(_action)) return;
    std::optional<Vec2> point = ReachablePoint();
    if (!point) return;
    _pressedAt = *point;
    Pointer finger(KeyboardFinger); // no member yet: the control may switch this object off
    finger.Move(_pressedAt, Pointer::Down);
    _finger = std::move(finger);
    // If the press disabled this object, OnDisabled found no finger to lift yet, so it has to be
    // cancelled here.
    if (!IsOn()) Lift(Pointer::Cancel);
}

void Shortcut::Lift(Pointer::Press how) {
    // Emptied before the finger moves, since the control may react by disabling this object, and
    // that second Lift must find nothing.
    std::optional<Pointer> finger = std::exchange(_finger, std::nullopt);
    if (!finger) return;
    finger->Move(_pressedAt, how);
    finger->Leave();
}

std::optional<Vec2> Shortcut::ReachablePoint() const {
    const UiTransform& place = UiTransform::Of(*this);
    Ref<Canvas> canvas = Canvas::RootOf(Owner());
    if (!canvas) return {};
    Camera* camera = canvas->Kind() == CanvasKind::overlay ? nullptr : canvas->Camera();
    // The middle first, then halfway to each side, so a partly covered control can still be
    // pressed where it is free.
    for (Vec2 share : {Vec2(0.5f, 0.5f), Vec2(0.25f, 0.5f), Vec2(0.75f, 0.5f), Vec2(0.5f, 0.25f), Vec2(0.5f, 0.75f)}) {
        Vec3 world = place.ToWorld(place.Rect().Min() + place.Rect().Size() * share);
        Vec2 point = (camera ? camera->WorldToScreen(world) : world).XY();
        if (Ref<Graphic> hit = Raycaster::HitAt(point); hit && hit->Place().IsBelow(place)) return point;
    }
    return {};
}

COMPONENT(Shortcut, FIELD(_action), FIELD(_label), PLACED(UiTransform))

} // namespace engine
