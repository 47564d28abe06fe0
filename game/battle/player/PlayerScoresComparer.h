// Tells lines of a battle's score table apart by their vessel alone, as the hash and the equality of a set.
#pragma once

#include "sharedlogic/layouts/BattleRecords.h"

struct PlayerScoresComparer {
    static bool Equals(const S::PlayerScores& a, const S::PlayerScores& b) { return a.id == b.id; }
    static int32_t GetHashCode(const S::PlayerScores& line) { return line.id; }
};
