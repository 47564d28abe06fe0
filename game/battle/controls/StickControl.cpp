/*
 * Looks up touches by id and makes a control value from one of them. A frame either follows the
 * held finger or releases a lost one and looks for a touch that has just begun. Such a touch is
 * only claimed at first; its value comes from the next frame on, once it counts as held. Slide
 * mode and stick mode part in `Follow`.
 */
#include "game/battle/controls/StickControl.h"

#include "engine/core/Time.h"
#include "engine/maths/Maths.h"
#include "engine/platform/Device.h"
#include "engine/render/Screen.h"
#include "engine/ui/layout/UiTransform.h"
#include "game/battle/hud/controls/VerticalThrottleControl.h"

using engine::Touch, engine::TouchPhase;

// The pointer leads into the input's own list, so use it at once and do not keep it.
const Touch* InputHelper::GetTouchById(int id) {
    const std::vector<Touch>& touches = engine::Input::Touches();
    auto found = std::ranges::find(touches, id, &Touch::Id);
    return found == touches.end() ? nullptr : &*found;
}

const Touch* InputHelper::GetHeldTouch(int id) {
    const Touch* touch = GetTouchById(id);
    return touch && (touch->Phase == TouchPhase::Moved || touch->Phase == TouchPhase::Stationary) ? touch : nullptr;
}

void StickControl::OnStarted() {
    // A screen 1080 pixels high and a share of 0.1 give 108 pixels. This is worked out once, at
    // the start.
    _absoluteMaxStickTravel = _screenHeightRelativeMaxTravel * engine::Screen::Size().y;
    UpdateStickOrigin();
}

void StickControl::UpdateStickOrigin() {
    // A fixed stick starts from this stored point, so call this again after the base is moved by
    // layout.
    if (_socle) _fixedStickOrigin = _socle->Place().Position().XY();
}

void StickControl::OnFrame() {
    if (const Touch* held = InputHelper::GetHeldTouch(_touchId)) return Follow(*held);
    if (IsTouchActive()) Release();
    for (const Touch& touch : engine::Input::Touches()) {
        if (!Takes(touch)) continue;
        _touchId = touch.Id;
        _previousTouch = touch.Position;
        _stickOrigin = _isFixed ? _fixedStickOrigin : touch.Position;
        return;
    }
}

bool StickControl::Takes(const Touch& touch) {
    if (touch.Phase != TouchPhase::Began) return false;
    const auto& place = engine::UiTransform::Of(*this);
    Vec2 corner = place.AnchorMin() * engine::Screen::Size(), size = place.AnchorMax() * engine::Screen::Size();
    if (!Rect::Between(corner, corner + size).Contains(touch.Position)) return false;

    // A hidden area does not block touches.
    auto liesOn = [&](const Ref<engine::UiTransform>& area) {
        return area && area->Owner().IsActiveInHierarchy() && area->Contains(touch.Position);
    };
    if (_verticalThrottleControl && liesOn(_verticalThrottleControl->Detector())) return false;
    if (liesOn(_moduleButtonsControl) || liesOn(_aimButtonsControl)) return false;
    // Set only for touches that passed the tests above, and kept for a refused one too.
    _startedOverGUI = engine::Input::IsOverUi(touch.Id);
    return !_startedOverGUI;
}

void StickControl::Follow(const Touch& touch) {
    Update3dtouch(touch);
    // Leaves before the knob and base are used, which is why slide mode can do without them.
    if (_slideMode) {
        _controlValue = GetSlideControlValue(touch);
        return;
    }
    Vec2 offset = touch.Position - _stickOrigin, travel = engine::MoveTowards({}, offset, _absoluteMaxStickTravel);
    // A finger at rest keeps the last value. With a travel of 108, an offset of (0, 216) gives (0,
    // 1). The dead zone zeroes the value, yet the knob still follows the finger.
    if (touch.Phase == TouchPhase::Moved)
        _controlValue =
            _absoluteMaxStickTravel == 0 || offset.Length() < _deadZone ? Vec2() : travel / _absoluteMaxStickTravel;
    ShowStick(true);
    _socle->Place().SetPosition(_stickOrigin);
    _stick->Place().SetPosition(_stickOrigin + travel);
}

void StickControl::Update3dtouch(const Touch& touch) {
    _touch3d = engine::Device::TouchPressure && touch.Pressure == touch.MaxPressure;
}

Vec2 StickControl::GetSlideControlValue(const Touch& touch) {
    // The exchange runs in native mode too, so the stored position stays current if the mode
    // changes.
    Vec2 pixels = touch.Position - std::exchange(_previousTouch, touch.Position);
    // Scales the touch's delta to this frame: 10 pixels over 0.02 seconds count as 5 in a frame of
    // 0.01.
    if (IsNativeTouch) pixels = touch.DeltaTime > 0 ? touch.Delta * (engine::Time::Delta / touch.DeltaTime) : Vec2();
    // Makes motion independent of resolution: 20 pixels on a screen 2160 high count as 10.
    Vec2 motion = pixels * (1080 / engine::Screen::Size().y);
    return motion * _sensivity * SlideSmoothing(motion.Length());
}

// A sudden change of the finger's speed comes through only in part.
float StickControl::SlideSmoothing(float magnitude) {
    float before = std::exchange(_previousSlideMagnitude, magnitude);
    // Both special cases keep the divisions below away from zero.
    if (magnitude == 0) return 1;
    if (before == 0) before = 0.01f;
    float change = magnitude - before;
    // With smoothing 1, a jump from 10 to 20 lets through 10 / (1 + 1) = 5 of the change, so the
    // factor is 15 / 20 = 0.75. With smoothing 0 it is 1.
    return (before + change / (1 + _slideSmoothing * std::abs(change) / before)) / magnitude;
}

void StickControl::Release() {
    _touchId = NoTouch;
    _controlValue = {};
    _touch3d = false;
    ShowStick(false);
}

void StickControl::ShowStick(bool shown) {
    if (!_socle) return;
    _socle->SetActive(shown);
    _stick->SetActive(shown);
}

COMPONENT(StickControl, FIELD(_stick), FIELD(_socle), FIELD(_slideMode), FIELD(_isFixed), FIELD(_deadZone),
          FIELD(_screenHeightRelativeMaxTravel), FIELD(_sensivity), FIELD(_slideSmoothing),
          FIELD(_verticalThrottleControl), FIELD(_moduleButtonsControl), FIELD(_aimButtonsControl),
          PLACED(engine::UiTransform))
