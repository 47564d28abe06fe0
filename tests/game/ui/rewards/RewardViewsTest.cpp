/*
 * Runs a whole game in steps and checks how chest rewards are pictured. One test asks the
 * visualizer for a view of each reward in the table. The next two build rewards by hand, show or
 * queue them as pop-ups, and read back the text printed under Moment/Cards while taps close them
 * and callbacks are counted. The last one fills a player row from a profile and renames the player
 * in the meantime.
 */
#include "engine/drive/Sight.h"
#include "game/kit/players/UiPlayerInfoItem.h"
#include "game/start/SteppedGame.h"
#include "game/ui/rewards/DiDuzeredaroDuzuvEvaredUdodiz.h"
#include "game/ui/rewards/UiChestRewardQueueScreen.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/tables/Definitions.h"

#include <gtest/gtest.h>

using Rewards = List<Ref<ChestsRewardDef>>;

// Leaves the reward's own Id at its default, so ItemId is what tells these rewards apart in a
// failure trace.
static Ref<ChestsRewardDef> RewardOf(const char* type, const char* id, int32_t amount, int32_t tier = 0) {
    return New<ChestsRewardDef>({.ItemType = type, .Amount = amount, .ItemId = id, .Tier = tier});
}

// A missing sprite is a logged error.
TEST(RewardViews, EveryShippedRewardHasItsPictureAndName) {
    SteppedGame game;
    auto texts = game.Get<ILocalization>();
    // A copy, because a reward is added below and the game's own table must not gain a row.
    Rewards rewards = game.Get<Definitions>()->ChestsRewardDefs.Copy();
    rewards.Add(RewardOf("locker", "title_helmsman", 1)); // no box holds a title yet
    for (const Ref<ChestsRewardDef>& reward : rewards) {
        SCOPED_TRACE(Format("{} {}", reward->Id, reward->ItemId).Std());
        // Kept to compare after the call: building a view must not write into the definition it
        // was given.
        String before = reward->ItemId;
        auto view = game.Get<ChestsRewardVisualizer>()->GetRewardView(reward, "no such style");
        EXPECT_EQ(reward->ItemId, before);
        String name = view->Owner().ChildNamed("Name")->Find<engine::Text>()->GetText();
        // An underscore or a slash betrays a raw id or text key, such as title_helmsman, shown in
        // place of a proper name.
        EXPECT_FALSE(name.IsNullOrEmpty() || name.Contains("_") || name.Contains("/")) << name.Std();
        EXPECT_TRUE(
            view->Owner().ChildNamed("Icon")->Find<engine::Image>(engine::Own, engine::AlsoInactive)->Enabled());
        // Each view goes before the next is made, so they don't pile up over the whole table.
        view->Owner().Destroy();
    }
}

TEST(RewardViews, ThePopUpSumsBlueprintsAndAPressClosesItAlone) {
    SteppedGame game;
    auto popUp = game.Get<Gui>()->Show<DiDuzeredaroDuzuvEvaredUdodiz>(GuiScreenType::Dialog);
    // Blueprints are added up by item id, whatever their tier: Hull 3 and Hull 5 print as one card
    // with 8, in the place where Hull came first.
    popUp->SetDataBlueprints({RewardOf("bp", "Hull", 3, 2), RewardOf("bp", "Engine", 1), RewardOf("bp", "Hull", 5, 4)});
    int closed = 0;
    popUp->onClosed.Subscribe([&] { closed++; });
    game.App().Run(1);
    EXPECT_EQ(game.App().Print("Moment/Cards"), "Hull\n8\nEngine\n1\n");
    // The press lands on the pop-up above the Battle button. It must close the pop-up and go no
    // further, so the boat menu is still on top afterwards.
    game.Play("tap at 1700,100\nadvance 1"); // where Battle lies
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(game.Get<Gui>()->TopScreen()->Owner().Name(), "UiBoatMenuController");

    game.Get<Gui>()->Show<UiChestRewardScreen>(GuiScreenType::Dialog)->SetData(RewardOf("premium", "premium_1d", 1));
    game.Play("wait text:\"Premium\"\nwait text:\"1 d\"\ntap at 960,100\nwait gone Moment");
}

TEST(RewardViews, QueuedRewardsComeOneAfterTheOther) {
    SteppedGame game;
    int closed = 0;
    UiChestRewardQueueScreen::Announce({RewardOf("soft_currency", "MoneyTypeIngame", 250)}, [&] { closed++; });
    // Announced while the first is still waiting to be shown, so it has to queue up behind it and
    // not replace it.
    UiChestRewardQueueScreen::Announce({RewardOf("key_currency", "MoneyTypeKeys", 2)}, [&] { closed++; });
    game.App().Run(1);
    EXPECT_EQ(game.App().Print("Moment/Cards"), "Silver\n250\n");
    // The tap at 100,100 must leave the silver reward open. Had it moved the queue on, the button
    // press below would have closed the keys and the print could not read Keys.
    game.Play("tap Cards/chest_reward_new\nwait text:\"Silver buys boats and upgrades.\"\nadvance 0.5\ntap at 100,100");
    game.Play("tap Moment/Button\nadvance 2");
    EXPECT_EQ(game.App().Print("Moment/Cards"), "Keys\n2\n");
    game.Play("tap Moment/Button\nwait gone Moment");
    EXPECT_EQ(closed, 2);
}

TEST(PlayerRow, ShowsAProfileAndOnlyTheOwnRowFollowsRenames) {
    using namespace ServerShared::PlayerProfile;
    SteppedGame game;
    auto row = game.App().Make("shared/PlayerRow", {.parent = &game.Get<Gui>()->Canvas().Owner()});
    auto medal = game.Get<Definitions>()->AchievementDefs[0];
    auto profile = New<ProfileDTO>({.Nick = "<b>Ada", .Level = 0});
    // Slots count from zero and medals from one, so slot 1 lights Medal2. The same medal in slot 9
    // must not light Medal1. Level 0 is likewise printed as 1, and the tag in the nick is shown as
    // plain text.
    profile->Achievements = {New<Achievement>({.DefId = medal->Id, .SlotId = 1}),
                             New<Achievement>({.DefId = medal->Id, .SlotId = 9})};
    row->Find<UiPlayerInfoItem>(engine::Down)->SetData(profile, false, true);
    // Renames the player of this game while the row shows a profile of its own; the hub must say
    // Nemo and the row must still say Ada.
    SharedLogicCommand::PlayerIdentity::SetPlayerName("Nemo");
    game.App().Frames(2);
    EXPECT_EQ(game.App().Print("PlayerRow"), "1\n<b>Ada\n");
    EXPECT_TRUE(game.App().Visible("PlayerRow/Player/Below/Medal2"));
    EXPECT_FALSE(game.App().Visible("PlayerRow/Player/Below/Medal1"));
    EXPECT_TRUE(game.App().Visible("text:\"Nemo\"")) << "in the hub";
}
