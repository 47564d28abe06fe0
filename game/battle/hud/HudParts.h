// What every header of the battle's interface needs: the base class, the names of the widgets and battle classes that
// its fields point at, and three small helpers.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "sharedlogic/tables/TableEnums.h"

#include <optional>

namespace engine {
class Animator;
class Button;
class Canvas;
class CanvasGroup;
class Graphic;
class Image;
class ScreenImage;
class ShaderValue;
class Slider;
class SoundClip;
class Sprite;
class Text;
class Toggle;
class UiTransform;
} // namespace engine
namespace TavrinLib::UI {
class Gui;
class SpritesDatabase;
} // namespace TavrinLib::UI
class ILocalization;
class PlayerController;
class ShipBase;
class ShipHardpoint;
class ShipSubsystemBase;

// Whether two teams of players fight each other.
inline bool IsTeamMode(S::RoundType type) {
    using enum S::RoundType;
    return type == TQ_TEAMDEATHMATCH || type == CAPTURE_THE_POINT || type == MP_GRABPOINTS;
}

// For parts of which a battle has one: the first is the instance, a second one destroys its object.
template <class T> void BecomeInstance(Ref<T>& instance, T& part) {
    if (instance && !instance->Owner().IsLeaving())
        part.Owner().Destroy();
    else
        instance = &part;
}

// The value that a label shows: `if (_speed.Becomes(now)) _label->SetText(Format(…));`
template <class T> class LastShown {
public:
    bool Becomes(const T& value) {
        if (_value == value) return false;
        _value = value;
        return true;
    }

private:
    std::optional<T> _value;
};
