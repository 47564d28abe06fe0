// Damage for tests of whatever reads foreign bytes. PROTOCOL_FUZZ_SECONDS makes each of them run that long, with other
// damage every time; without it they take a moment and repeat themselves.
#pragma once

#include <chrono>
#include <cstdint>
#include <cstdlib>
#include <random>
#include <span>
#include <vector>

class Fuzz {
public:
    explicit Fuzz(int rounds) : _left(rounds) {
        const char* seconds = std::getenv("PROTOCOL_FUZZ_SECONDS");
        if (!seconds) return;
        _isLong = true;
        _end = Clock::now() + std::chrono::seconds(std::atoi(seconds));
        _random.seed(std::random_device()());
    }
    bool GoesOn() { return _isLong ? Clock::now() < _end : _left-- > 0; }
    int Below(size_t most) { return static_cast<int>(_random() % most); }

    // Some bytes changed, cut or added. Some stay as they are.
    std::vector<uint8_t> Damaged(std::span<const uint8_t> sound) {
        std::vector<uint8_t> bytes(sound.begin(), sound.end());
        for (int changes = Below(4); changes > 0 && !bytes.empty(); --changes)
            bytes[static_cast<size_t>(Below(bytes.size()))] = static_cast<uint8_t>(_random());
        if (Below(8) == 0) bytes.resize(static_cast<size_t>(Below(bytes.size() + 4)));
        return bytes;
    }

private:
    using Clock = std::chrono::steady_clock;
    int _left;
    bool _isLong = false;
    Clock::time_point _end;
    std::mt19937 _random{3};
};
