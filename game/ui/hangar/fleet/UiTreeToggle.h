// One filter of the tech tree.
#pragma once

#include "engine/ui/widgets/Toggle.h"
#include "game/ui/hangar/fleet/UiSubmarineTreeMenuController.h"

namespace Keldrath {

class UiTreeToggle : public engine::Behaviour {
public:
    void OnToggle(bool on);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<engine::Toggle> _toggle;
    String _filter = "";
    Ref<UiSubmarineTreeMenuController> _tree;
};

} // namespace Keldrath
