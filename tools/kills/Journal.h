// What the games had done when they were killed. It lies in memory that all of them share.
#pragma once

#include "base/Bytes.h"
#include "base/String.h"

#include <atomic>

struct Journal {
    static Journal& Shared(); // made by the first call, which must come before any fork

    void KeepState(int32_t serial, const Bytes& state); // after that command
    Bytes StateAt(int32_t serial) const;                // null when it is not known
    void KeepPurchase(const String& transaction);       // which the store has delivered, perhaps not for the first time

    std::atomic<int32_t> saved = 0; // the last command that the game took for saved
    std::atomic<int32_t> purchases = 0;
    std::atomic<int32_t> battles = 0;     // that were won before the player's eyes
    std::atomic<const char*> moment = ""; // at which they are; a literal, which all of them have at the same place
    std::atomic<int64_t> time = 0;        // of the game, in ticks
    std::atomic<bool> isChecked = false;
    char failure[8000] = "";

private:
    static constexpr int MostStates = 1024, MostPurchases = 10'000;
    struct State {
        int32_t serial;
        uint32_t size;
        uint8_t bytes[256 << 10];
    };
    size_t _transactions[MostPurchases];
    State _states[MostStates];
};
