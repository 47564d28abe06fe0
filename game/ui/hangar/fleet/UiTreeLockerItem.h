// The arrow between two cards of the tech tree. Its colour tells whether the way is open.
#pragma once

#include "game/ui/hangar/fleet/UiSubmarineItem.h"

namespace Keldrath {

class UiTreeLockerItem : public engine::Behaviour {
public:
    const Ref<LockerDef>& Def() const { return _def; }
    void SetView(const UiSubmarineItem& from, const UiSubmarineItem& to);

protected:
    void OnCreated() override;

private:
    String _lockerId = "";
    List<Ref<engine::Image>> _lockersImage;
    Colour _hasColor{0, 1, 0, 1}, _defoultColor, _lockerColor{0.5f, 0.5f, 0.5f, 1};
    Service<Definitions> _definitions;
    Ref<LockerDef> _def;
};

} // namespace Keldrath
