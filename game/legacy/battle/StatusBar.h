// What vessels carried before `HealthBar`. Older templates may still name it.
#pragma once

#include "engine/core/Object.h"

class StatusBar : public engine::Component {
public:
    Ref<engine::Object> Root;

    bool IsVisible() const { return true; }
};
