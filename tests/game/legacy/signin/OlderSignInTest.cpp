// The earlier sign-in component, against the real game server.
#include "engine/core/Scenes.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/SignIn.h"
#include "game/legacy/signin/GooglePlayLoginIntegration.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/ExpectError.h"
#include "tests/game/core/GameWorld.h"
#include "tests/game/services/ScriptedServer.h"
#include "tests/game/social/Successor.h"

#include <gtest/gtest.h>

namespace olderSignIn {

using namespace engine;

// The same account on every device.
class NemosAccount : public SignInService {
    void Start(Callback done) override { done({.Success = true}); }
    void SignIn(Callback done) override { done({.Success = true}); }
    // Signing out changes nothing here: IsSignedIn goes on answering true with the same account.
    void SignOut() override {}
    bool IsStarted() const override { return true; }
    bool IsSignedIn() const override { return true; }
    const SignInAccount& Account() const override { return _account; }

    // A fixed Id is what makes two separate players collide on one account.
    SignInAccount _account{.Id = "nemo", .Name = "Nemo"};
};

// Waits two seconds for the component to start and try its login. Components from earlier calls
// may still be there, so the last one found is returned.
static Ref<GooglePlayLoginIntegration> Add(SteppedGame& game) {
    game.Play("open GooglePlayLoginIntegration\nadvance 2");
    return Scenes::All<GooglePlayLoginIntegration>().back();
}

// The service is replaced before the component is added, because the component begins its login as
// soon as it runs.
static void SignInAsNemo(SteppedGame& game) {
    SignIn::Use(New<NemosAccount>(), nullptr);
    Add(game);
}

// The first component fails and stores that the login is off, so the second one stays idle at its
// start and signs in only through Login(true).
TEST(OlderSignIn, AFailureSwitchesItOffUntilItIsForced) {
    ExpectError("GOOGLE START");
    ExpectError("Not logged in");
    SteppedGame game;
    // Both lines come before Add, so that the component's own login attempt finds nobody signed in
    // and then meets the failure.
    SignIn::Games().SignOut();
    Local::Fail("Games", "no service");
    Add(game);
    game.Play("wait text:\"Sign-in failed: no service\"\ntap Buttons/A");

    Ref<GooglePlayLoginIntegration> login = Add(game);
    Device::IsEditor = true; // where even a forced one does nothing
    login->Login(true);
    game.App().Run(2);
    // Put back at once, or the forced login further down would do nothing either.
    Device::IsEditor = false;
    EXPECT_FALSE(login->LoggedIn() || login->ResetNameFromSocial());

    int changes = 0;
    // Subscribed only now, so the count of 2 covers the forced login up to the logout and leaves
    // out the failed attempts.
    login->OnStateChanged.Subscribe([&] { changes++; });
    // A name different from the account's makes the reset below visible.
    SharedLogicCommand::PlayerIdentity::SetPlayerName("Ahab");
    login->Login(true);
    game.App().Run(2);
    EXPECT_TRUE(login->CanResetName() && login->ResetNameFromSocial());
    EXPECT_EQ(game.Get<PlayerIdentity>()->PlayerName(), SignIn::Games().Account().Name);

    login->Logout();
    EXPECT_EQ(changes, 2);
    // The default of 1 would show through if the key were missing, so a 0 proves that the logout
    // wrote it.
    EXPECT_EQ(Preferences::Int(GooglePlayLoginIntegration::GoogleLoginEnabledKey, 1), 0);
}

// The first player ties the account to their progress, then a second player signs in with it and
// must choose. Cloud turns the second player into the first, while This device keeps the second
// player's own id and moves the account over.
TEST(OlderSignIn, TwoPlayersOnOneAccount) {
    ExpectError("GOOGLE START");
    for (bool takesCloud : {false, true}) {
        auto first = std::make_unique<SteppedGame>(SteppedGame::Options{.as = PresetPlayer::veteran});
        SignInAsNemo(*first);
        // Read now, because the first game is handed over on the next line.
        Guid veteran = first->Get<RequestQueue>()->PlayerId();
        auto second = Successor(std::move(first), {});
        SignInAsNemo(*second);
        if (takesCloud) {
            second->Play("tap text:\"Cloud\"\nwait text:\"Progress transferred\"");
            // A change made after the transfer belongs to the player being left behind and must
            // not reach the veteran's profile.
            SharedLogicCommand::PlayerIdentity::SetPlayerName("Too late");
        } else {
            second->Play("tap text:\"This device\"");
        }
        second->App().Run(2);
        // The chosen side has to hold after a restart, when the identity is loaded afresh.
        second->Restart();
        SignInAsNemo(*second);
        EXPECT_FALSE(second->App().Visible("text:\"Cloud\"")); // the account is this player's now
        EXPECT_EQ(second->Get<RequestQueue>()->PlayerId() == veteran, takesCloud);
        EXPECT_NE(second->Get<PlayerIdentity>()->PlayerName(), "Too late");
    }
}

TEST(OlderSignIn, TakesAnAccountUnaskedWhenNoProgressIsAtStake) {
    using enum S::GetProfileByFacebookIdCode;
    ExpectError("GOOGLE START");
    ExpectError("Get profile by facebook result: FACEBOOK_ID_NOT_FOUND");
    // A found profile with no progress and a missing profile both let the component take the
    // account by force. An unknown id needs no force, so the flag must stay unset there.
    for (auto [code, takes] : {std::pair{OK, true}, {USER_PROGRESS_NOT_FOUND, true}, {FACEBOOK_ID_NOT_FOUND, false}}) {
        const Bytes taken = MessagePack::Write(S::SetFacebookIdResponse{.NewPlayerId = Guid().ToByteArray()});
        S::UserProfile beginner{.UserId = Guid().ToByteArray()};
        // A default experience state is what marks the found profile as a beginner's.
        beginner.ModulesDict.Set("ExperienceModule", MessagePack::Write(ExperienceModuleState{}));
        const Bytes found = MessagePack::Write(
            S::GetProfileByFacebookIdResponse{.Profile = MessagePack::Write(beginner), .ResultCode = code});
        // Atomic because the server's handler sets it from another thread. It is declared before
        // the server, so it outlives the handler that refers to it.
        std::atomic<bool> forced = false;
        ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
            bool binds = call.name == "SetFacebookId";
            if (binds && call.header.SetFacebookIdRequest->Forced) forced = true;
            ScriptedServer::Reply(response, {.ResponseCode = ResponseCode::OK}, binds ? taken : found);
        });
        GameWorld world;
        Service<CommandProcessor>()->BlockedUntilGameRestart = true; // this server takes no commands
        Service<VelkarisConfig>()->UseLocalState = false;
        // The address must be set before the login component exists, since that one sends its
        // requests on its own.
        Service<VelkarisConfig>()->DynamicURL = server.Url();
        SignIn::Use(New<NemosAccount>(), nullptr);
        Object::Create("Login")->Add<GooglePlayLoginIntegration>();
        world.App.Frames(2);
        for (int turn = 0; turn < 3; turn++) { // requests go in order: each of these waits for one of the three
            bool answered = false;
            Service<RequestQueue>()->SendRequest("Feedback", New<S::Request>(),
                                                 [&](const auto&, const auto&) { answered = true; });
            ASSERT_TRUE(world.App.Until([&] { return answered; }, 60));
        }
        EXPECT_EQ(forced, takes) << EnumText(code);
    }
}

} // namespace olderSignIn
