// What the drives of the examples' scenes, road/example-*.drive, cannot see.
#include "base/Clock.h"
#include "engine/core/Headless.h"
#include "engine/platform/Preferences.h"
#include "engine/templates/Templates.h"
#include "game/legacy/examples/chests/ChestManager.h"
#include "game/legacy/examples/chests/ChestsExample.h"
#include "game/legacy/examples/daily/DailyRewardDrawer.h"
#include "game/legacy/examples/daily/DailyRewardDrawerExample.h"
#include "game/legacy/examples/daily/SharedTimeHack.h"
#include "game/legacy/examples/leagues/LeaguesExampleGameInterface.h"
#include "game/legacy/examples/leagues/UiLeagueScreenTabs.h"
#include "game/legacy/examples/leagues/UiLeagueTopScreen.h"
#include "game/legacy/examples/roulette/ChestTimers.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/start/Launch.h"
#include "sharedlogic/commands/SharedLogicCommand.h"
#include "sharedlogic/modules/LeaguesModule.h"
#include "sharedlogic/modules/MoneyModule.h"
#include "sharedlogic/modules/RouletteModule.h"
#include "tests/ExpectError.h"

#include <gtest/gtest.h>

namespace examples {

using namespace engine;

struct Example : Headless {
    explicit Example(const char* scene) : Headless(AppOptions{.mode = AppMode::Headless, .stepped = true}) {
        Scenes::LoadNow(scene);
        Frames(2);
    }
    template <class T> static Ref<T> Get() { return ContainerHolder::Get().Resolve<T>(); }
};

TEST(Examples, ASecondDriverLeavesTheFirstAlone) {
    Example app("ChestsExample");
    Container* services = &ContainerHolder::Get();
    Ref<Object> second = Object::Create("Second");
    second->Add<TavrinLib::Chests::Initializer>();
    app.Frames();
    EXPECT_FALSE(second);
    EXPECT_TRUE(TavrinLib::Chests::Initializer::Instance->InitCompleted);
    EXPECT_EQ(&ContainerHolder::Get(), services);
    EXPECT_EQ(ChestTestDefinitions::Instance().Chests.Count(), 3);
}

TEST(Examples, AStepThatFailsEndsTheStartUp) {
    struct Broken : Task {
        void Run() override { throw Error("no tables"); }
    };
    Headless app;
    ExpectError("Initialization failed: no tables");
    Harness::Start(New<Broken>(), New<Broken>(), [] { ADD_FAILURE(); });
}

TEST(Examples, TheQuestsOwnTextsAreEnglishInAnyLanguage) {
    Example app("QuestsExampleScene");
    app.Get<ILocalization>()->SetCurrentLocale("ru_RU");
    EXPECT_EQ(app.Get<ILocalization>()->Get("Win"), "Win {0} battles");
}

TEST(Examples, APackNeedsKeysForAllTenBoxes) {
    Example app("RouletteExample");
    SharedLogicCommand::RouletteModule::AddKeys(54, nullptr, nullptr);
    app.Play("tap common/Open\ntap Stage/Skip\ntap More/Ten\nadvance 1\nwait More/Ten");
    EXPECT_EQ(app.Get<RouletteModule>()->Keys(), 49);
}

TEST(Examples, TheSeasonsEndEmptiesTheBoxShopsBar) {
    Example app("RouletteExample");
    app.Play("tap common/Free\ntap Stage/Skip\ntap Stage/Close\nadvance 2");
    EXPECT_GT(app.Get<RouletteModule>()->MegaChestProgress(), 0);
    Clock::Skip(TimeSpan(7 * 24, 0, 0));
    app.Play("wait text:\"167:59:59\"\nwait Free/Ready");
    EXPECT_EQ(app.Get<RouletteModule>()->MegaChestProgress(), 0);
}

TEST(Examples, ChestTimersReadWhatIsStored) {
    using Velkaris::ChestTimers;
    const std::pair<const char*, bool> stored[] = {
        {nullptr, true}, {"soon", true}, {"9999999999999999", true}, {"", false}, {"12", false}};
    for (auto [text, startsSeason] : stored) {
        Headless app(AppOptions{.mode = AppMode::Headless, .stepped = true});
        RegisterEngineSingleton<SharedTime>(ContainerHolder::Get());
        if (text) Preferences::SetText(ChestTimers::SEASON_END_TIME, text);
        ChestTimers& timers = ChestTimers::Instance();
        EXPECT_EQ(timers.SeasonRemainTime() == TimeSpan(7 * 24, 0, 0), startsSeason);
        EXPECT_EQ(Preferences::Text(ChestTimers::SEASON_END_TIME).View().size() == 10, startsSeason);
        EXPECT_LT(timers.GetCooldown(), TimeSpan());
        timers.SetLastAdsTime();
        EXPECT_NEAR(timers.GetCooldown().TotalSeconds(), 4 * 3600, 1);
    }
}

TEST(Examples, ChestCardsCloseUpOnNarrowScreens) {
    for (auto [aspect, spacing] : {std::pair{2.f, 400.f}, {1.5f, 337.5f}, {1.f, 300.f}})
        EXPECT_NEAR(ChestManager::CardSpacing({aspect, 1}), spacing, 0.01);
}

TEST(Examples, AChestOfAnUnknownRarityIsEmptyAndKeepsItsBackground) {
    Example app("ChestsExample");
    for (int rarity : {0, 7}) {
        Ref<Object> overlay = app.Make("examples/chests/ChestManager");
        auto manager = overlay->Find<ChestManager>();
        auto background = overlay->ChildNamed("Ui/Open")->Find<Image>();
        Colour laidOut = background->Colour(), red(1, 0, 0);
        manager->ChestNumber = manager->ChestRarity = rarity;
        manager->OverrideRarityColors({red});
        manager->SetCaption("Prize");
        app.Play("wait text:\"Prize\"\ntap Ui/Open\nwait Ui/Continue");
        EXPECT_EQ(background->Colour(), rarity == 0 ? red : laidOut);
        EXPECT_EQ(app.Visible("Cards/Card"), rarity == 0);
        app.Play("tap Ui/Continue\nwait gone ChestMesh");
    }
}

TEST(Examples, TheRewardViewNamesShipsAndItemsAndIgnoresTheRest) {
    Example app("DailyRewardsExample");
    auto drawer =
        app.Make("examples/daily/Day", {.parent = Scenes::FindNamed("Tools")})->Find<DailyRewardDrawerExample>();
    const struct {
        const char *type, *id, *shown;
    } cases[] = {{"soft_currency", "", "Silver\n3"},
                 {"ship", "boat_random", "Shipboat_random\n3"},
                 {"item", "module_random", "Modules\n3"},
                 {"premium", "", "Modules\n3"}};
    int amount = 3;
    for (const auto& c : cases) {
        drawer->Draw(New<ChestsRewardDef>({.ItemType = c.type, .Amount = amount++, .ItemId = c.id}));
        app.Frames();
        EXPECT_EQ(app.Print("Tools/Day").Trim(), c.shown);
    }
}

TEST(Examples, AShipWithoutAPictureGetsNoIcon) {
    Example app("ChestsExample");
    auto game = app.Get<IChestsConcreteGameInterface>();
    EXPECT_TRUE(game->GetRewardVisualData({.ItemType = "ship", .ItemId = "boat_random"}).Icon);
    EXPECT_FALSE(game->GetRewardVisualData({.ItemType = "ship", .ItemId = "raft"}).Icon);
}

TEST(Examples, ADailyRewardIsClaimedOnceADay) {
    Example app("DailyRewardsExample");
    auto game = app.Get<IDailyRewardsConcreteGameInterface>();
    auto gold = [&] { return app.Get<MoneyModule>()->GetAmount(MoneyType::MoneyTypeReal); };
    ASSERT_TRUE(game->Claim(false));
    app.Play("tap Panel/Claim\nadvance 1\nwait Panel/Days"); // refused: the screen stays

    app.Get<SharedTimeHack>()->HackADay();
    DailyRewardsVisualData first = game->GetRewardVisualData({.Id = "1"}),
                           second = game->GetRewardVisualData({.Id = "2"});
    EXPECT_TRUE(first.IsClaimed && !first.IsAvailable && second.IsAvailable && !second.IsClaimed);
    EXPECT_EQ(second.Description, "4x" + app.Get<ILocalization>()->Get("Crystal Packs"));
    auto before = gold();
    app.Tap("Panel/Double");
    EXPECT_EQ(gold() - before, 10);
}

TEST(Examples, TheGamesDayCardShowsKindsAndClaimedWins) {
    Example app("DailyRewardsExample");
    Ref<Object> card = app.Make("examples/daily/GameDay", {.parent = Scenes::FindNamed("Tools")});
    auto drawer = card->Find<DailyRewardDrawer>();
    drawer->SetData({.Day = 4, .Color = {1, 1, 1}, .IsClaimed = true, .IsAvailable = true});
    EXPECT_EQ(card->Find<Image>()->Sprite()->Name(), "card_locked");
    for (auto [type, name] : {std::pair{"torpedo", "Special torpedoes"}, {"premium", "Reward"}}) {
        drawer->Draw(New<ChestsRewardDef>({.ItemType = type, .Amount = 3}));
        app.Frames();
        EXPECT_EQ(app.Print("GameDay/Name").Trim(), name);
    }
}

TEST(Examples, ALeagueListAddsThePlayerWhoIsNotInIt) {
    Example app("DailyRewardsExample");
    auto list = app.Make("examples/leagues/List", {.parent = Scenes::FindNamed("Tools")})->Find<UiLeagueTopScreen>();
    list->SetData("Me", 7);
    auto shown = [&](const LeaguesClient::Ranks& ranks, int myRank) {
        list->UpdateRanks(ranks, myRank);
        app.Frames(2);
        return app.Print("List").Trim().Replace("\n", " ");
    };
    LeaguesClient::Ranks two{New<S::LeaguePlayerInfo>({.Score = 9, .Name = "<b>"}),
                             New<S::LeaguePlayerInfo>({.Score = 8, .Name = "Me"})};
    EXPECT_EQ(shown(two, 2), "1 <b> 9 2 Me 8");
    EXPECT_EQ(shown(two, 40), "1 <b> 9 2 Me 8 … 40 Me 7");
    EXPECT_EQ(shown({}, 40), "");
}

TEST(Examples, AFinishedSeasonIsClaimedOnce) {
    std::optional<Launch> launch; // outlives the application
    Headless app(AppOptions{.mode = AppMode::Headless, .stepped = true});
    launch.emplace(LaunchOptions{});
    Scenes::LoadNow("LeaguesExample");
    app.Play("tap Toolbar/Score\nadvance 1");
    auto client = Example::Get<LeaguesClient>();
    int32_t season = client->CurrentSeason;
    app.Play("skip 400\ntap Toolbar/Relogin\nadvance 1");
    EXPECT_TRUE(Example::Get<LeaguesModule>()->IsClaimed(season));

    int32_t commands = Example::Get<ISharedLogic>()->CommandSerialNumber();
    client->PlayerInfoUpdated(client->leaguePlayerInfo); // as if the server had not heard of the claim yet
    app.Run(2);
    EXPECT_EQ(Example::Get<ISharedLogic>()->CommandSerialNumber(), commands);
    EXPECT_FALSE(Example::Get<CommandProcessor>()->BlockedUntilGameRestart);

    auto game = Example::Get<ILeaguesConcreteGameInterface>();
    Scenes::Find<UiLeaguesTab>()->SetData(nullptr, game->GetLeagueName(10));
    app.Play("wait text:\"Gold league\"");
    for (auto [level, name] :
         {std::pair{-7, "Bronze"}, {4, "Bronze"}, {5, "Silver"}, {24, "Diamond"}, {99, "Champion"}})
        EXPECT_EQ(game->GetLeagueName(level), Format("{} league", name));
}

TEST(Examples, TheLeagueScreenFollowsItsPlayerAndStopsWithoutOne) {
    std::optional<Launch> launch;
    Headless app(AppOptions{.mode = AppMode::Headless, .stepped = true});
    launch.emplace(LaunchOptions{});
    Scenes::LoadNow("LeaguesExample");
    app.Play("wait DivisionTop/Rows/View/Content/Row#1");
    Scenes::Find<UiLeagueScreen>()->Owner().Destroy();
    auto screen = Templates::FromText(R"(<object name="Plain"><Canvas/><use template="examples/leagues/List"/>
        <UiLeagueScreen divisionTop="#List" leagueTop="#List" globalTop="#List"/></object>)")
                      ->Copy()
                      ->Find<UiLeagueScreen>();
    Guid player = Example::Get<ISharedLogic>()->PlayerId();
    auto nameAfter = [&](const Guid& id, const char* name) {
        screen->SetData(id, name, "");
        app.Run(2);
        return Example::Get<LeaguesClient>()->PlayerName;
    };
    EXPECT_EQ(nameAfter(player, "Nemo"), "Nemo");
    EXPECT_EQ(nameAfter(player, "Ahab"), "Ahab");
    EXPECT_EQ(nameAfter(Guid(), "Nobody"), "Ahab");
    EXPECT_EQ(nameAfter(player, "Too late"), "Ahab");
}

} // namespace examples
