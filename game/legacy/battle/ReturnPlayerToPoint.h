// Lets a trigger put the local player back on a mark.
#pragma once

#include "engine/core/Component.h"

class ReturnPlayerToPoint : public engine::Component {
public:
    void ReturnPlayer();

private:
    Ref<engine::Transform> _returnPoint; // set in the template
};
