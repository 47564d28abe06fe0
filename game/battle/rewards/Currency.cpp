/*
 * Keeps an amount for each currency type in the player's preferences. Changes go through SetValue,
 * which clamps and saves, and Load passes the stored number through it too, so loading also writes
 * back.
 */
#include "game/battle/rewards/Currency.h"

#include "engine/core/Class.h"
#include "engine/render/Sprite.h"
#include "game/core/PlayerPrefsExtended.h"

DATA(CurrencyCost, FIELD(Type), FIELD(Cost))
DATA(Currency, FIELD(Icon), FIELD(BigIcon), FIELD(Type), FIELD(Color), FIELD(_value))

void Currency::SetValue(int64_t value) {
    _value = static_cast<int32_t>(std::clamp<int64_t>(value, 0, INT32_MAX));
    Save();
}

void Currency::AddValue(int32_t value) {
    // The sum is made in 64 bits, so a gain close to INT32_MAX is clamped instead of wrapping
    // round. A change of 0 saves nothing.
    if (value != 0) SetValue(int64_t{_value} + value);
}

void Currency::Save() const {
    String key = GetPlayerPrefsKeyByType(Type);
    if (PlayerPrefsExtended::HasKey(key)) PlayerPrefsExtended::DeleteKey(key);
    PlayerPrefsExtended::SetInt(key, _value);
}

void Currency::Load() {
    String key = GetPlayerPrefsKeyByType(Type);
    if (PlayerPrefsExtended::HasKey(key)) SetValue(PlayerPrefsExtended::GetInt(key));
}
