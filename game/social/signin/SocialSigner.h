// Signs the player in with one service: first at the service, then by binding its account on the game server. It counts
// as signed in when both have succeeded. Every call with a handler calls it once, also when the call is refused.
#pragma once

#include "base/Event.h"
#include "game/social/signin/SocialServerSyncher.h"

class SocialSigner : public Referable {
public:
    SocialSigner(Ref<ISocialSdk> socialSdk, Ref<SocialServerSyncher> serverSyncher);
    explicit SocialSigner(const Ref<ISocialSdk>& socialSdk)
        : SocialSigner(socialSdk, New<SocialServerSyncher>(socialSdk->socialName())) {}

    Event<> onSignedInChanged, onProcessingChanged;

    bool isInited() const { return _socialSdk->isInited() && _serverSyncher->isInited(); }
    bool isProcessing() const { return _isProcessing; }
    bool isSignedIn() const { return _isSignedIn; }
    Ref<SocialAuthData> authData() const { return _socialSdk->authData(); }

    void Init(CompleteHandler completeHandler); // binds an account that is still signed in from an earlier run
    void SignIn(CompleteHandler completeHandler);
    void SignOut();

private:
    void SynchServer(CompleteHandler completeHandler);
    void Finish(const CompleteHandler& completeHandler);
    void SetProcessing(bool processing);
    void CheckSignedInChanged();
    void Say(const char* suffix) const;

    Ref<ISocialSdk> _socialSdk;
    Ref<SocialServerSyncher> _serverSyncher;
    String _name;
    bool _isProcessing = false, _isSignedIn = false;
};
