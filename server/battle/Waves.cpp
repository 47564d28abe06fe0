/*
 * Requests bot waves, waits for them and turns the client's answer into vessels. `Await` opens an
 * expectation that `OnSpawned` uses up; `OnTick` drops overdue waits and dead vessels, and
 * `IsBeaten` needs both lists empty. `Advance` requests nothing until `SetMarks` has accepted a
 * list.
 */
#include "server/battle/Waves.h"

#include "base/Log.h"

namespace server::battle {

namespace {
constexpr float WavePatience = 10; // seconds
}

void Waves::Await() {
    ++_expected;
    _awaited.push_back(WavePatience);
}

void Waves::Request(int number) {
    Await();
    _match.stream.Tell(&ServerMessage::BotsWaveRequest, {.Wave = number});
}

void Waves::OnSpawned(const VelkarisPlugin::DataTypes::WaveSpawned& wave) {
    // A wave without its lists counts as zero bots but still uses up one expectation.
    int count = wave.PhotonViewIds && wave.Teams ? wave.PhotonViewIds.Count() : 0;
    if (_expected == 0 || count > MaxListed || (count > 0 && wave.Teams.Count() != count)) return;
    // Running out of patience does not lower `_expected`, so a late wave is still let in here,
    // when its entry in `_awaited` may be gone already.
    --_expected;
    if (!_awaited.empty()) _awaited.erase(_awaited.begin());
    int places[2]{};
    for (int i = 0; i < count; ++i) {
        int id = wave.PhotonViewIds[i], team = wave.Teams[i];
        bool isFree = id > 0 && id < rooms::ViewsPerPlayer && !_match.room.FindView(id) && !_match.vessels.contains(id);
        if (!isFree || team < 0 || team > 1) {
            Log::Warning("Room {}: a wave brings vessel {} of team {}", _match.room.Name(), id, team);
            continue;
        }
        _match.CreateBotView(_match.AddBot(id, team), places[team]++);
        if (team == 1) _vessels.push_back(id);
    }
}

void Waves::OnTick(float seconds) {
    for (float& left : _awaited) left -= seconds;
    std::erase_if(_awaited, [](float left) { return left <= 0; });
    std::erase_if(_vessels, [this](int id) { return !_match.IsAlive(_match.vessels[id]); });
}

bool Waves::IsBeaten() const { return _awaited.empty() && _vessels.empty(); }

void Waves::SetMarks(const List<float>& marks) {
    if (_marks || marks.Count() > MaxListed) return;
    if (std::ranges::all_of(marks, [](float mark) { return std::isfinite(mark); })) _marks = marks;
}

std::optional<float> Waves::NextMark() const {
    return _marks && _next < _marks.Count() ? std::optional(_marks[_next]) : std::nullopt;
}

// One step can pass several marks: with marks 0.2 and 0.25, progress 0.3 requests waves 0 and 1.
void Waves::Advance(float progress) {
    while (NextMark() && progress >= *NextMark()) Request(_next++);
}

} // namespace server::battle
