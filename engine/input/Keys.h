// The keys of a keyboard, by their places on an American one. The driver, templates and assets/config/input.json use
// these names. The mouse buttons are keys only while the pointer is captured.
#pragma once

#include "base/Enum.h"

namespace engine {

ENUM_HERE(Key, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Digit0, Digit1,
          Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, Space, Numpad0, Numpad1, Numpad2, Numpad3,
          Numpad4, Numpad5, Numpad6, Numpad7, Numpad8, Numpad9, NumpadPoint, NumpadPlus, NumpadMinus, NumpadTimes,
          NumpadDivide, NumpadEnter, Minus, Equals, Comma, Period, Slash, Semicolon, Quote, Backquote, Backslash,
          LeftBracket, RightBracket, Escape, Enter, Tab, Backspace, Insert, Delete, Home, End, PageUp, PageDown, Up,
          Down, Left, Right, LeftShift, RightShift, LeftCtrl, RightCtrl, LeftAlt, RightAlt, CapsLock, Menu, Pause,
          PrintScreen, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, MouseLeft, MouseRight, Count)

// Those that write something: while a text field has the focus, the game does not see them.
constexpr bool IsTypingKey(Key key) { return key >= Key::A && key <= Key::Space; }

} // namespace engine
