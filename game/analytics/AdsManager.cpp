/*
 * Plays rewarded videos on request and the forced advert between battles, and reports how both
 * end. Starting an advert sets _isPlaying; the handlers subscribed in OnStarted lead to Finish,
 * which clears it, raises the statistics event and, for a rewarded video, runs one of the two
 * stored callbacks. The rhythm of the forced advert is kept in the preferences as a day and a
 * counter, not in this object. Experiment groups A and B have separate settings for when forced
 * adverts begin and how often they come.
 */
#include "game/analytics/AdsManager.h"

#include "engine/core/App.h"
#include "engine/platform/Preferences.h"
#include "game/analytics/AbTesting.h"
#include "game/analytics/GameStatistics.h"
#include "game/analytics/StatisticTracker.h"
#include "game/kit/framework/MessageBoxScreen.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/services/VelkarisConfig.h"
#include "sharedlogic/modules/PlayerIdentity.h"

#include <nlohmann/json.hpp>

namespace Keldrath {

using engine::AdvertKind;
using engine::Adverts;

COMPONENT(AdsManager, HANDLER(ShowForcedAdOrIncrementCounter), HANDLER(DebugInterstishional))

void AdsManager::OnStarted() {
    Adverts& adverts = Adverts::Instance();
    adverts.Start(String(engine::App::Config().value("adsKey", "local")));
    adverts.Validate();
    adverts.Rewarded.Subscribe(this, [this](AdvertKind kind, String) { Finish(kind, true); });
    adverts.Failed.Subscribe(this, [this](AdvertKind kind, String reason) {
        Log::Info("I swear this has never happened to me before: {}", reason);
        Finish(kind, false);
    });
    adverts.Closed.Subscribe(this, [this](AdvertKind kind) {
        // After a reward or a failure Finish has already cleared the flag, so the close that
        // follows is ignored. A close that finds it still set counts as not finished, for an
        // interstitial too.
        if (_isPlaying) Finish(kind, false);
    });
}

void AdsManager::OnPaused(bool paused) { Adverts::Instance().SetPaused(paused); }

bool AdsManager::IsReady(const String&) const { return Adverts::Instance().IsReady(AdvertKind::Rewarded); }
void AdsManager::LoadInterstitial() { Adverts::Instance().Load(AdvertKind::Interstitial); }

void AdsManager::ShowAd(std::function<void()> success, const String& zone, std::function<void()> failure) {
    if (IsReady(zone)) {
        // Callbacks, flag and muting are in place before Show, because Finish relies on them as
        // soon as an event arrives.
        _successCallback = std::move(success);
        _failCallback = std::move(failure);
        _isPlaying = true;
        MuteInvitations(true);
        return Adverts::Instance().Show(AdvertKind::Rewarded, zone);
    }
    MessageBoxScreen::Show({.Caption = _localizationData->Get("attention"),
                            .Description = _localizationData->Get("no_ads_available"),
                            .Icon = "message_box_assert",
                            .ButtonALabel = _localizationData->Get("common_ok")});
}

void AdsManager::MuteInvitations(bool mute) const {
    if (_friendsClient) _friendsClient->SetMuteBattleInvitations(mute);
}

void AdsManager::Finish(AdvertKind kind, bool finished) {
    bool isVideo = kind == AdvertKind::Rewarded;
    _isPlaying = false;
    if (isVideo) MuteInvitations(false);
    if (finished) Log::Info("Ad Finished. Rewarding player...");
    GameStatistics::OnVideoWatch(finished, isVideo ? "RewardedVideo" : "InterstitionalVideo");
    if (!isVideo) return;
    // Both callbacks are moved out before either runs, so neither can run twice, and a callback
    // may call ShowAd again without its new pair being wiped.
    auto success = std::exchange(_successCallback, {}), failure = std::exchange(_failCallback, {});
    if (auto& call = finished ? success : failure) call();
}

// ---- the forced advert

bool AdsManager::IsShowInterstitional() const {
    bool showsAds = _playerIdentity->ShouldShowAds();
    int32_t matches = _statisticTracker->GetLabel("MATCHES_TOTAL").Value();
    Log::Info("ShouldShowAds: {} Count Match: {}", showsAds ? "True" : "False", matches);
    // The limit is inclusive: with a setting of 5, a total of 5 matches qualifies and 4 does not.
    if (_abTesting->IsInExperimentGroup())
        return showsAds && _config->IsShowInterstitionalB && matches >= _config->MatchesUntilForcedAdsB;
    return showsAds && _config->IsShowInterstitionalA && matches >= _config->MatchesUntilForcedAdsA;
}

void AdsManager::ShowForcedAdOrIncrementCounter() {
    namespace Preferences = engine::Preferences;
    constexpr const char *DayKey = "last_forced_ad_day", *CounterKey = "ads_matches_counter";
    Log::Info("Try Show battle video");
    bool isGroupB = _abTesting->IsInExperimentGroup();
    int32_t between = (isGroupB ? _config->ForcedMatchEveryNMatchesB : _config->ForcedMatchEveryNMatchesA) - 1;
    int today = DateTime::UtcNow().ToLocalTime().DayOfYear(), counter = Preferences::Int(CounterKey);
    // With N = 4, between is 3. An advert leaves the counter at 0, the next three calls raise it
    // to 1, 2 and 3, and the fourth finds 3 % 3 == 0 and goes on to show. With N of 1 or less
    // every call goes on, and the test of between also keeps the remainder from dividing by zero.
    // The default of -1 matches no day of the year, so the first call ever goes on as well.
    if (Preferences::Int(DayKey, -1) == today && between > 0 && (counter < 1 || counter % between != 0))
        return Preferences::SetInt(CounterKey, counter + 1);
    // Without a loaded advert neither day nor counter changes, so the next call on the same day
    // tries again.
    if (!Adverts::Instance().IsReady(AdvertKind::Interstitial)) return;
    ShowInterstitial(isGroupB ? "betweenBattle_B" : " betweenBattle_A"); // the service knows it with the blank
    Preferences::SetInt(DayKey, today);
    Preferences::SetInt(CounterKey, 0);
}

void AdsManager::DebugInterstishional() {
    if (!Adverts::Instance().IsReady(AdvertKind::Interstitial)) return Log::Info("not ready Interstitional");
    Log::Info("debug interstitional video");
    ShowInterstitial("betweenBattle");
}

void AdsManager::ShowInterstitial(const String& placement) {
    _isPlaying = true;
    Adverts::Instance().Show(AdvertKind::Interstitial, placement);
}

} // namespace Keldrath
