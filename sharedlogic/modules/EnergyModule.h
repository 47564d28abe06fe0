// One tank of energy a type. Points come back with time, counted from the last spending, so the present amount follows
// from the stored one and the time asked about.
#pragma once

#include "sharedlogic/engine/SharedLogicModule.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/tables/EconomyDefs.h"

class MoneyModule;

class EnergyModule : public SharedLogicModule<EnergyModuleState> {
public:
    // Scheduled after a purchase; SetFullEnergy by itself does not raise it.
    ScheduledAction<EnergyType> OnBuyEnergy;

    int32_t GetCurrentAmount(EnergyType energyType, DateTime time) const;
    // True for zero or less, as the present amount never falls below 0.
    bool Have(EnergyType energyType, int32_t amount, DateTime time) const {
        return GetCurrentAmount(energyType, time) >= amount;
    }
    bool IsFullEnergy(EnergyType energyType, DateTime time) const {
        // Equality is enough, because GetCurrentAmount never goes above the maximum.
        return GetCurrentAmount(energyType, time) == MaxEnergy(energyType);
    }
    bool IsNoAnyEnergy(EnergyType energyType, DateTime time) const { return GetCurrentAmount(energyType, time) == 0; }
    int32_t MaxEnergy(EnergyType energyType) const { return _energyDefsDict->At(energyType)->MaximumEnergy; }
    // Works from the stored amount, so points regained since the last spending still count as
    // missing.
    int32_t EmptyEnergyAmount(EnergyType energyType) const { return MaxEnergy(energyType) - Tank(energyType)->Amount; }
    TimeSpan OnePointRefillDuration(EnergyType energyType) const;
    TimeSpan GetDurationFromLastSpent(EnergyType energyType, DateTime time) const;
    TimeSpan DurationFromLastFill(EnergyType energyType, DateTime time) const; // towards the next point
    TimeSpan SpanToNextRefill(EnergyType energyType, DateTime time) const;
    TimeSpan TimeToFullTank(EnergyType energyType, DateTime time) const;
    String TimeToRefillText(EnergyType energyType, DateTime time) const; // "04:05"
    // Two lookups: the energy definition names a price, and the price table holds it.
    Ref<PriceDef> GetRestorePriceForType(EnergyType energyType) const {
        return _pricesDict->At(_energyDefsDict->At(energyType)->PriceId);
    }

    void Spend(EnergyType energyType, int32_t amount);
    void BuyFullEnergy(EnergyType energyType, int64_t time);
    // The time, in ticks, becomes the start for later refills.
    void SetFullEnergy(EnergyType energyType, int64_t time);
    // Throws if the type has a tank already, and needs a definition of the type to know its
    // maximum.
    void AddEnergyState(Ref<EnergyState> energyState);
    // Hands out the stored record itself, so a change to it changes the state.
    Ref<EnergyState> GetEnergyState(EnergyType energyType) { return Tank(energyType); }
    Ref<PriceDef> GetRestorePrice(EnergyType energyType) { return GetRestorePriceForType(energyType); }
    void UpdateEnergyState(); // adds full tanks for types that are new

    void MakeDefaultState() override;

private:
    // Spend and SetFullEnergy write through this reference. The type must have a tank, which
    // UpdateEnergyState sees to for defined types.
    Ref<EnergyState> Tank(EnergyType energyType) const { return State->EnergyStates.At(energyType); }

    Service<MoneyModule> _moneyModule;
    Service<Map<String, Ref<PriceDef>>> _pricesDict;
    Service<Map<EnergyType, Ref<EnergyDef>>> _energyDefsDict;
};
