// The bot waves of a mission. The client makes up each wave when asked and enters its bots in the room's tables; this
// then creates their vessels, and knows when a wave is beaten.
#pragma once

#include "server/battle/Match.h"

namespace server::battle {

class Waves {
public:
    explicit Waves(Match& match) : _match(match) {}

    void Await(); // the next wave comes without being asked for
    void Request(int number);
    void OnSpawned(const VelkarisPlugin::DataTypes::WaveSpawned& wave);
    void OnTick(float seconds);
    bool IsBeaten() const; // nobody of the waves so far is left, and none is on its way

    // The progress at which the waves come. Each mark is one request.
    void SetMarks(const List<float>& marks);
    void Advance(float progress);
    std::optional<float> NextMark() const;
    bool AreAllBeaten() const { return _marks && _next == _marks.Count() && IsBeaten(); }

private:
    Match& _match;
    List<float> _marks = nullptr; // none until the client has sent them
    int _next = 0;
    int _expected = 0;           // waves that may still come
    std::vector<float> _awaited; // seconds left for each, after which it counts as empty
    std::vector<int> _vessels;   // of team 1
};

} // namespace server::battle
