// Scales a rectangle once so that it fits into its parent.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

namespace Keldrath {

// Scales `target` by the larger or the smaller one of the two ratios between it and its parent.
void ScaleToParent(engine::UiTransform& target, const Ref<engine::UiTransform>& parent, bool covers, bool onlyX);

class AnyObjectScaler : public engine::Behaviour {
public:
    void SetImageScale();

protected:
    void OnStarted() override { SetImageScale(); }

private:
    Ref<engine::UiTransform> _target, _parent; // without a parent set, the target's own
    bool _onlyX = false;
};

} // namespace Keldrath
