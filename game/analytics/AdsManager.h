// Videos that players watch for a reward, such as free repairs, boxes and other quests, and the forced advert between
// battles. While a video plays, invitations to parties wait.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/platform/Adverts.h"
#include "game/services/texts/ILocalization.h"

class EngineFriendsClient;
class PlayerIdentity;
class StatisticTracker;
class VelkarisConfig;

namespace Keldrath {

class AbTesting;

class AdsManager : public engine::Behaviour {
public:
    bool IsReady(const String& zone) const; // all zones share the same videos
    // Without a video a message box says so, and neither call comes. One that is closed early has failed.
    void ShowAd(std::function<void()> success, const String& zone, std::function<void()> failure = {});

    static void LoadInterstitial();
    bool IsShowInterstitional() const; // forced adverts apply to this player now
    // After a battle: the day's first call shows an advert, then one in N.
    void ShowForcedAdOrIncrementCounter();
    void DebugInterstishional(); // for developers: the advert between battles, if one is ready

protected:
    void OnStarted() override;
    void OnPaused(bool paused) override;

private:
    void MuteInvitations(bool mute) const;
    void ShowInterstitial(const String& placement);
    void Finish(engine::AdvertKind kind, bool finished);

    Service<EngineFriendsClient> _friendsClient;
    Service<ILocalization> _localizationData;
    Service<VelkarisConfig> _config;
    Service<PlayerIdentity> _playerIdentity;
    Service<StatisticTracker> _statisticTracker;
    Service<AbTesting> _abTesting;
    bool _isPlaying = false; // and neither reward nor failure has come
    std::function<void()> _successCallback, _failCallback;
};

} // namespace Keldrath
