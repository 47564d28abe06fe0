#include "game/services/gameserver/RequestQueue.h"
#include "game/services/inbox/ServerMessagesHandler.h"
#include "game/start/SteppedGame.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/MessageInboxModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/SubmarineRouletteModule.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

using namespace ServerShared::Messaging;

namespace {

// As if it had come with the last poll, and later than all before.
void Deliver(SteppedGame& game, LocalizedMessage letter) {
    const auto& letters = game.Get<ServerMessagesHandler>()->LocalizedMessages();
    letter.DeliveryDate = DateTime::UtcNow().AddSeconds(letters.Count());
    letter.Id = letter.DeliveryDate.Ticks();
    letters.Add(New<LocalizedMessage>(letter));
    List<int64_t> ids;
    for (const auto& one : letters) ids.Add(one->Id);
    SharedLogicCommand::MessageInboxModule::ReplaceMessages(ids);
}

} // namespace

TEST(Mail, TheWelcomeLetterIsClaimedOnceAndDeleted) {
    SteppedGame game;
    int keys = game.Get<SubmarineRouletteModule>()->Keys();
    game.Play("wait Mail/Unread\ntap UiMainScreenController/Mail\nwait Letter/Claim");
    EXPECT_FALSE(game.App().Visible("screen UiMainScreenController"));
    EXPECT_EQ(game.App().Print("UiMail/Amount").Trim(), "1/1"); // looking at it claims nothing
    game.Play("tap Letter/Claim\nadvance 1\ntap Moment/Button\nwait Reward/Claimed\nadvance 1\nkey Escape");
    EXPECT_EQ(game.Get<SubmarineRouletteModule>()->Keys(), keys + 5);
    EXPECT_TRUE(game.App().Visible("Corner/Battle"));
    EXPECT_FALSE(game.App().Visible("Mail/Unread"));

    game.Restart();
    game.Play("advance 1\ntap UiMainScreenController/Mail\nwait Reward/Claimed");
    EXPECT_FALSE(game.App().Visible("Letter/Claim"));
    game.Play("tap UiMail/Delete\nwait Panel/Empty");
    game.Restart();
    game.Play("advance 1\ntap UiMainScreenController/Mail\nadvance 1\nwait Panel/Empty");
}

TEST(Mail, PlainLettersAreReadAndDamagedOnesDoNoHarm) {
    ExpectError("has no text");
    ExpectError("unknown reward");
    SteppedGame game;
    game.Play("wait Mail/Unread");
    Deliver(game, {.ChestRewards = {"keys_2", "reward_of_newer_tables"}});
    Deliver(game, {.ChestRewards = {"keys_2", "keys_2"},
                   .CustomRewards = {New<LocalizedMessageCustomReward>({.Id = "hard_currency", .Amount = 7})}});
    Deliver(game, {.Message = {New<LocalizedMessageText>({EngineSystemLanguage::German, "Hallo", "Text"}),
                               New<LocalizedMessageText>({EngineSystemLanguage::English, "Hello", "a\r\nb\rc"})}});
    int keys = game.Get<SubmarineRouletteModule>()->Keys();
    int gold = game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal);

    game.Play("tap UiMainScreenController/Mail\nwait Panel/Letter");
    EXPECT_THAT(game.App().Print("Panel/Letter").Std(), testing::HasSubstr("Hello\nFrom: The Admiralty\na b c"));
    EXPECT_EQ(game.App().Print("UiMail/Amount").Trim(), "3/4");
    game.Play("tap Content/Row#2\nwait Cards/Reward#2\ntap Letter/Claim");
    EXPECT_EQ(game.Get<SubmarineRouletteModule>()->Keys(), keys + 10);
    EXPECT_EQ(game.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal), gold + 7);
    game.Play("advance 1\ntap text:\"OK\"\nadvance 1\ntap Content/Row#3\nadvance 0.5");
    EXPECT_FALSE(game.App().Visible("Letter/Claim"));
    EXPECT_EQ(game.Get<MessageInboxModule>()->UnreadMessages().Count(), 2); // that gift waits for its tables
}

TEST(Mail, CallsDoNotPileUpWhileTheServerIsAway) {
    ExpectError("Connection error."); // the friends' client
    SteppedGame game;
    game.App().Run(1);
    game.StopServers();
    game.App().Run(400);
    int answers = 0;
    game.Get<RequestQueue>()->OnComplete.Subscribe([&](const auto&, const auto&) { answers++; });
    game.ResumeServers();
    game.App().Run(5);
    EXPECT_GT(answers, 0);
    EXPECT_LT(answers, 6); // and not one for every half minute
}

TEST(Mail, TheBadgeCountsUpToNinetyNine) {
    SteppedGame game;
    game.Play("wait Mail/Unread");
    for (auto [more, badge] : {std::pair(98, "99\n"), {1, "99+\n"}}) {
        for (int i = 0; i < more; i++)
            Deliver(game, {.Message = {New<LocalizedMessageText>({EngineSystemLanguage::English, "Hello", ""})},
                           .ChestRewards = {"keys_2"}});
        game.Play("tap UiMainScreenController/Mail\nadvance 0.2\nkey Escape");
        EXPECT_EQ(game.App().Print("Mail/Unread"), badge);
    }
}
