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
    static Vec3 ScaleOf(bool on) { return Vec3(on ? 1.2f : 1); }
    static float XOf(bool on) { return on ? 60 : 75; }

    Ref<engine::Toggle> _toggle;
    String _filter = "";
    Ref<UiSubmarineTreeMenuController> _tree;
};

} // namespace Keldrath
