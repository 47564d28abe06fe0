// Makes a glow as wide as the text that it lies behind.
#pragma once

#include "engine/core/Behaviour.h"
#include "engine/ui/layout/UiTransform.h"

class UiLightTextScaler : public engine::Behaviour {
protected:
    void OnStarted() override;

private:
    Ref<engine::UiTransform> _targetTransform;
    Ref<engine::UiTransform> _parent; // has the text; else the target's parent
};
