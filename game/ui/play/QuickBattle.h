// One call that starts any battle from the hangar, for tests, tools and developers. It takes the same road as the play
// button, through the lobby and the room's plug-in. A boat that is asked for is bought with money made for it, by
// ordinary commands, and takes the active berth.
//
//     QuickBattle::Start({.what = "capture", .level = "LevelCTP03", .tier = 3});
//
// In a driver file: `battle c1_m0_easy`, or `battle team level=LevelCTP02 tier=4 boatLevel=9`; that step lasts until
// the player's vessel has spawned.
#pragma once

#include "base/String.h"

struct QuickBattle {
    String what = "team"; // "team", "capture", "grab", "survival", "tutorial", or a mission such as "c1_m0_easy"
    String level = "";    // empty: the mission's own, else the first
    int tier = 0;         // of the player's boat; 0: what a mission asks for, else the active boat
    String boat = "";     // or this very boat
    int boatLevel = 0;    // it is upgraded up to this level; 0: what a mission asks for
    bool idleKick = false;
    std::vector<String> modules; // given to the player, and fitted as far as the boat has slots

    static void Start(const QuickBattle& battle); // throws when there is no such battle or boat
};
