// Tells how much a match moves: whether its boats lie still, leave the side lanes empty or crowd together.
#pragma once

#include "base/Map.h"
#include "base/Vec.h"

class PlayerController;

class MovementWatch {
public:
    void Look(float seconds); // every so many seconds, from the time on when both sides have met

    float Longest = 0;   // seconds that one vessel lay still, outside objectives
    String Worst;        // who, and where
    int Still() const;   // per cent of the time that living vessels lie still
    int Side() const;    // per cent of the time in the middle third of the level that they spend in its side lanes
    int Crowded() const; // per cent of the pairs of mates that lie inside each other

private:
    struct Share {
        int of = 0, all = 0;
        void Count(bool counts) { ++all, of += counts; }
        int Percent() const { return all == 0 ? 0 : (100 * of + all / 2) / all; }
    };
    struct Track {
        Vec3 position;
        float stillFor = 0; // seconds
    };
    void Follow(const PlayerController& vessel, float seconds);

    Share _still, _side, _crowded;
    Map<int, Track> _tracks; // of living vessels, by view
};
