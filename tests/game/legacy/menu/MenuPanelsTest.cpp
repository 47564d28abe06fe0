/*
 * Drives the older main menu as a player would, with scripted taps, keys and waits, and then
 * checks what is visible or printed. Some tests load the real MainMenu scene into a bare headless
 * app. Others start a whole SteppedGame and add small objects built from template text, so that
 * one component can be tried with chosen settings. Services, preferences and the device language
 * are shared state, so the order of steps within a test often decides its result.
 */
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/platform/Device.h"
#include "engine/render/Screen.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Scrollbar.h"
#include "game/battle/rewards/RewardTracker.h"
#include "game/core/IInternetReachability.h"
#include "game/core/PlayerName.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/core/SettingsUtilities.h"
#include "game/core/Utilities.h"
#include "game/kit/widgets/CustomTab.h"
#include "game/legacy/menu/MainMenuUiChatMessage.h"
#include "game/legacy/menu/MainMenuUiPanels.h"
#include "game/legacy/menu/MainMenuUiRewards.h"
#include "game/legacy/menu/MainMenuUiScrollViewBehaviour.h"
#include "game/legacy/premium/ZYV_PremiumShop.h"
#include "game/services/texts/ILocalization.h"
#include "game/start/SteppedGame.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace menuPanels {

using engine::Scenes;

// Answers no to both questions. Once registered in the container it stands in for the real check,
// so that opening the shop panel must fail.
struct NoInternet : Referable, IInternetReachability {
    bool HasInternet() const override { return false; }
    bool WaitInternet(int) override { return false; }
};

// Loads the scene at once and then runs three frames, so that the menu has had time to start
// before a test looks for its objects.
static void OpenMenu(engine::Headless& app) {
    Scenes::LoadNow("MainMenu");
    app.Frames(3);
}

// The loop relies on each panel returning to the main menu, since the next round taps a button
// there.
TEST(OlderMenu, EachPanelOpensAndTheBackKeyClosesIt) {
    engine::Headless app;
    OpenMenu(app);
    // Each name fills several places. For "Settings" the script taps ToSettings, waits for
    // Menu/Settings and then waits until Menu/MainMenu has gone.
    for (const char* panel : {"PlayerInfo", "DailyReward", "PremiumMenu", "WeaponCustomization", "Settings"}) {
        app.Play(Format("tap To{0}\nwait Menu/{0}\nwait gone Menu/MainMenu", panel));
        // Checked for every panel, DailyReward included: its Reset object must stay hidden from
        // players.
        EXPECT_FALSE(app.Visible("DailyReward/Reset"));
        app.Play(Format("key Escape\nwait gone Menu/{}", panel));
        // The Back key must close the panel alone and not also raise a message box, such as one
        // the main menu might show for the same key.
        EXPECT_FALSE(app.Visible("MessageBox/Root"));
    }

    app.Play("tap ToPlayerInfo\nadvance 0.1");
    // Called only 0.1 seconds after the tap, so the request for the achievements tab must win over
    // the tab the panel would otherwise show.
    Scenes::Find<MainMenuUiPlayerInfoPanelBehaviour>()->OpenAchievements();
    app.Frames(2);
    EXPECT_TRUE(Scenes::FindNamed("Achievements")->Find<CustomTab>()->Active());
    EXPECT_FALSE(Scenes::FindNamed("Statistics")->Find<CustomTab>()->Active());

    // Registered only now, because the loop above needed PremiumMenu to open normally. With no
    // connection the same button must give an error message instead.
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
    // Selects the first row only when nothing is selected. The second call, after the tap on Kelp,
    // must therefore leave Kelp selected and not jump back to the first row.
    list->SelectFirstScrollViewIteIfEmpty();
    EXPECT_TRUE(rows[0]->IsSelected());
    app.Tap("Kelp");
    list->SelectFirstScrollViewIteIfEmpty();
    EXPECT_FALSE(rows[0]->IsSelected());
    EXPECT_TRUE(rows[1]->IsSelected());
    rows[1]->SetIsUsed(true);
    EXPECT_TRUE(app.Visible("Kelp/Used"));
    EXPECT_TRUE(app.Visible("Abyss/Lock"));
    // The third row, Abyss, is locked. Besides its Lock object, the lock shows in the tint of its
    // image, whose green part is zero.
    EXPECT_EQ(rows[2]->Find<engine::Image>()->Colour().g, 0);

    // Generating the list again destroys the old rows. A Ref to a destroyed object tests as false,
    // which is how the last line sees that they are gone.
    list->GenerateScrollView();
    app.Frames(2);
    EXPECT_FALSE(rows[0]);
}

TEST(OlderMenu, RewardsAndChatLinesShowWhatTheyAreGiven) {
    SteppedGame game;
    game.Play("open MainMenu\nwait Menu/MainMenu");
    // The first half covers the notice for a reached reward, the second the round's reward list
    // and a chat line.
    auto notice = Scenes::Find<MainMenuUiRewardItemReachWindow>();
    int claims = 0;
    notice->StartMessage(
        "Day 2", "Gold", {}, [&] { claims++; }, CurrencyType::BLUEPRINTS, 250);
    EXPECT_EQ(game.App().Print("RewardNotice"), "Day 2\nGold\n+ 250\nClaim\n");
    // Starts the delayed claim alongside the tap. Both lead to the same callback, and after three
    // more seconds it must still have run only once.
    notice->StartRoutine(notice->ClaimLater());
    game.Play("tap Window/Claim\nwait gone RewardNotice/Window\nadvance 3");
    EXPECT_EQ(claims, 1);

    // Kept as a template, because the checker decides when a copy starts. Each Copy therefore
    // tries one situation: no tracker, a tracker without rewards, and a tracker holding a reward.
    // Stats starts inactive, so it can only be seen if the checker turns it on.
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
    // A tracker now exists but holds nothing, so the panel must stay hidden and no second error
    // may be logged.
    EXPECT_FALSE(game.App().Visible("Round/Stats"));

    // Must come before the third copy, which looks for rewards as it starts.
    Ref<RewardItem> reward = RewardTracker::instance->AddBattleReward(RewardSource::TDMWin, true);
    stored->Copy();
    game.App().Frames(2);
    Scenes::Find<MainMenuUiRewardItem>()->SetRewarItem(reward);
    Scenes::Find<MainMenuUiChatMessage>()->SetMessage("Nemo", "Ahoy");
    EXPECT_EQ(game.App().Print("Round/Stats"), "Victory\nx 1\nNemo say: Ahoy\n");
}

// Removes the reasons for not asking one at a time: no shop, then an offer that is due, then the
// player's refusal. Only when none is left does the rating screen appear.
TEST(OlderMenu, AsksForARatingWhenNoOfferIsDue) {
    SteppedGame game;
    // Creates a new Menu object for each question, since the decision is made when UIBehaviour
    // starts, and gives it a second to show the screen.
    auto asks = [&] {
        engine::Templates::FromText("<object name='Menu'><UIBehaviour/></object>")->Copy();
        game.App().Run(1);
        return game.App().Visible("RateGameScreen");
    };
    PlayerPrefsExtended::SetBool("RATING_SHOW_OFFER", true);
    EXPECT_FALSE(asks()) << "there is no shop";
    // The offer requires exactly the player's present level, so it is due now and takes precedence
    // over the rating.
    engine::Templates::FromText(Format(R"(<object name="Shop"><ZYV_PremiumShop><list field="oneTimeOffers">
        <PremiumPackagesItem Name="due" RequiredLevel="{}" IsOneTimeOffer="true" OfferType="NonPremiumOnly"/>
        </list></ZYV_PremiumShop></object>)",
                                       Utilities::GetPlayerLevel()))
        ->Copy();
    EXPECT_FALSE(asks());
    // With the offer claimed, only the "never" preference is left to stop the question, so the
    // next check tests that preference alone.
    ZYV_PremiumShop::Instance->GetPackageByName("due")->SetPackageClaimed(true);
    PlayerPrefsExtended::SetBool("RATING_NEVER_SHOW_OFFER", true);
    EXPECT_FALSE(asks());
    PlayerPrefsExtended::SetBool("RATING_NEVER_SHOW_OFFER", false);
    EXPECT_TRUE(asks());
}

// The click travels from the Button through the event entry to OnClick, which loads the level
// named in the record. The label "#" points at the object's own Text, and the tap finds the button
// by the level name written there.
TEST(OlderMenu, AMissionsButtonLoadsItsScene) {
    SteppedGame game;
    engine::Templates::FromText(R"(<object name="Missions"><Canvas order="900"/><Raycaster/>
        <object name="Mission" rect="centre 400x100"><Text/><Button/>
          <UIMissionButton label="#"><record field="level" levelName="MainMenu"/></UIMissionButton>
          <on event="click" call="#UIMissionButton.OnClick"/></object></object>)")
        ->Copy();
    game.Play("tap text:\"MainMenu\"\nwait Menu/MainMenu");
}

// The first three rows let the device decide, and Thai falls back to Russian. The last two turn
// that off, so French is ignored and StartLanguage counts. The final row depends on the one before
// it: Ukrainian has no locale, so an error is logged and the German one stays.
TEST(OlderMenu, SetsTheLanguageOfTheDeviceOrOfItsTemplate) {
    using enum EngineSystemLanguage;
    SteppedGame game;
    ExpectError("No langugage: Ukrainian");
    const struct {
        EngineSystemLanguage device;
        const char *fields, *locale;
    } cases[] = {{Belarusian, "", "ru_RU"},
                 {Thai, "", "ru_RU"},
                 {ChineseTraditional, "", "zh_TW"},
                 {French, "autoSelectLanguage='false' StartLanguage='German'", "de_DE"},
                 {French, "autoSelectLanguage='false' StartLanguage='Ukrainian'", "de_DE"}};
    for (const auto& c : cases) {
        // The device language is global, so the old value is kept here and put back once the
        // component has started.
        EngineSystemLanguage before = std::exchange(engine::Device::Language, c.device);
        engine::Templates::FromText(Format("<object name='Start'><i2SetLangugage {}/></object>", c.fields))->Copy();
        game.App().Frames(3);
        engine::Device::Language = before;
        EXPECT_EQ(game.Get<ILocalization>()->CurrentLocale(), c.locale);
    }
}

TEST(OlderMenu, ShowsThePlayersNameGoesBackAndKeepsItsQuality) {
    SteppedGame game;
    // Moves to a second screen first, so that the back button has somewhere to return from.
    game.Play("tap UiBoatMenuController/Menu/Tree\nwait screen UiSubmarineTreeMenuController");
    engine::Templates::FromText(R"(<object name="Nameplate"><Canvas order="900"/><Raycaster/>
        <object name="Name" rect="centre 400x100"><Text/><UiPlayerNameField/><UiBackButton/></object></object>)")
        ->Copy();
    PlayerName::Instance()->ShowName("Nemo");
    game.Play("tap Nameplate/Name\nwait screen UiBoatMenuController");
    EXPECT_EQ(game.App().Print("Nameplate"), "Nemo\n");

    engine::Quality::Level = 2;
    SettingsUtilities::SetQualityLevel(0);
    SettingsUtilities::SetTarget30FPS(false);
    game.Restart();
    // Puts a wrong level in place after the restart. Without this, a level of 0 could be left over
    // from before, and the check would not prove that the saved setting was loaded.
    engine::Quality::Level = 2;
    SettingsUtilities::LoadQualitySettings();
    EXPECT_EQ(engine::Quality::Level, 0);
    EXPECT_EQ(engine::Quality::ShaderDetail, 400);
    EXPECT_EQ(engine::Time::TargetRate, -1);
}

} // namespace menuPanels
