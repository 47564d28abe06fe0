// Glues an interface element to another one.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

namespace TavrinLib::UI {

class Anchor2d : public engine::Behaviour {
protected:
    void OnLateFrame() override;

private:
    Ref<engine::UiTransform> _target;
};

} // namespace TavrinLib::UI
