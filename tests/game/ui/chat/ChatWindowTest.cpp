// The chat window in the whole game, against the real chat server.
#include "base/Clock.h"
#include "engine/templates/Templates.h"
#include "game/core/Censure.h"
#include "game/kit/framework/Gui.h"
#include "game/legacy/chat/BadWordsFilter.h"
#include "game/services/VelkarisConfig.h"
#include "game/services/gameserver/RequestQueue.h"
#include "game/social/chat/DuzavazezeZevaZeruvo.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/modules/PlayerIdentity.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace chatWindow {

using namespace TavrinLib::ChatClient;

// Another visitor, whose client filters nothing.
struct Neighbour : ChatClientUdp {
    explicit Neighbour(SteppedGame& game) {
        Init("<size=90><color=red>Ned", "127.0.0.1", game.Get<VelkarisConfig>()->ChatServerPort, nullptr, true);
        Connect(game.Get<DuzavazezeZevaZeruvo>()->ChatClient().MainChannel(),
                game.Get<RequestQueue>()->PlayerId().ToByteArray());
        OnReceiveMessage.Subscribe([this](String, String text) { lastHeard = text; });
        polling = Clock::OnPoll.Subscribe([this] { Update(); });
        EXPECT_TRUE(game.Until([&] { return !!ClientInfo(); }, 10));
    }
    ~Neighbour() { Clock::OnPoll.Unsubscribe(polling); }
    void Say(const String& text) { SendChatMessage(MainChannel(), text); }

    String lastHeard;
    int polling;
};

TEST(ChatWindow, LinesGoBothWaysAndStrangersCannotFormatThem) {
    SteppedGame game;
    game.App().Run(6);
    Neighbour ned(game);
    for (int i = 1; i <= 21; i++) ned.Say(Format("<b>line {}", i));
    game.Play(
        "wait Chat/New\nadvance 2\ntap UiMainScreenController/Chat\nwait text:\"<b>line 21\"\nwait gone Chat/New");
    String lines = game.App().Print("Drawer/Lines");
    EXPECT_FALSE(lines.Contains("line 1\n")); // twenty are kept

    game.Play("type \" <b>damn</b> it \"\nkey Enter\nwait text:\"**** it\"\nwait text:\"Please mind your words: rude "
              "words.\"");
    EXPECT_EQ(ned.lastHeard, "**** it");
    for (const char* text : {"one", "two"}) game.Play(Format("type \"{0}\"\ntap Drawer/Send\nwait text:\"{0}\"", text));

    game.Play("key Escape\ntap UiMainScreenController/Chat\nadvance 1\nwait text:\"two\"");
    EXPECT_FALSE(game.App().Visible("screen MessageBoxScreen"));
}

TEST(ChatWindow, WhoFloodsIsToldForHowLongHeIsMuted) {
    SteppedGame game;
    game.Play("advance 2\ntap UiMainScreenController/Chat\nwait gone Drawer/Offline");
    game.App().Run(6); // the list does not scroll for a while after a touch
    ChatClientEngine& chat = game.Get<DuzavazezeZevaZeruvo>()->ChatClient();
    for (int line = 1; line <= 61; line++) chat.SendChatMessage(Format("line {}", line), [](bool) {});
    game.Play(
        Format("wait text:\"{} is muted for 10 s: too many messages.\"", game.Get<PlayerIdentity>()->PlayerName()));
    String lines = game.App().Print("Drawer/Lines");
    EXPECT_TRUE(lines.Contains("line 60") && !lines.Contains("line 61")) << lines.Std();
}

TEST(ChatWindow, ComesBackWithItsServerAndKeepsWhatWasTyped) {
    ExpectError("Connection error."); // the friends' client
    SteppedGame game;
    game.Play("advance 2\ntap UiMainScreenController/Chat\nwait gone Drawer/Offline");
    game.StopServers();
    game.Play("wait Drawer/Offline\ntype \"anybody?\"\nkey Enter\nadvance 12");
    EXPECT_EQ(game.App().Print("Drawer/Offline"), "No connection. Still trying.\n");
    game.ResumeServers();
    game.Play("wait gone Drawer/Offline 20\ntap Drawer/Send\nwait Line/Text");
    EXPECT_EQ(game.App().Print("Line/Text"), "anybody?\n");

    game.Play("key Escape\nadvance 1"); // closed, it still tells of new lines
    game.StopServers();
    game.App().Run(10);
    game.ResumeServers();
    ChatClientEngine& chat = game.Get<DuzavazezeZevaZeruvo>()->ChatClient();
    EXPECT_TRUE(game.Until([&] { return chat.State() == ChatClientUdp::STATE::CONNECTED; }, 20));
}

TEST(ChatWindow, AMinimisedGameLeavesAndCatchesUpOnItsReturn) {
    SteppedGame game;
    game.Play("advance 2\ntap UiMainScreenController/Chat\nwait gone Drawer/Offline\nkey Escape\nadvance 1");
    ChatClientEngine& chat = game.Get<DuzavazezeZevaZeruvo>()->ChatClient();
    engine::Tell::Paused(true);
    Neighbour ned(game);
    ned.Say("missed");
    game.App().Run(3);
    EXPECT_EQ(chat.State(), ChatClientUdp::STATE::DISCONNECTED);
    engine::Tell::Paused(false);
    game.Play("wait Chat/New");
}

TEST(WordFilter, HidesAndReports) {
    SteppedGame game;
    using enum EngineSystemLanguage;
    struct {
        EngineSystemLanguage language;
        const char *text, *filtered, *report;
    } cases[] = {
        {English, "A classic pass. 2 < 3, v1.2", "A classic pass. 2 < 3, v1.2", ""},
        {English, "<b>Idiots</b>, see www.spam.com/x!", "******, see **************!", "BadWord1 Links1 RichText2 "},
        {English, "da<i>mn 🖕", "**** *", "BadWord2 RichText1 "},
        {English, "Ты урод", "Ты урод", ""},
        {Russian, "Ты УРОД, сайт.рф", "Ты ****, *******", "BadWord1 Links1 "},
        {Russian, "подстрахуй меня, не психуй", "подстрахуй меня, не психуй", ""},
        {Russian, "монаху нахуй не нужно", "монаху ***** не нужно", "BadWord1 "},
        {Thai, "wtf", "***", "BadWord1 "},
    };
    for (const auto& one : cases) {
        String text = one.text, report = "";
        for (const auto& [reason, count] : game.Get<IBadWordFilter>()->Filter(text, one.language))
            report = Format("{}{}{} ", report, EnumText(reason), count);
        EXPECT_EQ(text, one.filtered);
        EXPECT_EQ(report, one.report);
    }
    EXPECT_FALSE(Keldrath::Censure("*\n?\nxyz").IsMatches("hello"));
    EXPECT_TRUE(BadWordsFilter::IsBadWord("Dumb-Ass 2"));
    EXPECT_FALSE(BadWordsFilter::IsBadWord("screw you"));

    game.App().Make("Screens/BadWordTester", {.parent = &game.Get<Gui>()->PopUpCanvas().Owner()});
    game.Play("tap Panel/Input\ntype \"урод\"\nadvance 0.8");
    EXPECT_FALSE(game.App().Visible("text:\"****\""));
    game.Play("wait text:\"****\" 0.5");
}

} // namespace chatWindow
