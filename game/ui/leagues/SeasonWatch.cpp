/*
 * Each login is answered through OnPlayerInfo, which settles finished seasons, checks for the
 * offer and waits for the running season's end, where the next login closes the circle. Claiming a
 * season without a reward logs in again at once, and the rest is left to that answer.
 */
#include "game/ui/leagues/SeasonWatch.h"

#include "game/services/Config.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/ui/leagues/UiLeagueResultMenu.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "sharedlogic/modules/QuestTypes.h"
#include "sharedlogic/modules/RuzivevedOpecialOffersModule.h"

COMPONENT(SeasonWatch)

void SeasonWatch::OnCreated() {
    if (_leaguesClient) _leaguesClient->PlayerInfoUpdated.Subscribe(this, &SeasonWatch::OnPlayerInfo);
}

void SeasonWatch::Login() {
    if (_leaguesClient && !_config->UseLocalState)
        _leaguesClient->Login(_sharedLogic->PlayerId(), _playerIdentity->PlayerName(), "", true);
}

void SeasonWatch::OnPlayerInfo(const Ref<S::LeaguePlayerInfo>& info) {
    bool hasClaimed = false;
    if (info->UnclaimedRewards)
        for (const Ref<S::SeasonEndInfo>& season : info->UnclaimedRewards) {
            if (_leaguesModule->IsClaimed(season->Season)) continue; // the server has yet to hear of it
            if (_leaguesModule->GetRewardDef(season)) {
                ShowResult(season);
            } else {
                SharedLogicCommand::LeaguesModule::ClaimRewards(season);
                // Only a claim that took effect counts; a refused one would otherwise log in again
                // after every answer, without end.
                hasClaimed |= _leaguesModule->IsClaimed(season->Season);
            }
        }
    if (hasClaimed) return Login();
    CheckLeagueOffer(*info);
    _seasonEnd.Stop();
    // An end already past starts no wait, since that wait would finish at once and log in over and
    // over.
    if (Owner().IsActiveInHierarchy() && _leaguesClient->SeasonEnd >= _sharedTime->Now())
        _seasonEnd = StartRoutine(WaitForSeasonEnd());
}

void SeasonWatch::ShowResult(const Ref<S::SeasonEndInfo>& season) {
    // A season may come again with a later answer; finding its menu queued prevents a second menu
    // and a second count for the quests.
    for (const Ref<UiLeagueResultMenu>& queued : _notificationGui->GetQueued<UiLeagueResultMenu>())
        if (queued->Season() == season->Season) return;
    _notificationGui->Show<UiLeagueResultMenu>()->SetData(season);
    // Level 3 advances the quests for levels 1, 2 and 3, as each level has its own quest type.
    for (int32_t level = 1; level <= season->LeagueLevel; level++)
        SharedLogicCommand::QuestModule::IncrementQuestByTypeSL(Format(QuestType::REACH_LEAGUE, level), 1);
}

void SeasonWatch::CheckLeagueOffer(const S::LeaguePlayerInfo& info) {
    constexpr int32_t LeastLevel = 10, MostScore = 299;
    bool endsSoon = (_leaguesClient->SeasonEnd - _sharedTime->Now()).TotalHours() < 2;
    // With 90 minutes left, level 12 and score 250 get the offer; level 9 or score 300 does not.
    if (endsSoon && info.LeagueLevel >= LeastLevel && info.Score <= MostScore && !_offersModule->HasLeagueOffer())
        SharedLogicCommand::RuzivevedOpecialOffersModule::AddLagueOffer();
}

// By the calendar, which also runs while the machine sleeps.
engine::Routine SeasonWatch::WaitForSeasonEnd() {
    while (_sharedTime->Now() < _leaguesClient->SeasonEnd.AddSeconds(1)) co_await engine::RealSeconds(1);
    Login();
}
