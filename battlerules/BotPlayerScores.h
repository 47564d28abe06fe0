// A bot's score sheet. Bots have no player whose properties could hold it, so the room keeps one for each in its
// "BOT_SCORES" table; the master writes them.
#pragma once

#include "base/Bytes.h"
#include "battlerules/CustomProperties.h"

#include <optional>

class BotPlayerScores {
public:
    int16_t team = 0;
    int16_t kills = 0;
    int16_t deaths = 0;
    int16_t assists = 0;
    int16_t rank = 0;
    int16_t points = 0;
    float totalDamageDealt = 0;
    float totalDamageTaken = 0;
    int16_t misslesDamageCount = 0; // hits
    int16_t totalMisslesCount = 0;  // shots
    float timeCapturepoint = 0;     // seconds
    int16_t submarineLevel = 0;

    // By the key under which a player keeps the same score. None for those that bots do not have.
    std::optional<float> Get(CustomProperties score) const;
    void Set(CustomProperties score, float value); // whole numbers stay within 16 bits
    template <class T, class Modifier> void Modify(CustomProperties score, Modifier modifier) {
        if (auto value = Get(score)) Set(score, static_cast<float>(modifier(static_cast<T>(*value))));
    }

    static constexpr size_t classSize = 30;
    static Bytes Serialize(const BotPlayerScores& scores);
    static BotPlayerScores Deserialize(std::span<const uint8_t> bytes); // FormatError unless there are 30

private:
    template <class Self, class Visit> static void EachField(Self& scores, Visit visit);
};
