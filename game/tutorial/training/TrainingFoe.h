// Makes the participant beside it a bot of the training: enters it in the room under its view's number, and leaves it
// so little of its boat's hull and guns that a beginner can't lose.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class TrainingFoe : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    void Weaken();

    String _name = "", _ship = "", _preset = "bot_01";
    int _health = 2000;
    float _guns = 0.05f; // share of the boat's own
    Ref<PlayerController> _vessel;
};
