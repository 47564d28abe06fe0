// Gives the terrain on its object the heights of a level: dunes, a rim of rock around the field, then each stroke. It
// also tells the shaders the level's three ground colours. Strokes and noise come again half a turn around the middle,
// so neither team has the better side.
#pragma once

#include "engine/core/Behaviour.h"

// Draws the ground to a height along a line: a ridge, a channel, a mound, a basin.
struct Stroke {
    std::vector<Vec2> along;
    float to = -100;
    float width = 30, slope = 60; // flat within `width`, back to what was there after `slope` more
    float crags = 1;              // 0: smooth sand

    float DistanceTo(Vec2 p) const;
};

class Seabed : public engine::Behaviour {
protected:
    void OnCreated() override;

private:
    float HeightAt(Vec2 p) const;

    float _floor = -200, _dunes = 20, _rim = -70, _seed = 1;
    Colour _sand, _rock, _growth;
    std::vector<Stroke> _strokes;
};
