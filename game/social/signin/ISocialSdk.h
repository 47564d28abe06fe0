// An outside service that a player can sign in with, as a SocialSigner sees it.
#pragma once

#include "base/Enum.h"
#include "base/Ref.h"

#include <functional>

ENUM_HERE(SocialType, None = 0, GooglePlay = 1, GameCenter = 2, Facebook = 3, DebugA = 101, DebugB = 102)

using CompleteHandler = std::function<void()>; // may be empty; the outcome is read from the flags afterwards

inline void Complete(const CompleteHandler& completeHandler) {
    if (completeHandler) completeHandler();
}

// A signed-in account.
struct SocialAuthData {
    String socialId;         // what the game server binds to the player
    String socialToken = {}; // a secret: never log it
    String socialName = {};

    String ToString() const { return "socialId: " + socialId; }
    bool IsPropsValueEquals(const SocialAuthData& other) const {
        return socialId == other.socialId && socialToken == other.socialToken && socialName == other.socialName;
    }
    static bool ValueEquals(const Ref<SocialAuthData>& a, const Ref<SocialAuthData>& b) {
        return a && b ? a->IsPropsValueEquals(*b) : !a && !b;
    }
};

class ISocialSdk {
public:
    virtual ~ISocialSdk() = default;

    virtual bool isInited() const = 0;
    virtual bool isProcessing() const = 0;
    virtual bool isSignedIn() const = 0;
    virtual String socialName() const = 0;
    virtual Ref<SocialAuthData> authData() const = 0; // there exactly while signed in

    virtual void Init(CompleteHandler completeHandler) = 0;
    virtual void SignIn(CompleteHandler completeHandler) = 0; // calls back whatever the outcome
    virtual void SignOut() = 0;
};
