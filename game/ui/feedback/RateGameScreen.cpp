/*
 * Runs the question for a rating and times how long it is shown. Each answer runs a command of the
 * shared logic and reports its name and the time to the statistics. A star also starts Redirect,
 * which waits briefly, closes the screen and opens what fits the rating. From that click on
 * _isRated blocks the other answers.
 */
#include "game/ui/feedback/RateGameScreen.h"

#include "engine/core/App.h"
#include "engine/core/Time.h"
#include "game/analytics/GameStatistics.h"
#include "game/analytics/StatisticTracker.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/kit/framework/NotificationGui.h"
#include "game/services/VelkarisConfig.h"
#include "game/ui/feedback/SendFeedbackScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"

COMPONENT(RateGameScreen, FIELD(_stars), HANDLER(Close), HANDLER(RateLater), HANDLER(NeverRate),
          HANDLER(OnRatingStarClick))

void RateGameScreen::OnEnabled() {
    for (const auto& star : _stars) star->SetActive(false);
    _timeShowing = 0;
}

void RateGameScreen::OnFrame() { _timeShowing += engine::Time::Delta; }
void RateGameScreen::Leave() { Service<NotificationGui>()->Close(Ref<RateGameScreen>(this)); }

void RateGameScreen::RateLater() {
    // The screen stays open for a moment after a star is clicked; a press on "later" or close in
    // that time must not count as a second answer.
    if (_isRated) return;
    SharedLogicCommand::RateGameModule::RateGameLater(Service<StatisticTracker>()->GetLabel("MATCHES_TOTAL").Value());
    Leave();
    Keldrath::GameStatistics::OnRateApp("RateGameLater", _timeShowing, 0);
}

void RateGameScreen::NeverRate() {
    if (_isRated) return;
    SharedLogicCommand::RateGameModule::NeverRateGame();
    Leave();
    Keldrath::GameStatistics::OnRateApp("NeverRateGame", _timeShowing, 0);
}

void RateGameScreen::OnRatingStarClick(Ref<engine::Object> star) {
    // Tests and sets the flag in one step, so just the first click counts.
    if (std::exchange(_isRated, true)) return;
    // The fourth star gives 3, which lights four stars and leads to the feedback form. The fifth
    // gives 4 and leads to the store.
    int rating = _stars.IndexOf(star); // from 0
    for (int i = 0; i < _stars.Count(); i++) _stars[i]->SetActive(i <= rating);
    StartRoutine(Redirect(rating >= 4));
    Keldrath::GameStatistics::OnRateApp("RateGame", _timeShowing, rating);
}

engine::Routine RateGameScreen::Redirect(bool toStore) {
    // Comes before the wait, so the answer is recorded even if the screen goes away during the
    // delay.
    SharedLogicCommand::RateGameModule::NeverRateGame();
    co_await engine::Seconds(REDIRECT_DELAY);
    Leave();
    // When no store page is configured, a high rating gets a box with thanks instead.
    if (!toStore)
        Service<NotificationGui>()->Show<SendFeedbackScreen>();
    else if (String page = Service<VelkarisConfig>()->StorePageUrl; !page.IsNullOrEmpty())
        engine::App::Open(page);
    else
        Keldrath::MessageBoxScreen::Show({.Caption = Service<ILocalization>()->Get("rate_thanks"),
                                          .Description = "",
                                          .ButtonALabel = Service<ILocalization>()->Get("OK"),
                                          .TapAnywhereAction = [] {}});
}
