/*
 * Fills the list with the day cards of the week that holds the current streak day. It runs when
 * enabled, after a claim and after a premium purchase. While the week stays the same the cards are
 * refreshed in place.
 */
#include "game/ui/daily/UiDailyRewardList.h"

#include "game/ui/daily/UiSubmarineDailyItem.h"
#include "sharedlogic/modules/PremiumModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiDailyRewardList, FIELD(_list))

void UiDailyRewardList::OnCreated() {
    _premiumModule->OnBuyPremium.Subscribe(this, [this] { UpdateRewards(); });
    _dailyRewardsModule->onClaimed.Subscribe(this, &UiDailyRewardList::UpdateRewards); // inside the command: only read
}

void UiDailyRewardList::UpdateRewards() {
    const List<Ref<DailyRewardsDef>>& days = _definitions->DailyRewardsDefs;
    // A negative index, such as -1, is raised to 0, which shows the first day's week.
    int32_t week = days[std::max(0, _dailyRewardsModule->currentStreakIndex())]->WeekIndex;
    // An empty list is built anew even when the week is unchanged.
    if (_list->hasItems() && week == _weekIndex)
        return _list->Foreach<UiSubmarineDailyItem>(&UiSubmarineDailyItem::UpdateData);
    _weekIndex = week;
    _list->RemoveAllItems(true);
    for (const Ref<DailyRewardsDef>& day : days)
        if (day->WeekIndex == week)
            if (auto card = _list->AddItem<UiSubmarineDailyItem>(day->Id)) card->SetData(day);
}
