/*
 * Drives the client's request queue, its tables and its clock against a scripted HTTP server in
 * the same process, and checks what the player and the callers get to see. A Caller points a
 * TestClient at the server's address and notes the failure events. The test body then steps frames
 * through Until, until a callback, an event or a box has come. Answers are built on the server's
 * thread, so what a handler shares with the test body is atomic or constant. Where a test has a
 * server, it is declared before the app and the Caller, so it is destroyed after them.
 */
#include "engine/core/Frame.h"
#include "engine/core/Headless.h"
#include "engine/core/Time.h"
#include "engine/platform/Files.h"
#include "game/services/gameserver/NetworkState.h"
#include "game/services/gameserver/RequestQueueEventProcessor.h"
#include "sharedlogic/tables/Definitions.h"
#include "tests/ExpectError.h"
#include "tests/game/services/ScriptedServer.h"
#include "tests/game/services/TestClient.h"

#include <gtest/gtest.h>

namespace {

// Gives each call a header of its own. Session and tables version are left out here: the tests
// read them back from the item's header, where the queue has to supply them. Even the InitRequest
// goes out with this content, since the scripted servers look only at the call's name.
Ref<S::Request> FeedbackHeader() {
    auto header = New<S::Request>();
    header->SendFeedback = New<S::SendFeedback>({.caption = "Feedback"});
    return header;
}

// A client without a profile, whose failures are shown in TestBoxes. Texts are their own keys.
struct Caller {
    // The settings go in through the callback, so that they are in place for the client's
    // construction.
    explicit Caller(const String& url, bool offlineLogic = false)
        : client([&](VelkarisConfig& config) {
              config.UseLocalState = false;
              config.EnableOfflineSharedLogic = offlineLogic;
              config.DynamicURL = url;
          }) {
        engine::Object::Create("Failures")->Add<RequestQueueEventProcessor>();
        // The handlers capture this, so a Caller has to stay where it was built: a copy or a move
        // would leave them noting into the old object.
        client.Queue->OnFailed.Subscribe(
            [this](const Ref<S::Response>&, const std::exception& error) { Note("failed", error); });
        client.Queue->OnConnectionProblem.Subscribe(
            [this](const Ref<S::Response>&, const std::exception& error) { Note("problem", error); });
        client.Queue->OnConnectionWarning.Subscribe(
            [this](const Ref<S::Response>&, const std::exception& error) { Note("warning", error); });
    }
    // Keeps the order of all events but only the text of the latest one.
    void Note(const char* event, const std::exception& error) {
        events.push_back(event);
        lastError = error.what();
    }
    // The name "Feedback" matters: the answer under test is given to calls of that name alone.
    Ref<RequestQueueItem> Send(RequestCallback done = {}) {
        return client.Queue->SendRequest("Feedback", FeedbackHeader(), std::move(done));
    }
    // Frames of game time with little real time between them, so that a pause of a second takes no second.
    bool Until(const std::function<bool()>& test) {
        // At most 4000 frames of 1/30 s, about 133 s of game time, so no wait may need more than
        // that. The short sleep gives the server's thread real time to answer. A test that holds
        // from the start runs no frame.
        for (int i = 0; i < 4000 && !test(); i++) {
            engine::Frame::Run(1.0 / 30);
            std::this_thread::sleep_for(std::chrono::microseconds(300));
        }
        // Asked once more, because the loop also ends when the frames run out. The test is thus
        // called repeatedly and must not change what it looks at.
        return test();
    }

    TestClient client;
    std::vector<std::string> events;
    std::string lastError;
};

// What each answer leads to: for the queue, and for the player.
struct AnswerCase {
    // Becomes part of the test's name, so it has to be unique and made of letters, digits or
    // underscores.
    const char* name;
    // Runs on the server's thread, once for each attempt while the call is to fail.
    std::function<void(httplib::Response&)> answer;
    const char* event;   // none: the call succeeds
    // An empty text is found at position 0 of any string, so "" accepts whatever came, also
    // nothing.
    const char* error;   // part of its text
    const char* caption; // of the one box, none without
    const char* description;
    // True where the queue stops for good. This can go with a completed call too, as in
    // MaintenanceHasBegun.
    bool freezes;
    // Turns a broken connection into a mere warning, while an HTTP error stays a problem: compare
    // CutOffWithLocalLog and HttpErrorWithLocalLog.
    bool offlineLogic = false;
    bool atTheStart = false; // no call was answered before
};
// GoogleTest finds this by its name and argument type. Without it a failure would print the bytes
// of the struct.
void PrintTo(const AnswerCase& one, std::ostream* out) { *out << one.name; }

// Builds an answer for the table. Both arguments are captured by value, because the lambda
// outlives this call; of debug that copies only the pointer, so pass a literal.
auto Code(ResponseCode code, const char* debug = nullptr) {
    return [=](httplib::Response& response) {
        ScriptedServer::Reply(response,
                              S::Response{.ResponseCode = code, .ServerStackTrace = "trace", .DebugInfo = debug});
    };
}
// Sends a status without any body, so the call fails at the HTTP level and no response code is
// there to read.
auto Status(int status) {
    return [=](httplib::Response& response) { response.status = status; };
}
// Sets no error status: the request as such goes well, and only the decoding of the body can fail.
void Garbage(httplib::Response& response) { response.set_content("<html>Welcome to our hotel</html>", "text/html"); }

// clang-format off
const AnswerCase Answers[] = {
    {"Ok", Code(ResponseCode::OK), nullptr, "", nullptr, "", false},
    {"Undefined", Code(ResponseCode::UNDEFINED_RESPONSE), "failed", "bad server response code: UNDEFINED_RESPONSE trace", "SystemServerErrorProcessingRequest", "UNDEFINED_RESPONSE", true},
    {"HashCheckFailed", Code(ResponseCode::HASH_CHECK_FAILED, "{\"Server\":\"a\",\"Client\":\"b\"}"), "failed", "HASH_CHECK_FAILED", "SystemErrorHashMismatch", "SystemErrorHashMismatchDescription", true},
    {"HashCheckFailedWithoutJson", Code(ResponseCode::HASH_CHECK_FAILED, "no json"), "failed", "HASH_CHECK_FAILED", "SystemErrorHashMismatch", "SystemErrorHashMismatchDescription", true},
    {"CommandNotFound", Code(ResponseCode::COMMAND_NOT_FOUND), "failed", "COMMAND_NOT_FOUND", "SystemServerErrorProcessingRequest", "COMMAND_NOT_FOUND", true},
    {"ServerException", Code(ResponseCode::SERVER_EXCEPTION), "failed", "SERVER_EXCEPTION", "SystemServerErrorProcessingRequest", "SERVER_EXCEPTION", true},
    {"WrongClientVersion", Code(ResponseCode::WRONG_CLIENT_VERSION), "failed", "WRONG_CLIENT_VERSION", "SystemErrorWrongVersionCaption", "SystemErrorWrongVersionAndroid", true},
    {"LostCommands", Code(ResponseCode::LOST_COMMANDS), "failed", "LOST_COMMANDS", "SystemServerErrorProcessingRequest", "SystemServerErrorWrongSession (LOST_COMMANDS)", true},
    {"WrongSerial", Code(ResponseCode::WRONG_REQUEST_SERIAL_NUMBER), "failed", "wrong request serial number", "SystemServerErrorProcessingRequest", "wrong request serial number", true},
    {"Maintenance", Code(ResponseCode::SERVER_MAINTENANCE), "failed", "SERVER_MAINTENANCE", "SystemServerMaintenanceCaption", "SystemServerMaintenanceDescription", true},
    {"WrongSession", Code(ResponseCode::WRONG_SESSION), "failed", "WRONG_SESSION", "SystemServerErrorProcessingRequest", "SystemServerErrorWrongSession (WRONG_SESSION)", true},
    {"Banned", Code(ResponseCode::BANNED, "cheating"), "failed", "BANNED", "SystemUserBannedCaption", "SystemUserBannedDesc\nID=00000000-0000-0000-0000-000000000000.", true},
    {"BannedWithoutReason", Code(ResponseCode::BANNED), "failed", "BANNED", "SystemUserBannedCaption", "SystemUserBannedNoReasonDesc\nID=", true},
    {"UnsupportedCommands", Code(ResponseCode::UNSUPPORTED_COMMANDS), "failed", "UNSUPPORTED_COMMANDS", "SystemServerErrorProcessingRequest", "UNSUPPORTED_COMMANDS", true},
    {"CodeFromTheFuture", Code(static_cast<ResponseCode>(99)), "failed", "99", "SystemServerErrorProcessingRequest", "99", true},
    {"MaintenanceHasBegun", [](httplib::Response& r) { ScriptedServer::Reply(r, S::Response{.ResponseCode = ResponseCode::OK, .MaintenanceTimestamp = 1}); }, nullptr, "", "SystemServerMaintenanceCaption", "", true},
    // From here on the call is tried again until the player hears of it.
    {"BadSignature", Code(ResponseCode::BAD_SIGNATURE), "problem", "bad signature. Attemp: 2", "SystemConnectionProblemCaption", "SystemConnectionProblemDescription", false},
    {"HttpError", Status(503), "problem", "Server return wrong response code: 503 with message: Service Unavailable", "SystemConnectionProblemCaption", "", false},
    {"NoMessagePack", Garbage, "problem", "broken data", "SystemConnectionProblemCaption", "", false},
    {"CutOff", ScriptedServer::Cut, "problem", "Can't process request: ", "SystemConnectionProblemCaption", "", false},
    {"CutOffWithLocalLog", ScriptedServer::Cut, "warning", "Can't process request: ", nullptr, "", false, true},
    {"CutOffWithLocalLogAtTheStart", ScriptedServer::Cut, "warning", "Can't process request: ", "SystemConnectionProblemCaption", "", false, true, true},
    {"HttpErrorWithLocalLog", Status(503), "problem", "503", "SystemConnectionProblemCaption", "", false, true},
};
// clang-format on

class RequestQueueAnswers : public testing::TestWithParam<AnswerCase> {};

// Takes one row of the table through its whole course: a first call that is answered, the failing
// call, the event and the box, and for calls that are tried again, the recovery.
TEST_P(RequestQueueAnswers, LeadTo) {
    ExpectError("Can't process request");
    ExpectError("wrong response code");
    const AnswerCase& expected = GetParam();
    // Written by the test body and read on the server's thread, hence atomic.
    std::atomic<bool> works = false; // at first only the call at hand fails
    ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
        // Any other call, such as the InitRequest below, gets an OK, so that the failure can come
        // only from the call under test.
        if (works || call.name != "Feedback")
            ScriptedServer::Reply(response, ResponseCode::OK);
        else
            expected.answer(response);
    });
    engine::Headless app;
    Log::SetConsole(false);
    Caller caller(server.Url(), expected.offlineLogic);
    // Whether a call has been answered before changes the outcome. With offline logic a cut
    // connection shows no box after this InitRequest, but does show one when it is left out.
    if (!expected.atTheStart) {
        bool isIn = false;
        caller.client.Queue->SendRequest("InitRequest", FeedbackHeader(),
                                         [&](const auto&, const auto&) { isIn = true; });
        ASSERT_TRUE(caller.Until([&] { return isIn; }));
    }
    bool completed = false;
    Ref<RequestQueueItem> item = caller.Send([&](const auto&, const auto&) { completed = true; });
    // Ends at the first of the two outcomes. A call that is tried again raises no event for its
    // early failures, so the wait spans those attempts and the pauses between them.
    ASSERT_TRUE(caller.Until([&] { return completed || !caller.events.empty(); })) << "nothing happened";

    EXPECT_EQ(completed, expected.event == nullptr);
    EXPECT_EQ(caller.events.empty() ? "" : caller.events.front(), expected.event ? expected.event : "");
    EXPECT_NE(caller.lastError.find(expected.error), std::string::npos) << caller.lastError;
    const auto& shown = caller.client.Boxes->Shown;
    // An ASSERT, since shown[0] is read below and must exist.
    ASSERT_EQ(shown.size(), expected.caption ? 1u : 0u);
    if (expected.caption) {
        EXPECT_EQ(shown[0].Caption, expected.caption);
        EXPECT_TRUE(shown[0].Description.Contains(expected.description)) << shown[0].Description.View();
    }
    EXPECT_EQ(caller.client.Queue->IsFrozen(), expected.freezes);
    // What is left are the calls that are still being tried again; a completed call or a frozen
    // queue has nothing to recover.
    if (completed || expected.freezes) return;

    // The player hears of the trouble with the third failure, be it a problem or a warning. The
    // text of BadSignature says 2 for the same attempt, as it counts from 0.
    EXPECT_EQ(item->FailureCount, 3);
    works = true; // the next attempt succeeds and takes the box away
    ASSERT_TRUE(caller.Until([&] { return completed; }));
    // Shown keeps every box there was, so only Open can tell that the box has gone.
    EXPECT_EQ(caller.client.Boxes->Open, 0);
}

// The generator names each test after its row, as in LeadTo/CutOff, so that a single row can be
// picked with a filter.
INSTANTIATE_TEST_SUITE_P(, RequestQueueAnswers, testing::ValuesIn(Answers),
                         [](const auto& info) { return info.param.name; });

// Announced maintenance lets the queue go on and shows a status line; the box and the freeze come
// only when the time is up.
TEST(RequestQueue, MaintenanceIsCountedDownUntilItBegins) {
    // Both times in the answer derive from this one, so the distance is 3 s, or 30,000,000 ticks,
    // whatever the clock of the machine says.
    constexpr int64_t Now = 639'000'000'000'000'000;
    ScriptedServer server([](const ScriptedServer::Call&, httplib::Response& response) {
        ScriptedServer::Reply(response, S::Response{.ResponseCode = ResponseCode::OK,
                                                    .Timestamp = Now,
                                                    .MaintenanceTimestamp = Now + 3 * TimeSpan::TicksPerSecond});
    });
    engine::Headless app;
    Log::SetConsole(false);
    Caller caller(server.Url());
    caller.Send();
    const TestBoxes& told = *caller.client.Boxes;
    ASSERT_TRUE(caller.Until([&] { return told.Status == "SystemMaintenanceBeginsIn"; }));
    // While the countdown runs there must be no box yet. MaintenanceHasBegun in the table is the
    // opposite case: its timestamp of 1 is long past, so the box comes at once.
    EXPECT_TRUE(told.Shown.empty());
    ASSERT_TRUE(caller.Until([&] { return !told.Shown.empty(); }));
    EXPECT_EQ(told.Shown[0].Caption, "SystemServerMaintenanceCaption");
    // The countdown has to leave the status line when the box takes over.
    EXPECT_TRUE(told.Status.IsNull());
    EXPECT_TRUE(caller.client.Queue->IsFrozen());
}

// First is refused for as long as holds is set, which keeps the serial calls behind it in the
// queue. That leaves time to see Async overtake them, to cancel one and to try the obsolete
// clearing, before holds is dropped and the rest run in order.
TEST(RequestQueue, SendsSerialCallsInTurnAndAsyncOnesAtOnce) {
    ExpectError("a caller's fault");
    ExpectError("wrong response code: 500");
    std::atomic<bool> holds = true;
    std::atomic<int> unsignedCalls = 0;
    ScriptedServer server([&](const ScriptedServer::Call& call, httplib::Response& response) {
        // Adds 1 for a call with a bad signature and 0 otherwise. Repeated attempts are counted
        // too, so signing has to hold for them as well.
        unsignedCalls += !call.isSigned;
        if (call.name == "First" && holds)
            response.status = 500; // keeps the others waiting
        else
            ScriptedServer::Reply(response,
                                  S::Response{.ResponseCode = ResponseCode::OK,
                                              .PlayerId = Guid::Parse("00112233445566778899aabbccddeeff").ToByteArray(),
                                              .SessionId = 77});
    });
    engine::Headless app;
    Log::SetConsole(false);
    Caller caller(server.Url());
    RequestQueue& queue = *caller.client.Queue;
    std::vector<std::string> done;
    // Each callback notes its name and then throws, so every completed call also tests that the
    // queue survives it.
    auto send = [&](const char* name, bool async = false) {
        return queue.SendRequest(
            name, FeedbackHeader(),
            [&done, name](const auto&, const auto&) {
                done.push_back(name);
                throw Error("a caller's fault"); // must not keep the queue from going on
            },
            nullptr, nullptr, async);
    };
    send("First");
    Ref<RequestQueueItem> cancelled = send("Cancelled");
    Ref<RequestQueueItem> last = send("Last");
    send("Async", true);
    ASSERT_TRUE(caller.Until([&] { return !done.empty(); }));
    // Sent last but done first, and alone: First cannot complete yet, and the others wait for it.
    EXPECT_EQ(done, std::vector<std::string>{"Async"});
    // Cancelled while it still waits behind First, so it must never reach the server, which the
    // count at the end confirms.
    queue.CancelRequest(cancelled);
    ExpectError("That method is obsolete");
    // First and Last are still queued here. That both complete below shows that the call has left
    // them alone.
    queue.ClearAllRequests(); // drops nothing
    holds = false;
    // Three are Async, First and Last. Had the cancelled call been run, it would stand at done[2]
    // in place of Last.
    ASSERT_TRUE(caller.Until([&] { return done.size() == 3; }));
    EXPECT_EQ(done[1], "First");
    EXPECT_EQ(done[2], "Last");
    EXPECT_EQ(queue.SessionId, 77);
    // The id travels as bytes and is turned to text again. Its digits all differ in pairs, so a
    // changed byte order would show.
    EXPECT_EQ(queue.PlayerId().ToString(), "00112233-4455-6677-8899-aabbccddeeff");
    // Last was queued before an answer had brought the session. The number can thus not come from
    // the time of queuing.
    EXPECT_EQ(last->Header->SessionId, 77); // known by the time it was sent
    EXPECT_EQ(unsignedCalls, 0);
    auto calls = server.CallsSoFar();
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "Cancelled"), 0);
}

// The first answer may replace the tables in the running game. A later one with a newer version
// stops the queue instead and leaves the tables on disk for the next start.
TEST(RequestQueue, TakesNewTablesAtOnceOnlyWithTheFirstAnswer) {
    constexpr int Newer = 1'000'000; // than the shipped tables will ever be
    std::atomic<int> version = Newer;
    ScriptedServer server([&](const ScriptedServer::Call&, httplib::Response& response) {
        // PageName and Json belong together by index, so each page needs one entry in both lists.
        auto defs = New<DefsData>({.Version = version});
        defs->PageName.Add("NoSuchPage");
        defs->Json.Add("[]");
        ScriptedServer::Reply(response, S::Response{.ResponseCode = ResponseCode::OK, .DefsData = defs});
    });
    engine::Headless app;
    Log::SetConsole(false);
    Caller caller(server.Url());
    int done = 0;
    Ref<RequestQueueItem> first = caller.Send([&](const auto&, const auto&) { done++; });
    ASSERT_TRUE(caller.Until([&] { return done == 1; }));
    EXPECT_FALSE(caller.client.Queue->IsFrozen());
    Ref<RequestQueueItem> second = caller.Send([&](const auto&, const auto&) { done++; });
    // Read straight after queuing: the header already names the version that the first answer
    // brought.
    EXPECT_EQ(second->Header->DefsVersion, Newer);
    // From here on answers bring a version above the one in use, which is what makes the queue
    // freeze.
    version = Newer + 1;
    ASSERT_TRUE(caller.Until([&] { return caller.client.Queue->IsFrozen(); }));
    EXPECT_EQ(caller.client.Boxes->Shown.back().Caption, "SystemDefinitionsUpdateCaption");
    EXPECT_EQ(DefinitionsUpdater::ReadDefsData()->Version, Newer + 1); // for the next start
}

// The table's WrongClientVersion row leads to a box about the client's version. With saved tables
// in place the same code is put down to them: the box speaks of definitions and the file is
// removed.
TEST(RequestQueue, ForgetsTablesThatTheServerHasGoneBackFrom) {
    ScriptedServer server([](const ScriptedServer::Call&, httplib::Response& response) {
        ScriptedServer::Reply(response, S::Response{.ResponseCode = ResponseCode::WRONG_CLIENT_VERSION});
    });
    engine::Headless app;
    Log::SetConsole(false);
    DefsData saved{.PageName = List<String>{"Settings"}, .Json = List<String>{"[]"}, .Version = 1'000'000};
    // Written before the Caller exists, so that the client finds the file when it starts.
    engine::Files::Write(DefinitionsUpdater::DefinitionsPath, MessagePack::Write(saved).Span());
    Caller caller(server.Url());
    caller.Send();
    ASSERT_TRUE(caller.Until([&] { return caller.client.Queue->IsFrozen(); }));
    EXPECT_EQ(caller.client.Boxes->Shown.back().Caption, "SystemDefinitionsUpdateCaption");
    EXPECT_FALSE(engine::Files::Exists(DefinitionsUpdater::DefinitionsPath));
}

TEST(DefinitionsUpdater, AStartTakesSavedTablesOnlyWhenTheyAreNewerAndSound) {
    ExpectError("Invalid definitions data");
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client;
    // Read before this test saves a file, as the base from which the versions below are counted.
    const int32_t shipped = New<DefinitionsUpdater>()->DefinitionsVersion;
    const char* sound = R"([{"Id": "Tried", "Value": "1"}])";
    // Same version, sound page: not taken. One ahead, broken page: not taken. One ahead, sound
    // page: taken. Only the first entry spells out its type; the others are converted to it.
    for (auto [ahead, json, isTaken] : {std::tuple(0, sound, false), {1, "[{", false}, {1, sound, true}}) {
        // A fresh copy in each round, so that a setting taken in one cannot show up in the next or
        // in the shared tables.
        auto tables = New<Definitions>(*TestClient::Tables());
        client.Services->RegisterInstance<IGameDefinitions>(tables);
        DefsData saved{.PageName = List<String>{"Settings"}, .Json = List<String>{json}, .Version = shipped + ahead};
        engine::Files::Write(DefinitionsUpdater::DefinitionsPath, MessagePack::Write(saved).Span());
        // The version follows the file even with the broken page, which gives shipped + 1. Only
        // the setting checked next tells whether the content got in.
        EXPECT_EQ(New<DefinitionsUpdater>()->DefinitionsVersion, shipped + ahead);
        EXPECT_EQ(tables->SettingDefDict.Has("Tried"), isTaken);
        // Tables that the saved file does not mention must keep their rows.
        EXPECT_FALSE(tables->SubmarineDefs.IsEmpty());
    }
}

// The server's clock stands still at this moment, so any advance that the tests see is the
// client's own counting.
const DateTime serverTime(2031, 5, 6, 7, 8, 9, DateTime::Zone::Utc);
void TellTheTime(const ScriptedServer::Call&, httplib::Response& response) {
    ScriptedServer::Reply(response, S::Response{.ResponseCode = ResponseCode::OK, .Timestamp = serverTime.Ticks()});
}

// The login issues commands while it handles its answer; a wrong clock of the device must not get into them.
TEST(SharedTime, IsTheServersFromTheFirstAnswerOn) {
    ScriptedServer server(&TellTheTime);
    engine::Headless app;
    Log::SetConsole(false);
    Caller caller(server.Url());
    std::optional<DateTime> atLogin;
    // Read inside the callback, and compared exactly below: this holds only if the clock is set
    // before the caller is told of the answer.
    caller.Send([&](const auto&, const auto&) { atLogin = caller.client.Services->Resolve<SharedTime>()->Now(); });
    ASSERT_TRUE(caller.Until([&] { return atLogin.has_value(); }));
    EXPECT_EQ(*atLogin, serverTime);
}

TEST(SharedTime, FollowsTheServer) {
    ScriptedServer server(&TellTheTime);
    engine::Headless app;
    Log::SetConsole(false);
    Caller caller(server.Url());
    auto time = caller.client.Services->Resolve<SharedTime>();
    auto network = caller.client.Services->Resolve<NetworkState>();
    int desyncs = 0;
    time->OnTimeDesync.Subscribe([&] { desyncs++; });
    EXPECT_FALSE(time->IsSynced());
    EXPECT_TRUE(network->OfflineMode());
    // The test sends nothing itself up to here; the client asks for the time on its own.
    ASSERT_TRUE(caller.Until([&] { return time->IsSynced(); }));
    EXPECT_FALSE(network->OfflineMode());
    float syncedAt = engine::Time::Real;
    // Lets game time go by. The end is worked out once, when the lambda is made. Until gives up
    // after about 133 s, so longer spans have to be split, as with the two of 62 s below.
    auto pass = [&](float seconds) {
        caller.Until([end = engine::Time::Real + seconds] { return engine::Time::Real >= end; });
    };
    pass(30);
    // The server's time is fixed, so the difference is what the clock has added since the sync,
    // here about 30 s.
    EXPECT_NEAR((time->Now() - serverTime).TotalSeconds(), double(engine::Time::Real - syncedAt), 0.1);

    // A call a minute, however many answers came in between.
    int answers = 0;
    for (int i = 0; i < 3; i++) caller.Send([&](const auto&, const auto&) { answers++; });
    ASSERT_TRUE(caller.Until([&] { return answers == 3; }));
    pass(62);
    pass(62);
    auto calls = server.CallsSoFar();
    // About 30 + 62 + 62 = 154 s have passed since the first sync. That has room for two more
    // calls a minute apart, which makes three; a sync for each answer would make more.
    EXPECT_EQ(std::count(calls.begin(), calls.end(), "SyncTime"), 3);

    time->SetSuspend(true);
    app.Run(1);
    // One single frame of an hour. While suspended, the clock may run on with it, but no desync is
    // announced.
    engine::Frame::Run(3600);
    EXPECT_GT((time->Now() - serverTime).TotalMinutes(), 59);
    EXPECT_EQ(desyncs, 0);
    time->SetSuspend(false);
    // No frame runs between the resume and this check, so the clock must be back at the server's
    // time when SetSuspend returns. The lost hour is announced once.
    EXPECT_EQ(time->Now(), serverTime);
    EXPECT_EQ(desyncs, 1);
}

} // namespace
