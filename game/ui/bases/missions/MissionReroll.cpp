/*
 * Trades a watched ad for a new mission through a chain of callbacks. Offer tests the count and
 * then the ad, its message box leads on to ShowAds, and the reroll command sits in the callback
 * handed to ShowAd. The count is held by BasesModule; a caller reads it with CountAt and passes it
 * to Offer.
 */
#include "game/ui/bases/missions/MissionReroll.h"

#include "game/analytics/AdsManager.h"
#include "game/ui/bases/host/BasesIncludedModules.h"
#include "game/ui/bases/host/BasesUtils.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

namespace Keldrath::MissionReroll {

static constexpr const char* Placement = "rerollMissionMap";

int32_t CountAt(int64_t now) {
    Service<BasesModule> bases;
    // The refresh waits until the limit is used up: a count of 1 or 2 comes back as it is, however
    // old the reroll time.
    if (bases->GetRerollCount() >= Limit && bases->GetRerollTime() < now)
        SharedLogicCommand::BasesModule::RefreshRerollTime();
    // Read again, since the refresh may just have changed it.
    return bases->GetRerollCount();
}

static void RerollRefuseButton() { BasesUtils::Tell("Reroll", "MaxRerollsPerDay"); }
static void AdsNotReadyMsg() { BasesUtils::Tell("AdsNotReady", "AdsNotReadyDesc"); }

static void RerollButtonMsg(int32_t count, std::function<void()> accepted) {
    BasesIncludedModules modules;
    BasesUtils::ShowBox({.Caption = modules.Text("Reroll"),
                         .Description = modules.LocalizationData->Format(
                             "RerollMissionForAds", {Format("{}", Limit - count), Format("{}", Limit)}),
                         .ButtonALabel = modules.Text("OK"),
                         .ButtonBLabel = modules.Text("None"),
                         .ButtonAAction = std::move(accepted)});
}

static void ShowAds(const String& baseId, const String& missionId, std::function<void()> rerolled) {
    auto reroll = [=] {
        SharedLogicCommand::BasesModule::RerollMission(baseId, missionId);
        rerolled();
    };
    Service<AdsManager>()->ShowAd(reroll, Placement);
}

void Offer(int32_t count, const String& baseId, const String& missionId, std::function<void()> rerolled) {
    if (count >= Limit) return RerollRefuseButton();
    if (!Service<AdsManager>()->IsReady(Placement)) return AdsNotReadyMsg();
    // Captured by value, because the ids are references to the caller's strings and the box can be
    // answered after this call has returned.
    RerollButtonMsg(count, [=] { ShowAds(baseId, missionId, rerolled); });
}

} // namespace Keldrath::MissionReroll
