// What the panels of guard and escort missions share: a bar of the mission's progress, the hull of the ship that the
// player protects, and a line that warns about it.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"

class FireableBase;
class ILocalization;
namespace engine {
class Slider;
class Text;
} // namespace engine

class SpecialShipPanel : public engine::Behaviour {
protected:
    static constexpr float LowHealth = 0.15f;

    static Ref<FireableBase> FindSpecialShipsHull(); // none until it has spawned
    void ShowWarning(const char* key);               // none: hides it

    Ref<engine::Slider> _slider;

private:
    Ref<engine::Text> _warningText;
    Ref<engine::Object> _warningObj;
    std::string_view _shownWarning;
    Service<ILocalization> _localization;
};
