// Videos that players watch for a reward: free repairs, boxes, other quests. While one plays, invitations to parties
// wait.
#pragma once

#include "base/Container.h"
#include "engine/core/Behaviour.h"
#include "engine/platform/Adverts.h"
#include "game/services/texts/ILocalization.h"

class EngineFriendsClient;

namespace Keldrath {

class AdsManager : public engine::Behaviour {
public:
    bool IsReady(const String& zone) const; // all zones share the same videos
    // Without a video a message box says so, and neither call comes.
    void ShowAd(std::function<void()> success, const String& zone, std::function<void()> failure = {});
    static void LoadInterstitial();
    void DebugInterstishional(); // for developers: the advert between battles, if one is ready

protected:
    void OnStarted() override;
    void OnDestroyed() override;
    void OnPaused(bool paused) override;

private:
    void OnRewarded(engine::AdvertKind kind, const String& placement);
    void OnFailed(engine::AdvertKind kind, const String& reason);
    void MuteInvitations(bool mute) const;

    Service<EngineFriendsClient> _friendsClient;
    Service<ILocalization> _localizationData;
    std::function<void()> _successCallback, _failCallback;
};

} // namespace Keldrath
