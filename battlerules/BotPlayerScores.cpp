/*
 * One fixed walk over the fields serves both the lookup of a score by key and the conversion of
 * the whole sheet to bytes and back. Get and Set act on the field whose key matches, while
 * Serialize and Deserialize ignore the keys and take every field in turn. The order of the walk is
 * thus the order of the bytes, and both ends must share it.
 */
#include "battlerules/BotPlayerScores.h"

#include "battlerules/NetworkOrder.h"

#include <algorithm>

template <class Self, class Visit> void BotPlayerScores::EachField(Self& s, Visit visit) {
    // Stands in for a key where a field has none: asking for TEAM or PLAYER_RANK finds nothing,
    // yet both fields keep their place in the bytes.
    constexpr auto None = CustomProperties(-1);
    visit(s.team, None);
    visit(s.kills, CustomProperties::FRAG_SCORE);
    visit(s.deaths, CustomProperties::DEATH_SCORE);
    visit(s.assists, CustomProperties::ASSIST_SCORE);
    visit(s.rank, None);
    visit(s.points, CustomProperties::POINTS_SCORE);
    visit(s.totalDamageDealt, CustomProperties::TOTAL_DAMAGE_DEALT);
    visit(s.totalDamageTaken, CustomProperties::TOTAL_DAMAGE_TAKEN);
    visit(s.misslesDamageCount, CustomProperties::MISSLES_DAMAGE_COUNT);
    visit(s.totalMisslesCount, CustomProperties::TOTAL_MISSLES_COUNT);
    visit(s.timeCapturepoint, CustomProperties::TIME_CAPTUREPOINT);
    visit(s.submarineLevel, CustomProperties::SUBMARINE_LEVEL);
}

std::optional<float> BotPlayerScores::Get(CustomProperties score) const {
    std::optional<float> found;
    EachField(*this, [&](auto value, CustomProperties key) {
        if (key == score) found = static_cast<float>(value);
    });
    return found;
}

void BotPlayerScores::Set(CustomProperties score, float value) {
    EachField(*this, [&]<class T>(T& field, CustomProperties key) {
        if (key != score) return;
        // Whole numbers are clamped before the cast, which drops the fraction: 40000 becomes 32767
        // and 2.7 becomes 2.
        if constexpr (std::is_same_v<T, float>)
            field = value;
        else
            field = static_cast<T>(std::clamp(value, -32'768.0f, 32'767.0f));
    });
}

Bytes BotPlayerScores::Serialize(const BotPlayerScores& scores) {
    Bytes bytes;
    EachField(scores, [&](auto value, CustomProperties) { NetworkOrder::Write(bytes, value); });
    return bytes;
}

BotPlayerScores BotPlayerScores::Deserialize(std::span<const uint8_t> bytes) {
    // Nine whole numbers of 2 bytes and three floats of 4 make 18 + 12 = 30.
    if (bytes.size() != classSize) throw FormatError("A bot's scores take 30 bytes");
    BotPlayerScores scores;
    EachField(scores, [&]<class T>(T& field, CustomProperties) { field = NetworkOrder::Read<T>(bytes); });
    return scores;
}
