/*
 * Keeps one full-screen graphic that draws nothing itself, made when presses or typing first have
 * to be held back and afterwards only switched by its two flags.
 */
#include "engine/debug/DebugShield.h"

#include "engine/input/Input.h"
#include "engine/ui/canvas/Raycaster.h"

namespace engine {

COMPONENT(DebugShield, BASE(Graphic))

Ref<DebugShield> DebugShield::_one;

static Ref<DebugShield> MakeShield() {
    Ref<Object> root = Object::Create("DebugWindows");
    root->KeepAcrossScenes();
    root->Add<Canvas>()->SetOrder(32767);
    root->Add<Raycaster>();
    Ref<Object> area = Object::Create("Shield", root);
    Ref<DebugShield> shield = area->Add<DebugShield>();
    shield->Place().Stretch();
    return shield;
}

void DebugShield::Set(bool takesPresses, bool takesTyping) {
    if (!_one) {
        if (!takesPresses && !takesTyping) return;
        _one = MakeShield();
    }
    _one->_takesPresses = takesPresses;
    // Input hears of typing only when the flag changes, so calling Set in each frame does not
    // start or stop it again.
    if (takesTyping != _one->_takesTyping) takesTyping ? Input::StartTyping(*_one) : Input::StopTyping(*_one);
    _one->_takesTyping = takesTyping;
}

bool DebugShield::IsTyping() { return _one && _one->_takesTyping; }

} // namespace engine
