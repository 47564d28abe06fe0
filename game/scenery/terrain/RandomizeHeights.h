// A seabed that changes from battle to battle: once the room's properties are there, it seeds the shared generator with
// the room's seed, writes two octaves of noise over the active terrain, and has the PlaceObjectsInSpheres beside it
// strew its objects. Nothing is sent: all players make the same draws in the same order, so that order must stay.
#pragma once

#include "engine/core/Behaviour.h"

class RandomizeHeights : public engine::Behaviour {
public:
    Event<> OnGenerated;
    void Generate(); // from the generator as it is now

protected:
    void OnStarted() override { StartRoutine(GenerateForRoom()); }

private:
    engine::Routine GenerateForRoom();

    float _height0Scale = 0.2f, _height1Scale = 0.2f; // shares of the terrain's height
    Vec2 _perlin0Uv, _perlin1Uv;                      // steps through the noise, for each row and column
};
