// The row of cards in the middle of a reward's moment. New cards spring up one after the other, and the row shrinks
// when it would be wider than the screen.
#pragma once

#include "engine/core/Behaviour.h"

class CardRow : public engine::Behaviour {
protected:
    void OnLateFrame() override;

private:
    float _spacing = 32;
    int _newestCard = 0; // its object's id
};
