// The four ratings of a boat that the radar shows, each from 0 to 6.
#pragma once

#include "base/Event.h"

#include <algorithm>

namespace Keldrath {

// Amounts are clamped on the way in, by the constructor and by SetStatAmount, so the getters need
// no checks of their own.
class StatsPointClass : public Referable {
public:
    enum class Type { Health, Mobility, DPM, Radius };
    static constexpr int STAT_MIN = 0, STAT_MAX = 6;

    Event<> OnStatsChanged;

    StatsPointClass(int health, int mobility, int dpm, int radius)
        : _amounts{Held(health), Held(mobility), Held(dpm), Held(radius)} {}
    // The event fires even when clamping leaves the amount as it was: raising a 6 asks for 7,
    // stores 6 and still notifies.
    void SetStatAmount(Type type, int amount) {
        _amounts[Place(type)] = Held(amount);
        OnStatsChanged();
    }
    void IncreaseStatAmount(Type type) { SetStatAmount(type, GetStatAmount(type) + 1); }
    void DecreaseStatAmount(Type type) { SetStatAmount(type, GetStatAmount(type) - 1); }
    int GetStatAmount(Type type) const { return _amounts[Place(type)]; }
    float GetStatAmountNormalized(Type type) const { return static_cast<float>(GetStatAmount(type)) / STAT_MAX; }

private:
    static int Held(int amount) { return std::clamp(amount, STAT_MIN, STAT_MAX); }
    static size_t Place(Type type) {
        // A value outside the enum falls back to slot 0, Health, so the index stays within the
        // four amounts.
        return type > Type::Health && type <= Type::Radius ? static_cast<size_t>(type) : 0;
    }
    int _amounts[4];
};

} // namespace Keldrath
