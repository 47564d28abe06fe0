// The friends panel and the party's screens in the whole game, with other players on its servers.
#include "base/MessagePack.h"
#include "engine/core/Scenes.h"
#include "engine/input/Clipboard.h"
#include "engine/ui/widgets/InputField.h"
#include "game/analytics/AdsManager.h"
#include "game/kit/framework/Gui.h"
#include "game/net/friends/EngineFriendsClient.h"
#include "game/net/friends/model/PartyFriends.h"
#include "game/net/friends/transport/TransportFactories.h"
#include "game/services/Config.h"
#include "game/social/party/EngineFriendsClientExtension.h"
#include "game/start/Launch.h"
#include "game/start/Peer.h"
#include "game/ui/friends/UiFriendGiftListItem.h"
#include "game/ui/modes/MapScreen.h"
#include "game/ui/results/MenuLoadedTracker.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/layouts/EconomyRecords.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/FriendsModule.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

namespace friendsScreensTest {

using FriendsClient::RoomStatus;
using testing::HasSubstr;

class FriendsScreens : public testing::Test {
protected:
    void Open(const char* tab) {
        game.Play(Format("tap Home/Player\ntap Rail/Friends\ntap Tabs/{}\nadvance 0.5", tab));
    }
    std::string Print(const char* target) { return app.Print(target).Trim().Std(); }
    void Answer(const char* text, const char* button = "A") {
        game.Play("wait screen MessageBoxScreen");
        EXPECT_THAT(Print("screen MessageBoxScreen"), HasSubstr(text));
        game.Play(Format("tap Buttons/{}\nadvance 1", button));
    }
    void Find(const String& id) {
        engine::Scenes::Find<engine::InputField>()->SetText("");
        game.Play(Format("tap Theirs/Field\ntype \"{}\"\ntap Theirs/Go", id));
    }
    Ref<FriendsClient::IFriendsClient> Me() { return game.Get<EngineFriendsClient>()->Client(); }

    // The peer accepts at once.
    void HostAPartyWith(Peer& peer) {
        peer.Befriend();
        peer.client->Lobby()->OnRoomInvite.Subscribe([](const auto& invite) { invite->Accept(nullptr); });
        game.Get<Gui>()->Show<MapScreen>();
        game.Play("tap Rail/Team\ntap Party/Invite\ntap Friend/Invite\nwait Friend/Joined\ntap Panel/Done\nadvance 1");
    }
    void BeInvitedBy(Peer& peer) {
        if (!peer.Room()) peer.client->Lobby()->CreateRoom({}, R"({"Mode":2,"PhotonRoomId":null})", nullptr);
        peer.Settle();
        peer.Room()->CanInvite().First()->Invite(nullptr);
    }

    SteppedGame game{{.as = PresetPlayer::veteran}};
    engine::Headless& app = game.App();
};

TEST_F(FriendsScreens, FindPlayersByIdAndEndFriendships) {
    Peer ann(game), bob(game);
    Open("List");
    EXPECT_THAT(Print("Friends/List"), HasSubstr("No friends yet"));
    game.Play("tap Empty/Search\ntap Mine/Copy");
    EXPECT_EQ(engine::Clipboard::Text(), Me()->Id().ToString());
    Find("AB_DEF");
    Answer("Not a friend code");
    Find("000-001");
    Answer("Nobody found");
    for (int attempt = 0; attempt < 2; attempt++) {
        Find(ann.client->Id().ToString().ToLower() + " ");
        Answer(ann.Name().CStr());
    }
    Answer("waits for an answer");
    ann.client->FriendList()->FriendInvitations().First()->Accept(nullptr);

    bob.AskForFriendship();
    game.Play("wait Rail/Friends/New\nwait Requests/New\ntap Tabs/Requests\ntap Request/Accept\nwait gone "
              "Requests/New\ntap Tabs/List");
    EXPECT_EQ(Print("Friends/Count"), "2/30");
    bob.client->Stop();
    game.Play("advance 1\nskip 25\ntap Tabs/Gifts\ntap Tabs/List");
    EXPECT_EQ(Print("Friend/Status#1") + ", " + Print("Friend/Status#2"), "Online, 1 d ago");
    game.Play("tap Friend/Remove#2\ntap Question/Yes\nadvance 0.5");
    EXPECT_EQ(Print("Friends/Count"), "1/30");
}

TEST_F(FriendsScreens, ARequestThatIsDeclinedOrWithdrawnMakesNoFriend) {
    Peer ann(game), bob(game);
    Open("Requests");
    ann.AskForFriendship();
    game.Play("tap Request/Decline\nwait gone Request/Decline");
    int64_t request = 0;
    bob.client->InviteFriend(Me()->Id(), [&](int64_t id, auto) { request = id; });
    game.Play("wait Request/Decline\nadvance 0.5");
    bob.client->InviteFriendCancel(request);
    bob.client->InviteFriend(Me()->Id(), [&](int64_t id, auto) { request = id; });
    game.Play("advance 0.5");
    EXPECT_EQ(Me()->FriendList()->FriendInvitations().Count(), 1);
    bob.client->InviteFriendCancel(request);
    ExpectError("Answer invite");
    game.Play("advance 0.5\ntap Request/Accept"); // it stays in the list until it is answered
    Answer("Error");
    game.Play("wait gone Request/Decline\nwait gone Requests/New\ntap Tabs/List");
    EXPECT_EQ(Print("Friends/Count"), "0/30");
}

TEST_F(FriendsScreens, ARequestLapsesAfterAWeekAndCanBeMadeAnew) {
    Peer ann(game), bob(game);
    Open("Requests");
    ann.AskForFriendship();
    auto own = bob.client->CreateInvitaion(ann.client->Id(), nullptr);
    own->Send();
    bob.Settle();
    game.Play("wait Request/Accept\nskip 167\nadvance 2");
    EXPECT_TRUE(app.Visible("Request/Accept"));
    EXPECT_FALSE(own->CanResend());
    game.Play("skip 2\nwait Requests/Empty\nwait gone Requests/New");
    bob.Settle();
    EXPECT_TRUE(own->CanResend());
    ann.AskForFriendship();
    game.Play("wait Request/Accept");
}

TEST_F(FriendsScreens, OfferThoseMetInBattleWhoAreNoFriendsYet) {
    Peer ann(game), bob(game);
    ann.Befriend();
    SharedLogicCommand::FriendsModule::SetInvitableFromBattle({ann.client->Id().Value(), bob.client->Id().Value()});
    Open("Met");
    EXPECT_EQ(game.Get<FriendsModule>()->InvitableFromBattles().Count(), 1);
    game.Play("tap Stranger/Add\nwait Met/Empty\nadvance 0.5");
    EXPECT_EQ(bob.client->FriendList()->FriendInvitations().Count(), 1);
}

TEST_F(FriendsScreens, ClaimAllGiftsOneByOneAndGetPastARefusedOne) {
    Peer ann(game), bob(game);
    ann.Befriend();
    bob.Befriend();
    for (int day = 0; day < 2; day++) {
        ann.Player()->SendGift(0, nullptr);
        bob.Player()->SendGift(0, nullptr);
        game.Play("advance 1\nskip 25");
    }
    bob.Player()->RemoveFriend();
    Me().As<FriendsClient::FriendsClient>()->IncomingMessage( // of which the server knows nothing
        FriendsClient::FriendEvent::Gift,
        FriendsClient::FriendGiftEventMessage{.From = ann.client->Id(), .GiftId = 99});
    Open("Gifts");
    game.Play("tap Gifts/ClaimAll");
    Answer("NoGift");
    for (int gift = 0; gift < 4; gift++) {
        game.Play("wait screen DiDuzeredaroDuzuvEvaredUdodiz");
        EXPECT_FALSE(app.Visible("Gifts/ClaimAll"));
        game.Play("key Escape\nadvance 0.5");
    }
    EXPECT_FALSE(app.Visible("screen MessageBoxScreen"));
    EXPECT_EQ(Me()->FriendList()->Gifts().Count(), 1);

    game.Play("tap Gifts/SendAll\nwait Gifts/NextIn\nadvance 0.5");
    EXPECT_EQ(Print("Gift/Caption") + ", " + Print("Gifts/NextIn"), "In 1 d, In 1 d");
    EXPECT_EQ(ann.client->FriendList()->Gifts().Count(), 1);
}

TEST_F(FriendsScreens, AGiftIsGrantedOnceWhereverTheGameEnds) {
    namespace fs = std::filesystem;
    {
        Peer ann(game);
        ann.Befriend();
        ann.Player()->SendGift(0, nullptr);
        game.App().Run(1);
    }
    auto pool = [&] { // which each gift enlarges
        auto profile = MessagePack::Read<S::UserProfile>(game.Get<ISharedLogic>()->SerializedState());
        return MessagePack::Read<FriendsState>(profile.ModulesDict.At("FriendsModule")).MoneyLeft;
    };
    int before = pool();
    auto isWaiting = [&] { return !Me()->FriendList()->Gifts().IsEmpty(); };
    Me()->FriendList()->Gifts().First()->Claim(nullptr); // nobody is left to grant what the server answers
    game.App().Run(2);

    const fs::path file = game.Folder() / "server/server.sqlite", copy = game.Folder() / "copy.sqlite";
    game.Restart([&] { fs::copy_file(file, copy); });
    game.App().Run(2);
    ASSERT_TRUE(isWaiting());
    auto gift = Me()->FriendList()->Gifts().First();
    for (int calls = 0; calls < 2; calls++) // one had waited for the connection
        UiFriendGiftListItem::Claim(gift, [](bool granted) { EXPECT_TRUE(granted); });
    game.Play("wait screen DiDuzeredaroDuzuvEvaredUdodiz\nadvance 0.5");
    EXPECT_EQ(pool(), before + 200);

    // The server has not heard of it.
    game.Restart([&] { fs::copy_file(copy, file, fs::copy_options::overwrite_existing); });
    game.App().Run(2);
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(pool(), before + 200);
}

TEST_F(FriendsScreens, OutlastTheirServer) {
    ExpectError("Connection error.");
    Peer ann(game);
    ann.Befriend();
    Open("List");
    ann.client->Stop();
    game.StopServers();
    game.Play("wait screen MessageBoxScreen\nadvance 10");
    game.ResumeServers();
    game.Play("wait gone screen MessageBoxScreen");
    ann.client->Start();
    game.Play("wait text:\"Online\""); // in a row that was built anew

    game.StopServers();
    Answer("No answer from the server");
    EXPECT_TRUE(app.Visible("Corner/Battle"));
}

TEST_F(FriendsScreens, AHostMayTapInviteTwiceAndQuitInThatParty) {
    {
        Peer ann(game);
        ann.Befriend();
        game.Get<Gui>()->Show<MapScreen>();
        game.Play("tap Rail/Team\ntap Party/Invite\ntap Friend/Invite\ntap Friend/Waiting\nadvance 1");
        EXPECT_FALSE(app.Visible("Friend/Declined"));
    }
    game.Restart();
}

TEST_F(FriendsScreens, WhoDeclinesIsLeftAloneForAWhile) {
    Peer ann(game);
    ann.Befriend();
    int invitations = 0;
    ann.client->Lobby()->OnRoomInvite.Subscribe([&](const auto& invite) {
        invitations++;
        invite->Reject(nullptr);
    });
    game.Get<Gui>()->Show<MapScreen>();
    game.Play("tap Rail/Team\ntap Party/Invite\ntap Friend/Invite\nwait Friend/Declined");
    EXPECT_THROW(app.Tap("Friend/Invite"), Error); // it is locked
    app.Run(21);
    game.Play("tap Friend/Invite\nadvance 1");
    EXPECT_EQ(invitations, 2);
}

TEST_F(FriendsScreens, AHostChoosesForTheParty) {
    game.Get<Gui>()->Show<MapScreen>();
    game.Play("tap Rail/Team\ntap Party/Invite");
    Answer("Nobody to invite");
    EXPECT_FALSE(game.Get<EngineFriendsClient>()->HasActiveRoom() || app.Visible("Party/Members"));
    game.Play("key Escape\nadvance 1");
    Peer ann(game);
    HostAPartyWith(ann);
    EXPECT_THAT(Print("Party/Members"), HasSubstr("2/8"));
    game.Play("tap Rail/Capture\nadvance 0.5");
    for (const char* forOne : {"Rail/Campaign", "Rail/Survival"}) {
        app.Tap(forOne);
        Answer("Not for parties", "B");
    }
    EXPECT_EQ(ann.Room()->GameSpecificData(), R"({"Mode":2,"PhotonRoomId":null})");
    EXPECT_EQ(MapScreen::SelectedGameType(), GameTypeMode::CTP);
    game.Play("tap Member/Remove#2\nadvance 0.5");
    EXPECT_EQ(ann.Room()->RoomStatus(), RoomStatus::Left);
    game.Play("key Escape\nadvance 0.5");
    EXPECT_EQ(Me()->Status(), RuzuvedaroRoroverAvadir::Online);
}

TEST_F(FriendsScreens, APartyIsFoundedByInvitingAndItsInvitationsEndWithIt) {
    Peer ann(game);
    ann.Befriend();
    game.Get<Gui>()->Show<MapScreen>();
    game.Play("tap Rail/Team\ntap Party/Invite\nwait Friend/Invite\nadvance 0.5\ntap Panel/Done\nadvance 1");
    EXPECT_FALSE(game.Get<EngineFriendsClient>()->HasActiveRoom());

    game.Play("tap Party/Invite");
    game.Get<Gui>()->GoBack(); // before the server has answered
    game.Play("advance 1");
    EXPECT_FALSE(game.Get<EngineFriendsClient>()->HasActiveRoom() || app.Visible("screen UiFriendsRoomInviteList"));
    game.Get<Gui>()->Show<MapScreen>();
    game.Play("advance 0.5");

    std::function<void()> decline;
    ann.client->Lobby()->OnRoomInvite.Subscribe(
        [&](const auto& invite) { decline = [invite] { invite->Reject(nullptr); }; });
    game.Play("tap Party/Invite\ntap Friend/Invite\nadvance 0.5\ntap Panel/Done\nadvance 1");
    EXPECT_TRUE(game.Get<EngineFriendsClient>()->HasActiveRoom()); // she may still come
    decline();
    ann.Settle();
    game.Play("tap Rail/Survival\nadvance 1");
    EXPECT_FALSE(game.Get<EngineFriendsClient>()->HasActiveRoom() || app.Visible("screen MessageBoxScreen"));

    BeInvitedBy(ann);
    game.Play("wait MessageBoxScreen");
    ann.Room()->StartBattle(nullptr);
    game.Play("wait gone MessageBoxScreen");
}

TEST_F(FriendsScreens, AGuestFollowsTheHostAndThenTakesOver) {
    Peer ann(game);
    ann.Befriend();
    game.Get<Keldrath::AdsManager>()->ShowAd([] {}, "");
    BeInvitedBy(ann);
    ann.Settle();
    EXPECT_FALSE(app.Visible("screen MessageBoxScreen"));
    ASSERT_TRUE(game.Until([&] { return app.Visible("screen MessageBoxScreen"); }, 25));
    app.Run(31);
    game.Play("tap Buttons/A\nadvance 1");
    Answer("Too late");

    BeInvitedBy(ann);
    app.Run(31);
    BeInvitedBy(ann);
    app.Run(1);
    Answer("invites you to a party");
    EXPECT_FALSE(app.Visible("screen MessageBoxScreen")); // about the first one
    EXPECT_EQ(MapScreen::SelectedGameType(), GameTypeMode::CTP);
    ann.Room()->SetGameSpecificData(R"({"Mode":1,"Weather":"fine"})");
    ann.Settle();
    EXPECT_EQ(MapScreen::SelectedGameType(), GameTypeMode::TDM);
    game.Play("tap Rail/Capture");
    Answer("The leader chooses the mode", "B");
    game.Play("tap Party/Invite");
    Answer("Only the leader invites");
    ann.Room()->SetGameSpecificData("[no json");
    ann.Settle();
    EXPECT_EQ(MapScreen::SelectedGameType(), GameTypeMode::SURVIVAL);
    EXPECT_EQ(ann.Room()->Party().Count(), 2);

    ann.Room()->Leave();
    Answer("The leader chooses the mode", "B"); // survival is for one player
    game.Play("tap Rail/Team\ntap Party/Invite\nwait Friend/Invite");
}

TEST_F(FriendsScreens, AnInvitationAcceptedOverABoxLeadsToThePartyAndBack) {
    Peer ann(game);
    ann.Befriend();
    int32_t level = game.Get<ExperienceModule>()->Level();
    while (game.Get<ExperienceModule>()->Level() == level) SharedLogicCommand::ExperienceModule::AddExperience(500);
    game.Play("tap Level/Button\ntap Left/Skip\ntap Right/Video");
    BeInvitedBy(ann);
    game.Play("wait screen MessageBoxScreen 30");
    Answer("invites you to a party");
    game.Play("tap Left/Skip\ntap Left/Close\nadvance 1");
    EXPECT_THAT(Print("Party/Members"), HasSubstr("2/8"));
    game.Play("tap UiMainScreenController/Back\nwait Corner/Battle");
}

TEST_F(FriendsScreens, ComingHomeEndsThePartyAndTheBattleStatus) {
    Peer ann(game);
    HostAPartyWith(ann);
    Me()->SetStatus(RuzuvedaroRoroverAvadir::InBattle);
    MenuLoadedTracker::MainMenuLoaded();
    ann.Settle();
    EXPECT_EQ(Me()->Status(), RuzuvedaroRoroverAvadir::Online);
    EXPECT_FALSE(game.Get<EngineFriendsClient>()->ActiveRoom());
    EXPECT_FALSE(app.Visible("Party/Members"));
}

TEST(LaunchOptions, JoinTakesOnlyAMachinesNameAndKeepsItsPlayerApart) {
    LaunchOptions guest = LaunchOptions::From({"--join", "localhost"});
    EXPECT_TRUE(guest.UserFolder("").string().ends_with("/joined/localhost"));
    EXPECT_EQ(guest.UserFolder("/second"), "/second/joined/localhost") << "the same person's own progress lies there";
    for (const char* host : {"", "..", "a/b", "a:1", "--host"})
        EXPECT_THROW(LaunchOptions::From({"--join", host}), FormatError) << host;
}

} // namespace friendsScreensTest
