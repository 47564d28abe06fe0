// What both mode screens (MapScreen, UIGameModeScreen) go by: which modes are open and what opens the others, which
// periodic event is the one to show, the sale of more event battles, and where a new player is pointed.
#pragma once

#include "base/Container.h"
#include "base/DateTime.h"
#include "game/core/RoundType.h"

class ExperienceModule;
class FirstUserExperienceModule;
class GameModeEventModule;
class ILocalization;
class PeriodicEventsModule;
class SharedTime;
namespace Keldrath {
class AbTesting;
}

class ModeRules {
public:
    static constexpr const char* locKey_Battle = "BATTLE";
    static constexpr const char* locKey_NeedBuy = "NeedBuyLebel";
    static constexpr const char* locKey_NeedLevel = "LvlBuyLebel";
    static constexpr const char* locKey_EventDays = "periodic_event_lock_hint_days";
    static constexpr const char* locKey_EventHours = "periodic_event_lock_hint_hours";
    static constexpr const char* locKey_EventLimitHint = "periodic_event_lock_hint_limit";
    static constexpr const char* locKey_EventLimitWait = "ui_event_daily_limit_reached_btn_txt";
    static constexpr const char* locKey_EventLimitCaption = "periodic_event_lock_limit_warning_caption";
    static constexpr const char* locKey_EventLimitMessage = "periodic_event_lock_limit_warning_message";
    static constexpr float HintInterval = 0.25f;

    struct Availability {
        bool isLocked = false, isOnDailyLimit = false;
        String hint = ""; // the tile's second line
    };
    Availability Judge(GameTypeMode gameType, bool isPeriodicEvent) const;
    // The same for the tile of a periodic event. While a box that was earned waits there, it is open, also when the
    // event is over or the day's battles are used up.
    Availability JudgeEvent(GameTypeMode gameType, const String& eventId) const;
    bool HasBox(const String& eventId) const;

    String ActiveEventId() const;  // null while none is running
    String CurrentEventId() const; // the running one, else the next
    String WaitAtLimit() const;    // until the event's next battle, for who has fought all of the day
    void ShowBuyResetDailyLimitWarning() const;

    // Only players outside the experiment group get hints.
    bool ShowsHints() const;
    bool HintsClaim() const;
    bool HintsTeamBattle() const;
    bool HintsCapture() const;

    static void HideMainBattleButton(); // a mode screen has its own
    static void ShowMainBattleButton();

private:
    String StartHint(DateTime now) const;

    Service<Keldrath::AbTesting> _abTesting;
    Service<ExperienceModule> _experienceModule;
    Service<FirstUserExperienceModule> _firstExpirience;
    Service<GameModeEventModule> _gameModeEventModule;
    Service<ILocalization> _localization;
    Service<PeriodicEventsModule> _periodicEventsModule;
    Service<SharedTime> _sharedTime;
};
