/*
 * Splits players into two groups by their id, unless the config supplies a local answer, and
 * reports the group and whether the player has bought anything.
 */
#include "game/analytics/AbTesting.h"

#include "game/analytics/GameAnalyticsIntegration.h"
#include "sharedlogic/modules/SubmarinePremiumShopModule.h"

bool ServerShared::AbTesting::IsInExperimentGroup(std::span<const uint8_t> playerId) {
    if (playerId.empty()) throw RangeError("an experiment group needs a player's id");
    // The same id gives the same group each time: a first byte of 58 is in, 59 is not.
    return playerId[0] % 2 == 0;
}
bool ServerShared::AbTesting::IsInExperimentGroup(const Guid& playerId) { return IsInExperimentGroup(playerId.Raw()); }

namespace Keldrath {

COMPONENT(AbTesting)

bool AbTesting::IsInExperimentGroup() const {
    if (_config->UseLocalState) return _config->IsInExperimentalGroup;
    return ServerShared::AbTesting::IsInExperimentGroup(_requestQueue->PlayerId());
}

engine::Routine AbTesting::ReportToAnalytics() {
    GameAnalyticsIntegration::SetExperimentGroupId(IsInExperimentGroup());
    // The shop may not be resolvable yet, so it is asked for again every 0.1 seconds.
    Ref<SubmarinePremiumShopModule> shop;
    while (!(shop = ContainerHolder::Get().Resolve<SubmarinePremiumShopModule>())) co_await engine::Seconds(0.1f);
    GameAnalyticsIntegration::SetConvertedUserState(shop->PurchasesCount() > 0);
}

} // namespace Keldrath
