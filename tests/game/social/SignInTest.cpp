// Binding accounts through the settings, against the real game server.
#include "engine/core/App.h"
#include "engine/platform/Seam.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/social/signin/DebugLoginerApi.h"
#include "game/social/signin/Socials.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/ExpectError.h"
#include "tests/game/social/Successor.h"

#include <gtest/gtest.h>

namespace signIn {

static const SteppedGame::Options WithTestSigners{.settings = R"({"DebugSignersEnabled": true})", .height = 960};

static Ref<SocialSigner> Signer(SocialType type) { return Socials::Instance()->GetSocialSigner(type); }

static void SignInAsNemo(SteppedGame& game) {
    game.Play("advance 6\ntap UiMainScreenController/Settings\ntap More/DebugA\ntap Panel/Id\ntype \"nemo\"\ntap "
              "Panel/SignIn");
}

// A veteran has the account, and a new player signs in with it.
static std::unique_ptr<SteppedGame> InConflict(Guid& veteran) {
    SteppedGame::Options options = WithTestSigners;
    options.as = PresetPlayer::veteran;
    auto first = std::make_unique<SteppedGame>(options);
    SignInAsNemo(*first);
    first->Play("wait DebugA/On");
    veteran = first->Get<RequestQueue>()->PlayerId();
    auto second = Successor(std::move(first), WithTestSigners);
    SignInAsNemo(*second);
    second->Play("wait screen MessageBoxScreen\nadvance 1");
    return second;
}

TEST(SignIn, TheStartSignsInUntilThePlayerSignsOut) {
    SteppedGame game;
    EXPECT_EQ(game.Get<PlayerIdentity>()->PlayerName(), Signer(SocialType::GooglePlay)->authData()->socialName);
    game.App().Run(1); // the server's profile may still bear the name from before
    EXPECT_TRUE(game.App().Print("Home/Player").Contains(game.Get<PlayerIdentity>()->PlayerName()));
    game.Play("tap UiMainScreenController/Settings\nwait Games/On\ntap SignIn/Social\nwait Social/On");
    EXPECT_FALSE(game.App().Visible("More/DebugA"));

    game.Restart(); // the same accounts again
    game.Play(
        "tap UiMainScreenController/Settings\nwait Social/On\nwait Games/On\ntap SignIn/Games\nwait gone Games/On");
    game.Restart();
    EXPECT_FALSE(Signer(SocialType::GooglePlay)->isSignedIn());
}

TEST(SignIn, FailuresCallBackOnceAndLeaveThePlayerSignedOut) {
    ExpectError("Connection error."); // the friends' client
    SteppedGame game;
    Ref<SocialSigner> games = Signer(SocialType::GooglePlay), social = Signer(SocialType::Facebook);
    int calls = 0;
    games->SignOut();
    engine::Local::Fail("Games", "no service");
    games->SignIn([&] { calls++; });
    game.Play("wait text:\"Sign-in failed: no service\"\nadvance 1");
    EXPECT_TRUE(games->isProcessing());
    game.Play("tap Buttons/A\nadvance 1");
    EXPECT_EQ(calls, 1);

    game.StopServers();
    social->SignIn([&] { calls++; });
    game.App().Run(9);
    EXPECT_EQ(calls, 1);
    game.App().Run(12);
    EXPECT_EQ(calls, 2);
    for (const auto& signer : {games, social})
        EXPECT_FALSE(signer->isSignedIn() || signer->isProcessing() || signer->authData());
}

TEST(SignIn, InAConflictThisDeviceCanTakeTheAccount) {
    Guid veteran;
    auto game = InConflict(veteran);
    game->Play("tap text:\"This device\"\nwait DebugA/On");
    game->Restart();
    game->App().Run(7); // it binds again, without a question
    EXPECT_TRUE(Signer(SocialType::DebugA)->isSignedIn());
    EXPECT_NE(game->Get<RequestQueue>()->PlayerId(), veteran);
}

TEST(SignIn, APlayerWithoutExperienceLosesTheAccountUnasked) {
    auto first = std::make_unique<SteppedGame>(WithTestSigners);
    ASSERT_EQ(first->Get<ExperienceModule>()->Exp(), 0);
    SignInAsNemo(*first);
    first->Play("wait DebugA/On");
    auto second = Successor(std::move(first), WithTestSigners);
    SignInAsNemo(*second);
    second->Play("wait DebugA/On");
}

TEST(SignIn, InAConflictTheCloudsProgressComesWithTheNextStart) {
    Guid veteran;
    auto game = InConflict(veteran);
    game->Play("tap text:\"Cloud\"\nwait text:\"Progress transferred\"");
    SharedLogicCommand::PlayerIdentity::SetPlayerName("Too late");
    game->App().Run(40);
    game->Restart();
    EXPECT_EQ(game->Get<RequestQueue>()->PlayerId(), veteran);
    EXPECT_EQ(game->Get<ExperienceModule>()->Level(), 20);
    EXPECT_NE(game->Get<PlayerIdentity>()->PlayerName(), "Too late");
}

TEST(SignIn, TheTestAccountRefusesMisuseAndIsRememberedUntilItSignsOut) {
    using enum DebugLoginerApi::SignResult;
    for (const char* error : {"Not initialized", "UserId is empty", "Already signedIn"}) ExpectError(error);
    SteppedGame game;
    std::vector<DebugLoginerApi::SignResult> results;
    auto note = [&](DebugLoginerApi::SignResult result) { results.push_back(result); };
    auto started = [&] {
        auto api = New<DebugLoginerApi>("Trial");
        api->Init({});
        api->SignIn(note); // too early
        game.App().Run(5.1f);
        return api;
    };
    Ref<DebugLoginerApi> api = started();
    api->SignIn([](auto) { ADD_FAILURE() << "the next window replaces this one"; });
    api->SignIn(note);
    game.Play("advance 0.1\ntap UiWindowDebugLoginer/Panel/Cancel");
    api->SignIn(note);
    game.Play("tap Panel/Id\ntype \" \"\ntap Panel/SignIn\ntap Panel/Id\ntype \"nemo\"\ntap Panel/SignIn");
    api->SignIn(note);
    EXPECT_EQ(results, (std::vector{Cancel, Success}));

    EXPECT_EQ(started()->authData()->userId, "nemo");
    api->SignOut();
    EXPECT_FALSE(started()->isSignedIn());
}

} // namespace signIn
