// Connects the loggers of spdlog, which network code may use from any thread, with the game's own log.
#pragma once

#include "engine/core/Behaviour.h"

class ConfigureLogBehaviour : public engine::Behaviour {
protected:
    void OnCreated() override;
};
