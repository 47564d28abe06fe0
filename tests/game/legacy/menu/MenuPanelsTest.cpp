#include "engine/core/Scenes.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/core/IInternetReachability.h"
#include "game/legacy/menu/MainMenuUiChatMessage.h"
#include "game/legacy/menu/MainMenuUiPanels.h"
#include "game/legacy/menu/MainMenuUiRewards.h"
#include "game/legacy/menu/MainMenuUiScrollViewBehaviour.h"
#include "game/start/SteppedGame.h"
#include "game/ui/widgets/CustomTab.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace menuPanels {

using engine::Scenes;

struct NoInternet : Referable, IInternetReachability {
    bool HasInternet() const override { return false; }
    bool WaitInternet(int) override { return false; }
};

static void OpenMenu(engine::Headless& app) {
    Scenes::LoadNow("MainMenu");
    app.Frames(3);
}

TEST(OlderMenu, EachPanelOpensAndTheBackKeyClosesIt) {
    engine::Headless app;
    OpenMenu(app);
    for (const char* panel : {"PlayerInfo", "DailyReward", "PremiumMenu", "WeaponCustomization", "Settings"}) {
        app.Play(Format("tap To{0}\nwait Menu/{0}\nwait gone Menu/MainMenu", panel));
        EXPECT_FALSE(app.Visible("DailyReward/Reset"));
        app.Play(Format("key Escape\nwait gone Menu/{}", panel));
        EXPECT_FALSE(app.Visible("MessageBox/Root"));
    }

    app.Play("tap ToPlayerInfo\nadvance 0.1");
    Scenes::Find<MainMenuUiPlayerInfoPanelBehaviour>()->OpenAchievements();
    app.Frames(2);
    EXPECT_TRUE(Scenes::FindNamed("Achievements")->Find<CustomTab>()->Active());
    EXPECT_FALSE(Scenes::FindNamed("Statistics")->Find<CustomTab>()->Active());

    ContainerHolder::Get().RegisterInstance<IInternetReachability>(New<NoInternet>());
    app.Play("tap PlayerInfo/Back\ntap ToPremiumMenu");
    EXPECT_EQ(app.Print("Message/Caption"), "Error\n");
}

TEST(OlderMenu, AListSelectsOneRow) {
    engine::Headless app;
    OpenMenu(app);
    app.Play("tap ToWeaponCustomization\nwait Reef");
    auto list = Scenes::Find<MainMenuUiScrollViewBehaviour>();
    auto rows = Scenes::All<MainMenuUiScrollViewItem>();
    ASSERT_EQ(rows.size(), 3); // the template is hidden
    list->SelectFirstScrollViewIteIfEmpty();
    EXPECT_TRUE(rows[0]->IsSelected());
    app.Tap("Kelp");
    list->SelectFirstScrollViewIteIfEmpty();
    EXPECT_FALSE(rows[0]->IsSelected());
    EXPECT_TRUE(rows[1]->IsSelected());
    rows[1]->SetIsUsed(true);
    EXPECT_TRUE(app.Visible("Kelp/Used"));
    EXPECT_TRUE(app.Visible("Abyss/Lock"));
    EXPECT_EQ(rows[2]->Find<engine::Image>()->Colour().g, 0);

    list->GenerateScrollView();
    app.Frames(2);
    EXPECT_FALSE(rows[0]);
}

TEST(OlderMenu, RewardsAndChatLinesShowWhatTheyAreGiven) {
    SteppedGame game;
    game.Play("open MainMenu\nwait Menu/MainMenu");
    auto notice = Scenes::Find<MainMenuUiRewardItemReachWindow>();
    int claims = 0;
    notice->StartMessage(
        "Day 2", "Gold", {}, [&] { claims++; }, CurrencyType::BLUEPRINTS, 250);
    EXPECT_EQ(game.App().Print("RewardNotice"), "Day 2\nGold\n+ 250\nClaim\n");
    notice->StartRoutine(notice->ClaimLater());
    game.Play("tap Window/Claim\nwait gone RewardNotice/Window\nadvance 3");
    EXPECT_EQ(claims, 1);

    Ref<engine::Object> stored = engine::Templates::FromText(R"(<object name="Round"><Canvas/>
        <MainMenuUiRewardsChecker roundStatsRectTransform="#Stats"/>
        <object name="Stats" rect="centre 400x400" active="false">
          <MainMenuUiRewardItem icon="#Icon" name="#Name" count="#Count"/><MainMenuUiChatMessage textMessage="#Line"/>
          <object name="Icon"><Image/></object><object name="Name"><Text/></object>
          <object name="Count"><Text/></object><object name="Line"><Text/></object></object></object>)");
    ExpectError("No reward tracker");
    stored->Copy();
    game.App().Frames(2);
    game.App().Make("Singleton/RewardTracker");
    stored->Copy();
    game.App().Frames(2);
    EXPECT_FALSE(game.App().Visible("Round/Stats"));

    Ref<RewardItem> reward = RewardTracker::instance->AddBattleReward(RewardSource::TDMWin, true);
    stored->Copy();
    game.App().Frames(2);
    Scenes::Find<MainMenuUiRewardItem>()->SetRewarItem(reward);
    Scenes::Find<MainMenuUiChatMessage>()->SetMessage("Nemo", "Ahoy");
    EXPECT_EQ(game.App().Print("Round/Stats"), "Victory\nx 1\nNemo say: Ahoy\n");
}

} // namespace menuPanels
