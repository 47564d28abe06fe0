// Turns one run of the game into counters and analytics events: its start, minutes, pauses, screens, battles and
// friends, and all that the player earns and spends. The start-up makes it once the player's state is there.
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"
#include "battlerules/PhotonServerMessageHandler.h"
#include "engine/core/Behaviour.h"
#include "game/kit/framework/GuiScreen.h"

class EngineFriendsClient;
class StatisticTracker;
class TutorialModule;
namespace FriendsClient {
class IFriendList;
}
namespace TavrinLib::UI {
class Gui;
}

namespace Keldrath {

class StatisticsCounter : public engine::Behaviour {
protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnPaused(bool paused) override;

private:
    void CountStart();
    void ForwardEconomy();
    void ForwardBattles();
    void OnServerMessage(const PhotonServerMessageHandler::Message& message);
    int FriendsInBattle() const;
    void OnScreenEvent(const Ref<engine::Object>& screen, ScreenEvent event);
    engine::Routine WaitForFriends();
    void OnFriendsUpdated();
    void UpdateSessionTime();
    void SendRookieStatus();
    String LastMenu() const;
    int32_t Value(const String& counter) const;
    void Reset(std::initializer_list<const char*> counters);

    Service<StatisticTracker> _statisticTracker;
    Service<TutorialModule> _tutorialModule;
    Service<Gui> _gui;
    Service<EngineFriendsClient> _friendsClient;
    DateTime SessionStartTime, sessionCompliteTime; // the latter: when play last paused
    DateTime ScreenViewStartTime;                   // the least time until a screen has shown
    Ref<FriendsClient::IFriendList> FriendList;
    int countFriend = 0;                                // the most seen
    float _minuteSession = 0, _battleMinuteSession = 0; // seconds since each last reported
};

} // namespace Keldrath
