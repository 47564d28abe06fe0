// The only source of chance in the player state: a generator whose one number lives in the profile and moves on inside
// commands alone, so that device and game server draw the same. It computes in decimals, equal on every machine.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"

class RandomModule : public SharedLogicModule<RandomModuleState> {
public:
    static constexpr int32_t MaxSeed = 233280;

    Decimal Random(); // at least 0, below 1
    Decimal RandomDecimal(Decimal min, Decimal max);
    int32_t RandomInt(int32_t max) { return static_cast<int32_t>(Random() * Decimal(max)); } // max excluded
    int32_t RandomInt(int32_t min, int32_t max) { return min + RandomInt(max - min); }
    void RandomBytes(const Bytes& buffer);

    template <class T> T RandomElement(const List<T>& list) { return list[RandomInt(0, list.Count())]; }

    // An item by weight, or an empty one when all weights are 0. One draw.
    template <class Items, class Weight> auto ChooseByRandom(const Items& items, Weight weight) {
        return ChooseByPredefinedRandom(items, weight, Random());
    }
    template <class Items, class Weight>
    static auto ChooseByPredefinedRandom(const Items& items, Weight weight, Decimal draw) {
        using Item = std::remove_cvref_t<decltype(*items.begin())>;
        Decimal total;
        for (const Item& item : items) total += weight(item);
        Decimal target = draw * total;
        for (const Item& item : items) {
            Decimal share = weight(item);
            if (target < share) return item;
            target -= share;
        }
        return Item{};
    }

    void MakeDefaultState() override;
    int MakeDefaultStatePriority() const override { return 1000; } // others draw for their first state
};
