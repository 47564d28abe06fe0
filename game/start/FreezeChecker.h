// Notes every frame that took longer than a second, with the scene in which it happened.
#pragma once

#include "engine/core/Behaviour.h"

class FreezeChecker : public engine::Behaviour {
protected:
    void OnFrame() override;
};
