/*
 * Sells premium time and reports how much of it has passed and which reward factors apply. All of
 * it rests on two stored tick counts, the start and the expiry.
 */
#include "sharedlogic/modules/PremiumModule.h"

#include "sharedlogic/engine/ModuleType.h"
#include "sharedlogic/modules/VeridirozOzovodedAvizuz.h"

MODULE(PremiumModule)
BIND_COMMAND(PremiumModule, BuyPremiumPackage)

float PremiumModule::NormalizedProgress(DateTime time) const {
    auto length = static_cast<double>(State->PremiumExpireTimestamp - State->PremiumStartTimestamp);
    // Not clamped: 15 days into 30 give 0.5, and times after the expiry give more than 1. A zero
    // length gives 0 instead of a division by zero.
    return length == 0 ? 0
                       : static_cast<float>(static_cast<double>(time.Ticks() - State->PremiumStartTimestamp) / length);
}

float PremiumModule::ExpKoef() const { return IsActiveNow() ? _settings->PremiumExpKoef() : 1; }
float PremiumModule::MoneyKoef() const { return IsActiveNow() ? _settings->PremiumMoneyKoef() : 1; }
float PremiumModule::LeagueKoef() const { return IsActiveNow() ? _settings->PremiumLeagueKoef() : 1; }
int32_t PremiumModule::DailyKoef() const { return IsActiveNow() ? _settings->PremiumDailyKoef() : 1; }

void PremiumModule::BuyPremiumPackage(String packageId) {
    int64_t length = _premiumPackDefsDict->At(packageId)->Duration * TimeSpan::TicksPerDay;
    // Running premium is extended and keeps its start: with 3 days left, 7 more make 10, and the
    // progress falls back. Lapsed premium starts afresh from the command's time, so the gap is not
    // charged.
    if (!IsActiveNow()) {
        State->PremiumStartTimestamp = CommandTimestamp().Ticks();
        State->PremiumExpireTimestamp = State->PremiumStartTimestamp;
    }
    State->PremiumExpireTimestamp += length;
    OnBuyPremium.Schedule();
}
