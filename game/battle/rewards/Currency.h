// The currencies of the game's first economy. The player's money now lives in MoneyModule; these still price the paid
// respawn, name what a battle's rewards are worth and give some settings their keys.
#pragma once

#include "base/Enum.h"
#include "base/Ref.h"
#include "base/String.h"
#include "base/Vec.h"

namespace engine {
class Sprite;
}

ENUM_HERE(CurrencyType, SOFT, HARD, EXPIRIENCE, LEVEL, BLUEPRINTS, KEYS)

struct CurrencyCost : Referable {
    CurrencyCost() = default;
    CurrencyCost(CurrencyType type, int32_t cost) : Type(type), Cost(cost) {}

    CurrencyType Type = CurrencyType::SOFT;
    int32_t Cost = 0;
};

// An amount that is saved with the profile at every change, and never falls below 0.
class Currency : public Referable {
public:
    static constexpr const char* CURRENCY_SAVE_PREFIX = "Currency.";
    static String GetPlayerPrefsKeyByType(CurrencyType type) { return CURRENCY_SAVE_PREFIX + String(EnumText(type)); }

    Ref<engine::Sprite> Icon, BigIcon;
    CurrencyType Type = CurrencyType::SOFT;
    Colour Color{1, 1, 1, 1};

    int32_t Value() const { return _value; }
    void SetValue(int64_t value);
    void AddValue(int32_t value);
    void CleareMoney() { SetValue(0); }
    void Save() const;
    void Load();

private:
    int32_t _value = 0;
};
