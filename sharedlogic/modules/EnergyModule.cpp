/*
 * Works out energy on demand from two stored numbers for a type, the amount and the time of the
 * last spending, so nothing has to tick while the player is away. GetCurrentAmount adds the points
 * regained since that time, and the timing methods split the same span into whole refills and a
 * remainder. Spend and SetFullEnergy must therefore write amount and time together.
 * UpdateEnergyState gives a tank to types in the definitions that lack one, which the other
 * methods rely on.
 */
#include "sharedlogic/modules/EnergyModule.h"

#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/MoneyModule.h"

#include <cmath>
#include <limits>

MODULE(EnergyModule)
BIND_COMMAND(EnergyModule, Spend)
BIND_COMMAND(EnergyModule, BuyFullEnergy)
BIND_COMMAND(EnergyModule, SetFullEnergy)
BIND_COMMAND(EnergyModule, AddEnergyState)
BIND_COMMAND(EnergyModule, GetEnergyState)
BIND_COMMAND(EnergyModule, GetRestorePrice)

void EnergyModule::MakeDefaultState() {
    State = New<EnergyModuleState>();
    // Needs the State made just above, since it fills the map inside it.
    UpdateEnergyState();
}

void EnergyModule::UpdateEnergyState() {
    if (!State->EnergyStates) State->EnergyStates = {};
    // Tanks that exist are left alone, so this can run again on a saved state.
    for (const auto& [type, def] : *_energyDefsDict)
        if (!State->EnergyStates.Has(type)) AddEnergyState(New<EnergyState>({.StateEnergyType = type}));
}

// With 2 points stored, 300 seconds a point and 750 seconds gone, this is 750000 / 300000 + 2 =
// 4.5, cut to 4 and held between 0 and the maximum.
int32_t EnergyModule::GetCurrentAmount(EnergyType energyType, DateTime time) const {
    // A tick is 100 nanoseconds, so this gives milliseconds.
    double elapsed = static_cast<double>(GetDurationFromLastSpent(energyType, time).Ticks) * 0.0001;
    double refill = _energyDefsDict->At(energyType)->OnePointRefillDurationSeconds * 1000.0;
    double amount = elapsed / refill + Tank(energyType)->Amount;
    // Written as a negation so that NaN, from 0 / 0 with a refill time of zero, is caught along
    // with infinity. Casting either to an integer would be undefined.
    if (!(amount <= std::numeric_limits<int32_t>::max())) return MaxEnergy(energyType);
    return std::clamp(static_cast<int32_t>(std::max(amount, 0.0)), 0, MaxEnergy(energyType));
}

TimeSpan EnergyModule::OnePointRefillDuration(EnergyType energyType) const {
    return TimeSpan(_energyDefsDict->At(energyType)->OnePointRefillDurationSeconds * TimeSpan::TicksPerSecond);
}

TimeSpan EnergyModule::GetDurationFromLastSpent(EnergyType energyType, DateTime time) const {
    return Calendar::Since(Tank(energyType)->LastSpentTimestamp, time);
}

// The remainder after whole refills: 750 seconds at 300 a point leave 150. It runs on in a full
// tank too.
TimeSpan EnergyModule::DurationFromLastFill(EnergyType energyType, DateTime time) const {
    return TimeSpan::FromMilliseconds(std::fmod(GetDurationFromLastSpent(energyType, time).TotalMilliseconds(),
                                                OnePointRefillDuration(energyType).TotalMilliseconds()));
}

TimeSpan EnergyModule::SpanToNextRefill(EnergyType energyType, DateTime time) const {
    return OnePointRefillDuration(energyType) - DurationFromLastFill(energyType, time);
}

TimeSpan EnergyModule::TimeToFullTank(EnergyType energyType, DateTime time) const {
    int32_t missing = MaxEnergy(energyType) - GetCurrentAmount(energyType, time);
    if (missing <= 0) return {};
    // The first missing point is already under way, the others take a full span. With 3 missing,
    // 150 seconds to the next and 300 a point, it is 150 + 2 * 300 = 750.
    return SpanToNextRefill(energyType, time) + TimeSpan(OnePointRefillDuration(energyType).Ticks * (missing - 1));
}

String EnergyModule::TimeToRefillText(EnergyType energyType, DateTime time) const {
    TimeSpan left = SpanToNextRefill(energyType, time);
    return Format("{:02}:{:02}", left.Minutes(), left.Seconds());
}

void EnergyModule::Spend(EnergyType energyType, int32_t amount) {
    // The sign of the amount is dropped, so -3 spends 3 as well.
    int32_t left = GetCurrentAmount(energyType, CommandTimestamp()) - std::abs(amount);
    if (left < 0) throw Error("Not enough energy");
    Ref<EnergyState> tank = Tank(energyType);
    tank->Amount = left;
    // Regained points are already in Amount, so the count must start again from now or they would
    // be added twice.
    tank->LastSpentTimestamp = CommandTimestamp().Ticks();
}

void EnergyModule::BuyFullEnergy(EnergyType energyType, int64_t time) {
    Ref<PriceDef> price = GetRestorePriceForType(energyType);
    if (!_moneyModule->EnoughMoney(price))
        throw Error(
            fmt::format("User doesn't have enough money: {} {}", EnumText(price->CurrencyType), price->CurrencyAmount));
    // Money goes first, and the check above throws before anything has changed.
    _moneyModule->Spend(price);
    SetFullEnergy(energyType, time);
    OnBuyEnergy.Schedule(energyType);
}

void EnergyModule::SetFullEnergy(EnergyType energyType, int64_t time) {
    Ref<EnergyState> tank = Tank(energyType);
    tank->Amount = MaxEnergy(energyType);
    tank->LastSpentTimestamp = time;
}

void EnergyModule::AddEnergyState(Ref<EnergyState> energyState) {
    if (!State->EnergyStates.Add(energyState->StateEnergyType, energyState))
        throw Error(fmt::format("There is a tank of {} already", EnumText(energyState->StateEnergyType)));
    // The tank must be in the map by now, because SetFullEnergy looks it up there. Whatever amount
    // it came with is replaced by the maximum.
    SetFullEnergy(energyState->StateEnergyType, 0);
}
