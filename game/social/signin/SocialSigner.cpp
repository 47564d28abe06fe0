/*
 * Runs the two halves of a sign-in one after the other and turns their states into one. `Init` and
 * `SignIn` first wait for the SDK; if it has an account, `SynchServer` hands that to the syncher,
 * and `Finish` closes the operation. `_isProcessing` spans the whole chain and turns away calls
 * that would overlap it. `_isSignedIn` is a stored copy of both halves' state, brought up to date
 * by `CheckSignedInChanged`, which also raises the event.
 */
#include "game/social/signin/SocialSigner.h"

#include "base/Log.h"

// `_name` reads the member, as the parameter has been moved from by then. This relies on
// `_serverSyncher` being declared before `_name`.
SocialSigner::SocialSigner(Ref<ISocialSdk> socialSdk, Ref<SocialServerSyncher> serverSyncher)
    : _socialSdk(std::move(socialSdk)), _serverSyncher(std::move(serverSyncher)),
      _name(_serverSyncher->socialName + "Signer") {}

void SocialSigner::Say(const char* suffix) const { Log::Info(_name + suffix); }

void SocialSigner::Init(CompleteHandler completeHandler) {
    if (isInited() || _isProcessing) {
        Say(isInited() ? " Already Inited" : " Is Processing | Can't Init");
        return Complete(completeHandler);
    }
    SetProcessing(true);
    // Has to come before the SDK's callback, where `isInited` asks both halves.
    _serverSyncher->Init();
    _socialSdk->Init(Bound(this, [this, completeHandler] {
        Say(isInited() ? " Init Success" : " Init Fail");
        if (!isInited()) return Finish(completeHandler);
        Say(_socialSdk->isSignedIn() ? " Auto SignInSdk Success" : " Required Manual SignInSdk");
        _socialSdk->isSignedIn() ? SynchServer(completeHandler) : Finish(completeHandler);
    }));
}

void SocialSigner::SignIn(CompleteHandler completeHandler) {
    if (!isInited()) {
        Log::Error(_name + " Not Inited | Can't SignIn");
        return Complete(completeHandler);
    }
    if (_isSignedIn || _isProcessing) {
        Say(_isSignedIn ? " is already signed in" : " IsProcessing | Can't SignIn");
        return Complete(completeHandler);
    }
    SetProcessing(true);
    _socialSdk->SignIn(Bound(this, [this, completeHandler] {
        Say(_socialSdk->isSignedIn() ? " SignInSdk Success" : " SignInSdk Fail");
        if (_socialSdk->isSignedIn()) return SynchServer(completeHandler);
        Say(" SignIn Fail");
        Finish(completeHandler);
    }));
}

void SocialSigner::SynchServer(CompleteHandler completeHandler) {
    _serverSyncher->Synch(_socialSdk->authData(), Bound(this, [this, completeHandler] {
                              bool isBound = _serverSyncher->isSynched();
                              // Without a binding the service's account is given up too. Otherwise
                              // the SDK would stay signed in while this signer is not.
                              if (!isBound) _socialSdk->SignOut();
                              Say(isBound ? " SynchServer Success" : " SynchServer Fail");
                              Say(isBound ? " SignIn Success" : " SignIn Fail");
                              Finish(completeHandler);
                          }));
}

void SocialSigner::SignOut() {
    if (_isProcessing) return Say(" IsProcessing | Can't SignOut");
    _socialSdk->SignOut();
    _serverSyncher->Desynch();
    CheckSignedInChanged();
}

void SocialSigner::Finish(const CompleteHandler& completeHandler) {
    // Lowered first, so a listener to either event can start a new operation. Those of
    // `onProcessingChanged` still see the old `isSignedIn`.
    SetProcessing(false);
    CheckSignedInChanged();
    Complete(completeHandler);
}

void SocialSigner::SetProcessing(bool processing) {
    if (std::exchange(_isProcessing, processing) != processing) onProcessingChanged();
}

void SocialSigner::CheckSignedInChanged() {
    bool signedIn = _socialSdk->isSignedIn() && _serverSyncher->isSynched();
    // Raises the event only on a real change: a failed sign-in goes from false to false and stays
    // silent.
    if (std::exchange(_isSignedIn, signedIn) != signedIn) onSignedInChanged();
}
