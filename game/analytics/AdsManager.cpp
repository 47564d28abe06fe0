#include "game/analytics/AdsManager.h"

#include "engine/core/App.h"
#include "game/analytics/GameStatistics.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/ui/framework/MessageBoxScreen.h"

#include <nlohmann/json.hpp>

namespace Keldrath {

using engine::AdvertKind;
using engine::Adverts;

COMPONENT(AdsManager)

void AdsManager::OnStarted() {
    Adverts& adverts = Adverts::Instance();
    adverts.Start(String(engine::App::Config().value("adsKey", "local")));
    adverts.Validate();
    adverts.Rewarded.Subscribe(this, &AdsManager::OnRewarded);
    adverts.Failed.Subscribe(this, &AdsManager::OnFailed);
    adverts.Closed.Subscribe(this, [this](AdvertKind) { MuteInvitations(false); });
}
void AdsManager::OnDestroyed() {
    Adverts::Instance().Rewarded.Unsubscribe(this);
    Adverts::Instance().Failed.Unsubscribe(this);
}
void AdsManager::OnPaused(bool paused) { Adverts::Instance().SetPaused(paused); }

bool AdsManager::IsReady(const String&) const { return Adverts::Instance().IsReady(AdvertKind::Rewarded); }
void AdsManager::LoadInterstitial() { Adverts::Instance().Load(AdvertKind::Interstitial); }

void AdsManager::DebugInterstishional() {
    if (Adverts::Instance().IsReady(AdvertKind::Interstitial)) Adverts::Instance().Show(AdvertKind::Interstitial, "");
}

void AdsManager::ShowAd(std::function<void()> success, const String& zone, std::function<void()> failure) {
    _successCallback = std::move(success);
    _failCallback = std::move(failure);
    if (IsReady(zone)) {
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

static const char* VideoTypeOf(AdvertKind kind) {
    return kind == AdvertKind::Rewarded ? "RewardedVideo" : "InterstitionalVideo";
}

void AdsManager::OnRewarded(AdvertKind kind, const String&) {
    MuteInvitations(false);
    Log::Info("Ad Finished. Rewarding player...");
    GameStatistics::OnVideoWatch(true, VideoTypeOf(kind));
    if (auto call = _successCallback) call();
}
void AdsManager::OnFailed(AdvertKind kind, const String& reason) {
    MuteInvitations(false);
    GameStatistics::OnVideoWatch(false, VideoTypeOf(kind));
    Log::Info("I swear this has never happened to me before: {}", reason);
    if (auto call = _failCallback) call();
}

} // namespace Keldrath
