/*
 * Keeps one periodic event's panel in step with the player's points, the schedule, the party and
 * the videos watched. OnCreated reads the settings and subscribes UpdateView to purchases, the
 * daily counter and the friends client; enabling the panel also restarts the countdown. UpdateView
 * redraws from the modules, so callers need not say what has changed. A video goes from the button
 * through AdsManager to OnAdsShown, which issues the reward, the next pause and the count as
 * commands and then redraws.
 */
#include "game/ui/modes/UiMapEventPanel.h"

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Image.h"
#include "game/analytics/AdsManager.h"
#include "game/kit/widgets/Design.h"
#include "game/kit/widgets/ShowPart.h"
#include "game/kit/widgets/SpritesDatabase.h"
#include "game/services/gameserver/SharedTime.h"
#include "game/shop/Purchaser.h"
#include "game/ui/modes/EventProgress.h"
#include "game/ui/modes/MapScreen.h"
#include "game/ui/modes/PeriodicEventsDebugging.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/engine/Calendar.h"
#include "sharedlogic/modules/GameModeEventModule.h"
#include "sharedlogic/modules/PeriodicEventsModule.h"
#include "sharedlogic/modules/SettingsModuleBase.h"
#include "sharedlogic/tables/Definitions.h"

COMPONENT(UiMapEventPanel, BASE(MapEventPanelBase), FIELD(_periodicEventId), FIELD(_adsOfferId), FIELD(_offerID),
          FIELD(_buyPoint), FIELD(_plusAdsBtn), FIELD(_friend), FIELD(_imageScoreIcon), HANDLER(OnTryToBuyPoint))

static constexpr const char* EventVideoPlacement = "eventCurrencyReward";

void UiMapEventPanel::OnCreated() {
    MapEventPanelBase::OnCreated();
    // Null when the template's id is not in the table; UpdateView then draws nothing.
    _currentEventDef = _definitions->GameModeEventDefDict.GetOr(_periodicEventId, nullptr);
    cooldownTime = _settings->GetValue<int32_t>("NYEventAdsCooldownSec");
    maxShowTime = _settings->GetValue<int32_t>("NYEventAdsMaxPerDay");
    _plusAdsBtn->OnClick.Subscribe(this, &UiMapEventPanel::OnAdsButtonPress);

    auto redraw = [this](auto...) { UpdateView(); };
    Service<Purchaser>()->OnPurchaseSuccessfull.Subscribe(this, redraw);
    _periodicEventsModule->OnDailyCounterChanged.Subscribe(this, redraw);
    if (!_friendsClient) return;
    _friendsClient->OnInitialized.Subscribe(this, redraw);
    _friendsClient->OnPartyChanged.Subscribe(this, redraw);
}

void UiMapEventPanel::OnEnabled() {
    RestartTimer();
    UpdateView();
}

bool UiMapEventPanel::PeriodicEventIsActive() const {
    auto running = _periodicEventsModule->GetActiveEvent(_sharedTime->Now());
    // The forced choice is asked first, so an event forced there counts as running outside its
    // schedule.
    return PeriodicEventsDebugging::ActiveEventId() == _periodicEventId ||
           (running && running->EventId == _periodicEventId);
}

void UiMapEventPanel::UpdateView() {
    // Subscribed events may arrive while the panel is off; OnEnabled draws the missed state later.
    if (!_currentEventDef || !IsOn()) return;
    bool isReady = _gameModeEventModule->HasUnclaimedEventReward(_periodicEventId);
    Keldrath::Show(_buyPoint, !isReady);
    Keldrath::Show(_chestGlowImage, isReady);
    ShowClaim(isReady);
    if (const Colour* colour = Design::eventsColors.Find(_periodicEventId)) _imageProgressFill->SetColour(*colour);
    if (const String* icon = Design::eventsToScoreIcons.Find(_periodicEventId))
        _imageScoreIcon->SetSprite(Service<SpritesDatabase>()->GetSprite(*icon));
    EventProgress::ShowPoints(_periodicEventId, *_imageProgressFill, *_textProgress);
    EventProgress::ShowBox(_periodicEventId, *_imageChestIcon);
    OnOffAds();
    Keldrath::Show(_friend, PeriodicEventIsActive() && _friendsClient && _friendsClient->Initialized());
    UpdatePlayButton();
}

void UiMapEventPanel::UpdatePlayButton() {
    if (!PeriodicEventIsActive()) return ShowEnded();
    if (!_periodicEventsModule->DailyLimitReached(_sharedTime->Now())) return AllowPlay();
    // At the daily limit the map screen gets the waiting text and, in place of play, the offer to
    // reset the limit.
    _mapScreen->SetFightButtonText(ModeRules().WaitAtLimit());
    _mapScreen->SetDisablePlayMode(Bound(this, [this] { _mapScreen->ShowBuyResetDailyLimitWarning(); }));
}

// ---- the time left

void UiMapEventPanel::RestartTimer() {
    DateTime now = _sharedTime->Now();
    auto schedule = _periodicEventsModule->GetRelevantEventDef(now, _periodicEventId);
    if (!schedule)
        Log::Error("Couldn't identify relevant event for id {} and date {}", _periodicEventId, now.ToString());
    else if (PeriodicEventIsActive())
        StartTimer(_periodicEventsModule->GetEndDate(now, schedule->Id));
}

String UiMapEventPanel::LongTimeText(TimeSpan left) const {
    // Counts whole days: 2 days and 5 hours give 2, and anything under 24 hours gives an empty
    // text.
    return left.Days() >= 1 ? _localization->Format("offers_time_days", {Format("{}", left.Days())}) : String();
}

// ---- more points. The videos go by the device's own clock.

void UiMapEventPanel::OnTryToBuyPoint() { Service<Purchaser>()->BuyProductID(_offerID); }

int64_t UiMapEventPanel::LastAdTicks() const { // what is stored is the end of the pause
    // With a pause of 300 seconds, a video watched at 23:58 is stored as 00:03 of the next day.
    // Taking the pause off gives 23:58 back, so the video counts for the right day.
    return _gameModeEventModule->GetLastAdsDate(_periodicEventId) - cooldownTime * TimeSpan::TicksPerSecond;
}

int32_t UiMapEventPanel::AdsWatchedToday() const {
    bool wasToday = Calendar::Day(LastAdTicks()) == Calendar::Day(DateTime::UtcNow().ToLocalTime());
    // A count left over from another day is read as 0.
    return wasToday ? _gameModeEventModule->GetAdsWatchedInThisDayTimes(_periodicEventId) : 0;
}

void UiMapEventPanel::OnOffAds() {
    TimeSpan pause(0, 0, cooldownTime);
    bool isRested = Calendar::Left(LastAdTicks(), pause, DateTime::UtcNow().ToLocalTime()) <= TimeSpan();
    bool isInParty = _friendsClient && _friendsClient->ActiveRoom();
    // The count must be below the limit: with 5 a day, the fifth video hides the button until the
    // next day.
    _plusAdsBtn->Owner().SetActive(isRested && AdsWatchedToday() < maxShowTime && !isInParty);
}

void UiMapEventPanel::OnAdsButtonPress() {
    Service<Keldrath::AdsManager> ads;
    if (ads->IsReady(EventVideoPlacement)) ads->ShowAd(Bound(this, [this] { OnAdsShown(); }), EventVideoPlacement);
}

void UiMapEventPanel::OnAdsShown() {
    auto reward = _definitions->ChestsRewardDefDict.GetOr(_adsOfferId, nullptr);
    // Without a reward in the table, the video changes neither the points nor the pause nor the
    // count.
    if (!reward) return;
    namespace Issue = SharedLogicCommand::GameModeEventModule;
    // Taken before the new timestamp is issued, since AdsWatchedToday judges the day by that
    // stamp. After 5 videos yesterday this gives 0 + 1 = 1; read afterwards, the old 5 would pass
    // as today's.
    int32_t watched = AdsWatchedToday() + 1;
    Issue::AddScore(reward->ItemId, reward->Amount, "Ads", reward->Id);
    Issue::UpdateCooldownTimestamp(_periodicEventId, DateTime::UtcNow().ToLocalTime().AddSeconds(cooldownTime).Ticks());
    Issue::UpdateThisDayShowTimes(_periodicEventId, watched);
    UpdateView();
}
