// Decides what calls the player back into the game, and when: the daily reward, a new quest, the next weekly event, the
// end of the league's season. The start-up makes it.
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"
#include "engine/core/Behaviour.h"

class PushNotificationsTracker;
class QuestModule;
class RuzivevedoDailyRewardsModule;
class SharedTime;
namespace TavrinLib::Leagues {
class LeaguesClient;
}

class PushNotificationsDispatcher : public engine::Behaviour {
public:
    static void RegisterServices(Container& container); // itself and the tracker

protected:
    void OnStarted() override;

private:
    void ScheduleDailyBonus();
    void OnLeagueInfo(int64_t score);
    void OnQuestCooldown(int32_t seconds);
    void ScheduleAfter(const char* defId, TimeSpan span);

    Service<TavrinLib::Leagues::LeaguesClient> _leaguesClient;
    Service<PushNotificationsTracker> _notificationsTracker;
    Service<QuestModule> _questModule;
    Service<RuzivevedoDailyRewardsModule> _dailyRewardsModule;
    Service<SharedTime> _sharedTime;
};
