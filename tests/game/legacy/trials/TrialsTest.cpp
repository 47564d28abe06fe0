// Components that only ever helped to try things out.
#include "engine/core/Headless.h"
#include "engine/platform/Files.h"
#include "engine/render/ParticleSystem.h"
#include "engine/templates/Templates.h"
#include "engine/ui/widgets/Button.h"
#include "game/legacy/battle/UiBotAutoClickButton.h"
#include "game/legacy/trials/DebugShipData.h"
#include "game/legacy/trials/FoWCallbacks.h"
#include "game/legacy/trials/RequestQueueBenchmark.h"
#include "game/legacy/trials/UserProfileViewer.h"
#include "sharedlogic/engine/DefaultStateFactory.h"
#include "tests/ExpectError.h"
#include "tests/game/services/ScriptedServer.h"
#include "tests/game/services/TestClient.h"

#include <gtest/gtest.h>

namespace trialsTest {

TEST(DebugTools, TrialsRunInASceneOfTheirOwn) {
    engine::Headless app;
    auto root = engine::Templates::FromText(R"(<object name="Trials"><FoWCallbacks/><SomeTest/>
        <Terrain/><TerrainSamplingTest/><DirectionsSamplingTest/><DirectionsSamplingTest testDistribution="Sphere"/>
        <ParticleSystem rate="100" startSize="1,9"/><ParticleSystemTest randomSeed="4"/>
        <DebugShipData Name="Gannet" Class="Light" Level="2" Health="5700" MoveSpeed="27.5" Slots="A B"/>
        <object name="Window"><Canvas/><UiBotAutoClickButton/><Testing uiStatsRadarChart="#Radar"/>
          <object name="Radar"><UIStatsRadar/></object><object name="Close"><Button/></object>
          <object name="Switch"><Toggle/><UIDebugMenuControllerSwitcher/></object></object></object>)")
                    ->Copy();
    // Half a second lets the components start and the particle system, at 100 a second, emit well
    // over the 21 particles read below.
    app.Run(0.5f);
    // These two only have to run through without an error.
    root->Send("TestRoundInt");
    root->Send("TestBinaryOperators");
    EXPECT_TRUE(FoWCallbacks::FindInstance());
    EXPECT_FALSE(root->ChildNamed("Window/Switch")->IsActive());
    const auto& particles = root->Find<engine::ParticleSystem>()->Particles();
    // Start sizes are drawn from 1 to 9, so equal sizes 20 places apart come from the fixed seed
    // and not from chance.
    EXPECT_EQ(particles.at(0).size, particles.at(20).size);
    EXPECT_TRUE(DebugShipData::GenerateHeader().Std().ends_with("slot8,slot9\n"));
    // Each slot is followed by a comma, hence the one at the end. Fields not set in the template
    // come out as False and 0.
    EXPECT_EQ(root->Find<DebugShipData>()->GenerateCsvData(), "Gannet,Light,False,2,5700,27.5,0,A,B,\n");

    Ref<UiBotAutoClickButton> closer = UiBotAutoClickButton::Instances.at(0);
    // Stands in for a window that closes on its button. The click must reach this button, and
    // switching the window off then takes the clicker out of Instances.
    root->Find<engine::Button>(engine::Down)->OnClick.Subscribe([&] { closer->Owner().SetActive(false); });
    EXPECT_TRUE(closer->CanBeClicked());
    closer->Click();
    EXPECT_FALSE(closer->CanBeClicked());
    EXPECT_TRUE(UiBotAutoClickButton::Instances.empty());
}

TEST(Trials, DevelopersSwitchCanvasesAndModelsOff) {
    for (const char* line : {"canvases: ", "comps: ", "SwitchGo | ", "SwitchCanvas | "}) ExpectError(line);
    engine::Headless app;
    auto make = [](const char* xml) { return engine::Templates::FromText(xml)->Copy(); };
    auto screen = make("<object><Canvas/></object>"), first = make("<object><MeshHolder/></object>"),
         second = first->Copy();
    auto tools =
        make(R"(<object name="DbgTools"><Canvas/><CanvasSwitcher/><GoSwitcher goSliderFrom="#From" goSliderTo="#To"/>
        <object name="From"><Slider/></object><object name="To"><Slider/></object></object>)");
    // The rows build on each other, since each call starts from what the previous one left. Switch
    // and SwitchCanvas both toggle the screen, OffGo hides the second model and ResetGo brings it
    // back. The tools have a canvas of their own, which must stay on or they could not be used to
    // undo anything.
    const struct {
        const char* call;
        bool isScreenOn, isSecondOn;
    } steps[] = {{"Switch", false, true}, {"Switch", true, true},         {"Capture", true, true},
                 {"OffGo", true, false},  {"SwitchCanvas", false, false}, {"SwitchCanvas", true, false},
                 {"ResetGo", true, true}};
    for (const auto& step : steps) {
        tools->Send(step.call);
        EXPECT_EQ(screen->IsActive(), step.isScreenOn) << step.call;
        EXPECT_EQ(second->IsActive(), step.isSecondOn) << step.call;
        EXPECT_TRUE(first->IsActive() && tools->IsActive()) << step.call;
    }
    // Off takes its target as an argument and does not search for canvases.
    tools->Send("Off", screen);
    EXPECT_FALSE(screen->IsActive());
}

// Runs in two halves: a client writes its requests to disk while it sends them, then the benchmark
// reads that log and sends it again under the player id the server hands out.
TEST(RequestQueueBenchmark, SendsRecordedRequestsAsTheNewPlayer) {
    const Bytes newPlayer = Guid::NewGuid().ToByteArray();
    // Counted on the server's thread and read on this one.
    std::atomic<int> replayed = 0;
    ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
        EXPECT_TRUE(call.isSigned);
        // Replayed requests arrive without a call name, which sets them apart from the recording.
        // They count only if the old player id was replaced by the new one and the caption
        // survived.
        if (call.name.empty())
            replayed += call.header.UserId == newPlayer && call.header.SendFeedback &&
                        call.header.SendFeedback->caption == "recorded";
        ScriptedServer::Reply(response,
                              S::Response{.ResponseCode = ResponseCode::OK,
                                          .PlayerId = call.name == "InitRequest" ? newPlayer : Bytes(nullptr)});
    });
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client([&](VelkarisConfig& config) {
        config.UseLocalState = false;
        config.DynamicURL = server.Url();
        config.DebugWriteRequestsOnDisk = true;
    });
    int sent = 0;
    for (int i = 0; i < 3; i++) {
        auto header = New<S::Request>();
        header->SendFeedback = New<S::SendFeedback>({.caption = "recorded"});
        client.Queue->SendRequest("Feedback", header, [&](const auto&, const auto&) { sent++; });
    }
    ASSERT_TRUE(app.Until([&] { return sent == 3; }, 10));
    // The recording client is finished before the benchmark starts, so nothing is added to the log
    // while it is read.
    client.Queue->Dispose();
    auto benchmark = engine::Object::Create("Benchmark")->Add<RequestQueueBenchmark>();
    // Set before the next frame, when the benchmark begins its work.
    benchmark->Passes = 2;
    int total = 0;
    // The total is only reported in the log, so a sink picks it up. The prefix is 16 characters
    // long, and the number follows it.
    int sink = Log::AddSink([&](LogKind, const String& text, const String&) {
        if (text.StartsWith("Total requests: ")) total = std::stoi(text.Substring(16).Std());
    });
    ASSERT_TRUE(app.Until([&] { return total > 0; }, 20));
    // The sink refers to a local variable and must go before that does.
    Log::RemoveSink(sink);
    // The log may hold more than the feedback, so the total is compared with the number of
    // recorded entries times the two passes. The three feedback requests alone make 2 * 3 = 6
    // replays.
    EXPECT_EQ(total, 2 * MessagePack::Read<BenchmarkRequest>(engine::Files::Read(RequestQueue::RequestsLog))
                             .SerializedRequest.Count());
    EXPECT_EQ(replayed, 2 * 3);
}

TEST(UserProfileViewer, ShowsModulesWithoutSecrets) {
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client;
    auto viewer = engine::Object::Create("Viewer")->Add<UserProfileViewer>();
    app.Frames();
    // Refreshing without a state engine must leave the profile empty and not fail.
    viewer->Refresh();
    EXPECT_FALSE(viewer->readonlyUserProfile) << "there is no state engine yet";
    client.UseHost(DefaultStateFactory::MakeDefaultState(Guid::NewGuid()));
    app.Run(0.5f);
    viewer->Refresh();
    // Each serializable module of the host has to appear, so a new module is covered without a
    // change here.
    EXPECT_EQ(viewer->modulesStates.Count(), int(client.Host->SerializableModules().size()));
    EXPECT_FALSE(viewer->modulesStates.At("PlayerIdentity").Contains("Secret"));
    // The list is meant for plain public queries. Commands, virtual methods and private ones are
    // left out, and one example of each is checked below.
    const List<String>& money = viewer->ModulesPublicMethods.At("MoneyModule");
    EXPECT_TRUE(money.Contains("GetAmount"));
    EXPECT_FALSE(money.Contains("BuyMoneyPacket")) << "a command";
    EXPECT_FALSE(money.Contains("MakeDefaultState")) << "virtual";
    EXPECT_FALSE(viewer->ModulesPublicMethods.At("SubmarineQuests").Contains("CatchUp")) << "private";
}

} // namespace trialsTest
