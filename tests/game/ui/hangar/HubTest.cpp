#include "engine/templates/Templates.h"
#include "game/kit/effects/UIParticlesHelper.h"
#include "game/ui/hangar/hub/UITutorialLoaderButton.h"
#include "game/ui/hangar/panels/UiBoatInfoPanel.h"
#include "sharedlogic/modules/BasesModule.h"
#include "sharedlogic/modules/ExperienceModule.h"
#include "sharedlogic/modules/FirstUserExperienceModule.h"
#include "sharedlogic/modules/LockerModule.h"
#include "sharedlogic/modules/QuestModule.h"
#include "tests/game/ui/hangar/HangarWorld.h"

#include <gtest/gtest.h>

using namespace Keldrath;

namespace {

// A base that a boat has sailed to and that a mission has ended at, or will, so many seconds from now.
void ArriveAtBase(HangarWorld& world, int seconds, bool isMission) {
    int64_t then = (DateTime::UtcNow() + TimeSpan(0, 0, seconds)).Ticks();
    BaseInfo base{.Id = "base_1"};
    if (isMission)
        base.MissionInProgressList = List<MissionInProgressInfo>{{.MissionId = "m", .FinishTimestamp = then}};
    else
        base.TransferedNotClaimedSubs = List<Ref<SubmarineItem>>{New<SubmarineItem>({.TransferTime = then})};
    auto state = New<BasesState>({.AvailableBasesInfoList = List<BaseInfo>{base}});
    world.Get<BasesModule>()->SetSerializedState(world.Player->Serializer().Serialize(state));
}

TEST(Hub, MarksTheButtonsBehindWhichSomethingWaits) {
    struct News {
        const char* name;
        std::function<void(HangarWorld&)> happens;
        const char* marked;
    };
    const News table[] = {
        {"nothing", [](HangarWorld&) {}, ""},
        {"a boat is open", [](HangarWorld& world) { world.Get<LockerModule>()->Unlock("west_t2_1"); }, "Shop Tree "},
        {"the last boat of its line", [](HangarWorld& world) { world.Get<LockerModule>()->Unlock("east_t6_2"); },
         "Shop Tree "},
        {"seen already",
         [](HangarWorld& world) {
             world.Get<LockerModule>()->Unlock("west_t2_1");
             SharedLogicCommand::LockerModule::OnRuzivevedOhown("west_t2_1");
         },
         ""},
        {"blueprints for a part",
         [](HangarWorld&) { SharedLogicCommand::BlueprintModule::AddSubmarineHullBlueprints(1, 50, "test", ""); },
         "Shop Workshop "},
        {"a quest is done",
         [](HangarWorld&) { SharedLogicCommand::QuestModule::IncrementQuestByTypeSL("win_battle", 100); }, "Quests "},
        {"a boat has arrived", [](HangarWorld& world) { ArriveAtBase(world, -1, false); }, "Bases "},
        {"a boat is on its way", [](HangarWorld& world) { ArriveAtBase(world, 60, false); }, ""},
        {"a mission is over", [](HangarWorld& world) { ArriveAtBase(world, -1, true); }, "Bases "},
    };
    for (const News& news : table) {
        HangarWorld world;
        news.happens(world);
        world.App.Run(1.1f);
        std::string marked;
        for (const char* button : {"Shop", "Quests", "Bases", "Tree", "Workshop"})
            if (world.App.Visible(Format("{}/New", button))) marked += fmt::format("{} ", button);
        EXPECT_EQ(marked, news.marked) << news.name;
    }
}

TEST(Hub, LeadsToTheLeaguesOnlyWhereThereAreAny) {
    HangarWorld world;
    auto config = HangarWorld::Get<VelkarisConfig>();
    for (auto [isAlone, isHidden] : {std::pair(false, false), {true, false}, {false, true}}) {
        config->UseLocalState = isAlone;
        config->HideLeaderboard = isHidden;
        world.App.Frames(2);
        EXPECT_EQ(world.App.Visible("Right/Leagues"), !isAlone && !isHidden);
    }
}

TEST(Hub, ClearsTheViewOfTheBoatAndComesBack) {
    HangarWorld world;
    engine::Transform& panel = world.Screens->TopScreen()->Find<UiBoatInfoPanel>(engine::Down)->Place();
    const Vec3 home = panel.Position();
    world.App.Play("tap UiBoatMenuController/Hide\nadvance 1");
    EXPECT_GT(Distance(panel.Position(), home), 300);
    world.App.Play("tap UiBoatMenuController/Hide\nadvance 1");
    EXPECT_LT(Distance(panel.Position(), home), 0.1f);
}

TEST(Hub, HintsAtTheNextStepOfANewPlayerUnlessHisGroupGoesWithout) {
    for (bool isGroupB : {false, true}) {
        HangarWorld world;
        world.Get<VelkarisConfig>()->IsInExperimentalGroup = isGroupB;
        auto state = New<FirstUserExpirienceState>({.FirstTDMPlayed = true, .ShowHints = true});
        world.Get<FirstUserExperienceModule>()->SetSerializedState(world.Player->Serializer().Serialize(state));
        world.App.Run(1.1f);
        Ref<UiBoatMenuController> hub = world.Screens->Get<UiBoatMenuController>();
        auto plays = [&](const char* button) {
            return hub->Owner().ChildNamed(button)->ChildNamed("Hint")->Find<UIParticlesHelper>()->IsPlayed();
        };
        EXPECT_EQ(plays("Menu/Workshop"), !isGroupB);
        EXPECT_FALSE(plays("Menu/Modules"));
    }
}

TEST(Hub, TheRingLeadsToTheModulesLessonBeforeTheLeagues) {
    HangarWorld world;
    auto state = New<FirstUserExpirienceState>({.ShowHints = true, .IsFirstEqipTorpedo = true});
    world.Get<FirstUserExperienceModule>()->SetSerializedState(world.Player->Serializer().Serialize(state));
    while (world.Get<ExperienceModule>()->Level() < 4) SharedLogicCommand::ExperienceModule::AddExperience(100);
    for (int lesson : {3, 4}) {
        SharedLogicCommand::TutorialModule::SetChapter(lesson);
        world.App.Run(1.1f);
        Ref<UiBoatMenuController> hub = world.Screens->Get<UiBoatMenuController>();
        auto plays = [&](const char* button) {
            return hub->Owner().ChildNamed(button)->ChildNamed("Hint")->Find<UIParticlesHelper>()->IsPlayed();
        };
        EXPECT_EQ(plays("Menu/Modules"), lesson == 3);
        EXPECT_EQ(plays("Right/Leagues"), lesson == 4);
    }
}

TEST(Hub, ATutorialCanBePlayedAgainOnceItIsDone) {
    HangarWorld world;
    engine::Templates::FromText(
        R"(<object name="Again"><Image/><Button/><UITutorialLoaderButton tutorialId="modules_tutorial"/></object>)",
        "Again");
    Ref<engine::Button> button = world.App.Make("Again")->Find<engine::Button>();
    EXPECT_FALSE(button->Interactable());
    SharedLogicCommand::TutorialModule::CompleteTutorialByIdSL("modules_tutorial");
    button->Owner().SetActive(false);
    button->Owner().SetActive(true);
    EXPECT_TRUE(button->Interactable());
}

} // namespace
