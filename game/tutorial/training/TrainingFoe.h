// Makes the participant beside it a bot of the training: enters it in the room under its view's number, and leaves it
// so little of its boat's hull and guns that a beginner can't lose. It comes closer and then waits: without a server
// nobody steers it, and it would sail past the player and out of sight.
#pragma once

#include "engine/core/Behaviour.h"

class PlayerController;

class TrainingFoe : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void Weaken();

    String _name = "", _ship = "", _preset = "bot_01";
    int _health = 2000;
    float _guns = 0.05f; // share of the boat's own
    Vec3 _start;
    bool _waits = false;
    Ref<PlayerController> _vessel;
};
