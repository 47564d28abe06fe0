/*
 * Builds small tutorial graphs from XML, steps a game through them and checks the traces that they
 * leave, such as marks, panels, variables, reports and the lock on syncing. A graph test calls
 * Start, which replaces the previous runner, then raises events or taps, and then reads Marks,
 * which also clears them. Some frames have to pass between cause and check, and the helpers see to
 * most of that. The last test needs no graph and listens to the queue of radio lines instead.
 */
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"
#include "engine/sound/SoundClip.h"
#include "engine/templates/Templates.h"
#include "engine/ui/canvas/CanvasGroup.h"
#include "game/analytics/GameStatistics.h"
#include "game/battle/launch/ConnectAndJoinRandom.h"
#include "game/core/EventManager.h"
#include "game/core/PlayerPrefsExtended.h"
#include "game/services/gameserver/CommandProcessor.h"
#include "game/start/SteppedGame.h"
#include "game/tutorial/graph/SavePoint.h"
#include "game/tutorial/story/QD_Dialogue.h"
#include "game/tutorial/story/UIStoryDialogBox.h"
#include "game/tutorial/training/TutorialDescTutorial.h"
#include "tests/ExpectError.h"

#include <gmock/gmock.h>

namespace {

// A runner over the dock, with a panel that has two answers. A step shows that it ran by switching on a mark.
struct TutorialGraph : testing::Test {
    SteppedGame game;
    // Declared after the game, so this reference is given up before the game is torn down.
    Ref<SavePoint> runner;

    void Start(const std::string& settings, const std::string& nodes) {
        // The old tree has to go first, or two runners would hear the same events. A test may have
        // destroyed it already, and then the reference is null.
        if (runner) runner->Owner().DestroyNow();
        // A and B must stay the first two children, as Marks finds them by index. The test's own
        // nodes come before a and b in the list, so nodes[0] is the first one that the test gives.
        std::string xml = R"(<object name="TutorialSystem">
            <object name="A" active="false"/><object name="B" active="false"/>
            <object name="Ui"><Canvas order="120"/><CanvasScaler/><Raycaster/>
              <object name="Panel" rect="centre 600x300">
                <object name="Text" rect="top 80"><Text/><LocalizeText key="common_next"/></object>
                <object name="ButtonsPanel" rect="bottom 80">
                  <use template="widgets/MainButton" name="Yes" rect="left 200x80"/>
                  <use template="widgets/MainButton" name="No" rect="right 200x80"/>
            </object></object></object>
            <SavePoint )" +
                          settings + R"(><list field="nodes">)" + nodes + R"(
              <StepNode id="a"><on event="Actions" call="#A/Object.SetActive" arg="true"/></StepNode>
              <StepNode id="b" description="SpeedTutor"><on event="Actions" call="#B/Object.SetActive" arg="true"/></StepNode>
            </list></SavePoint></object>)";
        runner = engine::Templates::FromText(xml)->Copy()->Find<SavePoint>();
        game.App().Frames(4);
    }
    void Raise(const String& event) {
        EventManager::TriggerEvent(event);
        game.App().Frames(4);
    }
    // Tells which steps ran since the last call, "AB" if both did. Each mark is switched off as it
    // is read, so a step that runs again shows again.
    std::string Marks() {
        std::string marks;
        for (int i : {0, 1}) {
            engine::Object& mark = runner->Place().Child(i).Owner();
            if (mark.IsActive()) marks += mark.Name().Std();
            mark.SetActive(false);
        }
        return marks;
    }
};

TEST_F(TutorialGraph, AnAnswerChoosesTheWayWhileTheGameStandsStill) {
    Start(R"(startNode="@ask" variableKeys="who" variableValues="Ann")", R"(<StepNode id="ask" leadsTo="@a @b">
        <record field="dialogue" selectedDialogueID="1" pauseGame="true" animate="true" text="{%who%} has {%coins%}"
                rectTransform="#Ui/Panel" bPanel="#Ui/Panel/ButtonsPanel" buttonCount="2"/></StepNode>)");
    auto dialogue = runner->startNode().As<tutorial::StepNode>()->dialogue;
    EXPECT_TRUE(runner->SetVariable("coins", 5));
    // False means that the name existed already, not that the value was refused: the text and
    // GetVariable below both give 7.
    EXPECT_FALSE(runner->SetVariable("coins", 7));
    runner->StartRoutine(dialogue->TrackDialogueVariables(runner));
    // Renames the second button, index 1, while the panel is open. A tap on it takes the second of
    // the two ways, so B is expected.
    dialogue->UpdateDialogueTextRuntime(1, "Never");
    game.App().Frames(10);
    EXPECT_EQ(game.App().Print("Ui/Panel/Text"), "Ann has 7\n");
    EXPECT_EQ(runner->GetVariable<int>("coins"), 7);
    EXPECT_THROW(runner->GetVariable<int>("missing"), FormatError);
    // Frames still go by while the time scale is 0, which lets the text and the answer work in a
    // paused game. The answer must set the scale back to 1.
    EXPECT_EQ(engine::Time::Scale, 0);

    game.App().Tap("text:\"Never\"");
    game.App().Frames(3);
    EXPECT_EQ(Marks(), "B");
    EXPECT_EQ(engine::Time::Scale, 1);
    EXPECT_FALSE(game.App().Visible("Ui/Panel"));
}

TEST_F(TutorialGraph, EventsAreCountedOnceAlsoAfterARestart) {
    Start(R"(startNode="@say")", R"(
        <StepNode id="say" leadsTo="@wait"><record field="dialogue" selectedDialogueID="1" rectTransform="#Ui/Panel"/></StepNode>
        <EventNode id="wait" triggerName="Turn Dive" eventCounter="2 1" leadsTo="@a @b"/>
        <EventNode triggerName="Hit" eventCounter="2" forEver="true" leadsTo="@b"/>)");
    auto waiting = runner->nodes[1].As<tutorial::EventNode>();
    // Starts the node once more by hand. If it listened twice after that, a single Turn would
    // count as 2 and lead on at once.
    waiting->StartWorking(*runner);
    Raise("Turn");
    EXPECT_EQ(waiting->EventsToString(), "Event\n\rTurn: 1\n\rDive: 0");
    EXPECT_TRUE(game.App().Visible("Ui/Panel"));
    // The counters "2 1" belong to Turn and Dive in that order. The second Turn fills the first
    // counter, so the first way, a, is taken although Dive is still at 0.
    Raise("Turn");
    EXPECT_EQ(Marks(), "A");
    EXPECT_FALSE(game.App().Visible("Ui/Panel"));

    // No node leads to the one for Hit, yet it listens from the start. It needs two hits, and with
    // forEver it counts from nothing again after each success, hence a mark at every second hit.
    for (const char* marks : {"", "B", "", "B"}) {
        Raise("Hit");
        EXPECT_EQ(Marks(), marks);
    }
}

TEST_F(TutorialGraph, EachStepIsReportedOnceWithTheTimeThatItTook) {
    std::vector<std::string> reported;
    Keldrath::GameStatistics::OnEvent.Subscribe([&](const String& name, const Map<String, String>& values) {
        if (name == "ON_TUTORIAL_STEP_REGISTER")
            reported.push_back(fmt::format("{} {} {:.0f}", values.At("TYPE"), values.At("STEP_NUMBER"),
                                           std::atof(values.At("TIME").CStr())));
    });
    for (const char* tutorial : {"upgrades_tutorial", "campaign"}) { // a briefing reports nothing
        Start(fmt::format(R"(startNode="@read" tutorialId="{}")", tutorial), R"(
            <StepNode id="read" description="Read" nodeType="1" leadsTo="@done">
              <on event="Actions" call="#SavePoint.RegisterThisStep"/>
              <record field="dialogue" selectedDialogueID="1" rectTransform="#Ui/Panel" bPanel="#Ui/Panel/ButtonsPanel" buttonCount="1"/>
            </StepNode>
            <StepNode id="done" description="Done" nodeType="1" leadsTo="@a"/>)");
        game.App().Run(3);
        game.App().Tap("Ui/Panel/ButtonsPanel/Yes");
        game.App().Frames(4);
        // The way through the graph is the same for both tutorials; they differ only in what is
        // reported.
        EXPECT_EQ(Marks(), "A");
    }
    EXPECT_THAT(reported, testing::ElementsAre("upgrades_tutorial Read 3"));
}

TEST_F(TutorialGraph, SyncingRestsUntilTheTutorialIsDoneOrGone) {
    auto commands = game.Get<CommandProcessor>();
    auto tutorials = game.Get<TutorialModule>();
    Start(R"(startNode="@a" tutorialId="bases_tutorial" tutorialChapter="6")", "");
    EXPECT_FALSE(commands->SyncAllowed());
    // Undoing chapter 6 puts the player back to 5, and finishing chapter 5 further down takes him
    // on to 6.
    runner->UnsetTutorialDone();
    EXPECT_FALSE(runner->IsTutorialDone());
    EXPECT_EQ(tutorials->CurrentChapter(), 5);
    // Destroying an unfinished tutorial must lift the lock as well, or syncing would stay
    // forbidden with nobody left to allow it.
    runner->Owner().DestroyNow();
    EXPECT_TRUE(commands->SyncAllowed());

    Start(R"(startNode="@a" tutorialId="bases_tutorial" tutorialChapter="5" oneTimeTutorial="true")", "");
    EXPECT_EQ(Marks(), "A");
    runner->WriteTutorialDone();
    EXPECT_TRUE(commands->SyncAllowed());
    EXPECT_EQ(tutorials->CurrentChapter(), 6);
    // A one-time tutorial that is done must not run again: no step leaves a mark, and the runner
    // switches itself off.
    runner->Reactivate();
    game.App().Frames(3);
    EXPECT_EQ(Marks(), "");
    EXPECT_FALSE(runner->Enabled());
}

TEST_F(TutorialGraph, OnlyABriefingThatWasSeenIsSkipped) {
    // Turns skipping on; the cases below then depend on their order. The first briefing of
    // c1_m1_easy runs and the second is skipped, while another tutorial in the same mission still
    // runs. When c1_m0_easy comes a second time, b runs in place of a, though no node leads to it.
    PlayerPrefsExtended::SetInt("SkipCampaignBriefing", 1);
    const struct {
        const char *mission, *tutorial, *marks;
    } cases[] = {{"c1_m1_easy", "campaign", "A"},
                 {"c1_m1_easy", "campaign", ""},
                 {"c1_m1_easy", "modules_tutorial", "A"},
                 {"c1_m0_easy", "campaign", "A"},
                 {"c1_m0_easy", "campaign", "B"}};
    for (const auto& [mission, tutorial, marks] : cases) {
        // Has to be set before Start, because the runner decides within the first frames. It is
        // static and would outlive the test, so it is emptied at the end.
        ConnectAndJoinRandom::CampaignMissionId = mission;
        Start(std::string(R"(startNode="@a" tutorialId=")") + tutorial + "\"", "");
        EXPECT_EQ(Marks(), marks) << mission << " " << tutorial;
    }
    ConnectAndJoinRandom::CampaignMissionId = "";
}

TEST_F(TutorialGraph, HooksRaiseEvents) {
    // Four Pokes are needed. The hook without a trigger type and the switch give two, which leaves
    // no mark yet, and the pad adds the other two.
    Start(R"(startNode="@wait")", R"(<EventNode id="wait" triggerName="Poke" eventCounter="4" leadsTo="@a"/>)");
    auto hooks = engine::Templates::FromText(R"(<object name="Hooks"><Canvas order="130"/><CanvasScaler/><Raycaster/>
        <TriggerOskerveldEvent eventName="Poke"/>
        <object name="Switch" rect="left 200x200"><Image/><Toggle/><TriggerOskerveldEvent eventName="Poke" triggerType="OnToggleClick"/></object>
        <object name="Pad" rect="right 200x200"><Image/><TriggerOskerveldEvent eventName="Poke" triggerType="OnPointerDown"/></object></object>)")
                     ->Copy();
    game.App().Tap("Hooks/Switch");
    EXPECT_EQ(Marks(), "");
    game.App().Drag("Hooks/Pad", "by 0,60"); // counts as it goes down and as it starts to move
    game.App().Run(5);
    EXPECT_EQ(Marks(), "A");
}

TEST(Radio, LinesTakeTurnsAndNothingStallsThem) {
    SteppedGame game;
    game.App().Make("tutorials/Story");
    auto box = engine::Scenes::Find<UIStoryDialogBox>()->DialogPanel->DialogCanvasGroup;
    // Lets the given seconds pass and then tells what the box shows. A box that is faded out
    // counts as silence, whatever text it still holds.
    auto heard = [&](float after) {
        game.App().Run(after);
        return box->Alpha() > 0 ? game.App().Print("Radio/Speech") : String("silence");
    };
    auto chirp = engine::SoundClip::Named("radio_chirp");
    QD_Dialogue::Voice(nullptr, nullptr, 0); // dropped
    QD_Dialogue::Voice(chirp, nullptr, 0);   // nobody's
    QD_Dialogue::Voice(chirp, nullptr, 0);   // there already
    QD_Dialogue::Dialogue("training_fire", true);
    QD_Dialogue::Dialogue("c2_m1", false);
    // The error has to be announced before the call that causes it.
    ExpectError("Can not dound: nonsense");
    QD_Dialogue::Dialogue("nonsense", true);
    EXPECT_EQ(QD_Dialogue::instance->SpeechStack.Count(), 4);

    // Switched off and on with lines still waiting, the radio must carry on with them.
    QD_Dialogue::instance->SetEnabled(false);
    QD_Dialogue::instance->SetEnabled(true);
    EXPECT_EQ(heard(3), "Captain Brenn\nShe's yours. Fire.\n");
    // The skip ends the captain's line early, so the lieutenant's is on 4.5 s later, and 1.5 s
    // after that the queue has run dry.
    game.App().Tap("Radio/Skip");
    EXPECT_THAT(heard(4.5f).Std(), testing::StartsWith("Lieutenant Quill"));
    EXPECT_EQ(heard(1.5f), "silence");
    EXPECT_TRUE(QD_Dialogue::IsRadioSilence());
}

} // namespace
