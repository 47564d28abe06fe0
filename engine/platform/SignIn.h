// Accounts outside of the game: `SignIn::Games()` is the platform's games service, `SignIn::Social()` a social network.
// Every call with a callback calls it exactly once. Who was signed in when the game ended still is after `Start`.
#pragma once

#include "engine/platform/Seam.h"

namespace engine {

struct SignInAccount {
    String Id, Name;
    String Token; // secret: neither log nor show it
};
struct SignInResult {
    bool Success = false, Cancelled = false;
    String Error = "";
};

class SignInService : public Referable {
public:
    using Callback = std::function<void(const SignInResult&)>;
    virtual ~SignInService() = default;

    virtual void Start(Callback done) = 0;
    virtual bool IsStarted() const = 0;
    virtual void SignIn(Callback done) = 0;
    virtual void SignOut() = 0;
    virtual bool IsSignedIn() const = 0;
    virtual const SignInAccount& Account() const = 0; // all null while signed out
};

namespace SignIn {
SignInService& Games();
SignInService& Social();
void Use(Ref<SignInService> games, Ref<SignInService> social); // none: new local ones
} // namespace SignIn

} // namespace engine
