// Takes its object out of the scene on phones and tablets.
#pragma once

#include "engine/core/Component.h"

class DisableOnMobile : public engine::Component {
public:
    bool DestroyGameObject = false; // else it is only switched off

protected:
    void OnCreated() override;
};
