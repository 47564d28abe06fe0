/*
 * Turns game events into calls to the tracker. OnStarted prepares the tracker, subscribes to the
 * league and quest events and schedules the daily bonus, which is scheduled anew after each claim.
 * All delays are reckoned from now in whole seconds, and those for events, the league and quests
 * get a small margin through ScheduleAfter.
 */
#include "game/notifications/PushNotificationsDispatcher.h"

#include "game/core/ContainerExtensions.h"
#include "game/notifications/PushNotificationsTracker.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/social/leagues/LeaguesClient.h"
#include "sharedlogic/modules/QuestModule.h"
#include "sharedlogic/modules/RuzivevedoDailyRewardsModule.h"
#include "sharedlogic/modules/SubmarineQuestEvents.h"

COMPONENT(PushNotificationsDispatcher)

void PushNotificationsDispatcher::RegisterServices(Container& container) {
    RegisterEngineSingleton<PushNotificationsDispatcher>(container, "", true);
    RegisterEngineSingleton<PushNotificationsTracker>(container, "", true);
}

void PushNotificationsDispatcher::OnStarted() {
    // Comes before the first scheduling, so that the filter and the channel are in place by then.
    _notificationsTracker->Init();
    // A null player counts as score 0: the weekly event is still scheduled, the end of the league
    // is not.
    _leaguesClient->PlayerInfoUpdated.Subscribe(
        this, [this](const Ref<S::LeaguePlayerInfo>& player) { OnLeagueInfo(player ? player->Score : 0); });
    _questModule->QuestCooldownStarted.Subscribe(this, [this](int32_t seconds) { OnQuestCooldown(seconds); });
    ScheduleDailyBonus();
    _dailyRewardsModule->onClaimed.Subscribe(this, &PushNotificationsDispatcher::ScheduleDailyBonus);
}

void PushNotificationsDispatcher::ScheduleDailyBonus() {
    TimeSpan delay = _dailyRewardsModule->TimeToNewDay(_sharedTime->Now());
    // Nothing is scheduled when no time is left until the new day.
    if (delay <= TimeSpan()) return;
    Log::Info("delayForDailyReward.TotalSeconds: {}", delay.TotalSeconds());
    _notificationsTracker->ScheduleNotification("pn_daily_bonus_available", delay.Ticks / TimeSpan::TicksPerSecond);
}

void PushNotificationsDispatcher::OnLeagueInfo(int64_t score) {
    DateTime now = _sharedTime->Now();
    ScheduleAfter("pn_week_event_updated", SubmarineQuestEvents::RemainTime(now));
    if (score >= 1) ScheduleAfter("pn_league_ended", _leaguesClient->SeasonEnd - now);
}

void PushNotificationsDispatcher::OnQuestCooldown(int32_t seconds) {
    // A cooldown of 59 s is passed over; one of 60 s is announced after 65 s.
    if (seconds >= 60) ScheduleAfter("pn_new_quest_available", TimeSpan(0, 0, seconds));
}

// A little later, so that whoever comes at once finds it has happened.
void PushNotificationsDispatcher::ScheduleAfter(const char* defId, TimeSpan span) {
    constexpr int64_t Margin = 5;
    // A span of 90.7 s gives 95. One of -20 s gives 0, and the tracker then drops it as already
    // passed.
    _notificationsTracker->ScheduleNotification(defId,
                                                std::max(span.Ticks / TimeSpan::TicksPerSecond + Margin, int64_t()));
}
