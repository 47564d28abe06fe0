/*
 * Turns sticks, mouse and keys into two vectors a frame, `_movement` and `_aiming`, which others
 * read through the getters. `OnFrame` first decides whether the mouse may look around, since its
 * motion counts only while the pointer is captured. The wish to aim, armed in `_aimTrigger`, takes
 * effect at the end of that frame's work.
 */
#include "game/battle/controls/InputHandler.h"

#include "engine/maths/Maths.h"
#include "engine/render/Screen.h"
#include "engine/ui/canvas/Graphic.h"
#include "engine/ui/canvas/Raycaster.h"
#include "game/battle/controls/ControlsUtilities.h"
#include "game/battle/controls/StickControl.h"
#include "game/battle/hud/frame/UIPanelsBehaviour.h"
#include "game/battle/player/PlayerController.h"
#include "game/core/Utilities.h"

using engine::Input;

void InputHandler::OnStarted() {
    EnableSticks(_isEnabled);
    if (_left) _left->SetFixedStick(false);
    _right->IsNativeTouch = false;
    Input::TouchesAreMouse = false;
}

void InputHandler::OnDisabled() {
    _isAimingActive = false;
    _aiming = {};
}

// The switch is global to the input, so it must be put back for the scenes that follow.
void InputHandler::OnDestroyed() { Input::TouchesAreMouse = true; }

void InputHandler::EnableSticks(bool enabled) {
    _isEnabled = enabled;
    if (_left) _left->SetEnabled(enabled);
    _right->SetEnabled(enabled);
}

void InputHandler::Reset() {
    // Forgets the first spawn, so `LockCursor` refuses until the player is seen spawned again.
    _playerIsSpawned = false;
    _movement = _aiming = {};
}

void InputHandler::OnFrame() {
    constexpr float DegreesPerCount = 0.08f;
    if (MouseLooks()) Input::CapturePointer();
    Vec2 mouse = Input::IsPointerCaptured() ? Input::MouseDelta * DegreesPerCount : Vec2();
    _isAimingActive = _right->IsTouchActive() || mouse != Vec2(); // a resting mouse is a lifted finger
    // With both sensitivities at 1, ten counts of the mouse make 0.8 degrees.
    _aiming = (_right->ControlValue() + mouse) * (_aimingSensivity * ControlsUtilities::Sensitivity());

    if (!Utilities::IsMobilePlatform())
        _movement =
            engine::MoveTowards({}, Vec2(Input::Axis("Horizontal"), Input::Axis("Vertical")) * _pcAxesSencivity, 1);
    else if (_left)
        _movement = _left->ControlValue();
    _aimTrigger.Update();
}

bool InputHandler::LockCursor() {
    if (!_player) _player = PlayerController::GlobalPlayer;
    // `|=` makes this stick: once seen, the spawn counts until `Reset`.
    _playerIsSpawned |= _player && _player->IsSpawned();
    return _playerIsSpawned && _player && !_player->IsDead();
}

bool InputHandler::MouseLooks() {
    static const String playerPanel = "Player";
    return _isEnabled && !Utilities::IsMobilePlatform() && LockCursor() && !NeedsPointer::Any() &&
           !Input::Held("Pointer") && UIPanelsBehaviour::Instance->GetPanel(playerPanel)->present &&
           !engine::Raycaster::HitAt(engine::Screen::Size() / 2);
}

COMPONENT(NeedsPointer)
COMPONENT(InputHandler, FIELD(_aimingSensivity), FIELD(_pcAxesSencivity), FIELD(_left), FIELD(_right),
          FIELD(_isEnabled), HANDLER(EnableSticks))
