// Finds the longest time that any living bot wanted to move and got nowhere.
#pragma once

#include "base/Map.h"
#include "base/Vec.h"

class PlayerController;

class StuckWatch {
public:
    void Look(); // a few times a second

    float Longest = 0; // seconds
    String Worst = ""; // who it was, and where

private:
    struct Anchor {
        Vec3 position;
        float time = 0;
    };
    static bool WantsToMove(const PlayerController& vessel);

    Map<int, Anchor> _anchors; // by view: where it last got to
};
