// The earlier sign-in component, against the real game server.
#include "engine/platform/Preferences.h"
#include "engine/platform/SignIn.h"
#include "game/legacy/signin/GooglePlayLoginIntegration.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/ExpectError.h"
#include "tests/game/social/Successor.h"

#include <gtest/gtest.h>

namespace olderSignIn {

using namespace engine;

// The same account on every device.
class NemosAccount : public SignInService {
    void Start(Callback done) override { done({.Success = true}); }
    void SignIn(Callback done) override { done({.Success = true}); }
    void SignOut() override {}
    bool IsStarted() const override { return true; }
    bool IsSignedIn() const override { return true; }
    const SignInAccount& Account() const override { return _account; }

    SignInAccount _account{.Id = "nemo", .Name = "Nemo"};
};

static Ref<GooglePlayLoginIntegration> Add(SteppedGame& game) {
    auto login = Object::Create("Login")->Add<GooglePlayLoginIntegration>();
    game.App().Run(2);
    return login;
}

static void SignInAsNemo(SteppedGame& game) {
    SignIn::Use(New<NemosAccount>(), nullptr);
    Add(game);
}

TEST(OlderSignIn, AFailureSwitchesItOffUntilItIsForced) {
    ExpectError("GOOGLE START");
    ExpectError("Not logged in");
    SteppedGame game;
    SignIn::Games().SignOut();
    Local::Fail("Games", "no service");
    Add(game);
    game.Play("wait text:\"Sign-in failed: no service\"\ntap Buttons/A");

    Ref<GooglePlayLoginIntegration> login = Add(game);
    EXPECT_FALSE(login->LoggedIn() || login->ResetNameFromSocial());

    int changes = 0;
    login->OnStateChanged.Subscribe([&] { changes++; });
    SharedLogicCommand::PlayerIdentity::SetPlayerName("Ahab");
    login->Login(true);
    game.App().Run(2);
    EXPECT_TRUE(login->CanResetName() && login->ResetNameFromSocial());
    EXPECT_EQ(game.Get<PlayerIdentity>()->PlayerName(), SignIn::Games().Account().Name);

    login->Logout();
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(Preferences::Int(GooglePlayLoginIntegration::GoogleLoginEnabledKey, 1), 0);
}

TEST(OlderSignIn, TwoPlayersOnOneAccount) {
    ExpectError("GOOGLE START");
    for (bool takesCloud : {false, true}) {
        auto first = std::make_unique<SteppedGame>(SteppedGame::Options{.as = PresetPlayer::veteran});
        SignInAsNemo(*first);
        Guid veteran = first->Get<RequestQueue>()->PlayerId();
        auto second = Successor(std::move(first), {});
        SignInAsNemo(*second);
        if (takesCloud) {
            second->Play("tap text:\"Cloud\"\nwait text:\"Progress transferred\"");
            SharedLogicCommand::PlayerIdentity::SetPlayerName("Too late");
        } else {
            second->Play("tap text:\"This device\"");
        }
        second->App().Run(2);
        second->Restart();
        SignInAsNemo(*second);
        EXPECT_FALSE(second->App().Visible("text:\"Cloud\"")); // the account is this player's now
        EXPECT_EQ(second->Get<RequestQueue>()->PlayerId() == veteran, takesCloud);
        EXPECT_NE(second->Get<PlayerIdentity>()->PlayerName(), "Too late");
    }
}

} // namespace olderSignIn
