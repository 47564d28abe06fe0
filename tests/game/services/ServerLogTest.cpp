/*
 * Runs the client's log against a small HTTP server that can refuse bodies, and checks that
 * messages get through once, that engine errors are counted on request and that a disabled log
 * stays idle. LogServer collects on its own thread, and the tests read copies under its lock while
 * they step frames. Delivery covers two clients in a row: the first ends with a message still to
 * be sent, and the second has to bring it along with its own.
 */
#include "game/services/log/ServerLog.h"
#include "base/Json.h"
#include "engine/core/Headless.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "tests/ExpectError.h"
#include "tests/game/services/TestClient.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <mutex>

using TavrinLib::ServerLogProtocol::LogMessagesGroup;

namespace {

// Remembers the bodies that it took, and refuses those before.
class LogServer {
public:
    LogServer() {
        _server.Post("/WriteLog.ashx", [this](const httplib::Request& request, httplib::Response& response) {
            std::lock_guard lock(_mutex);
            // With 2 the first two bodies see 2 and 1 and are refused; the third sees 0 and is
            // taken. The count then goes on below zero, which changes nothing.
            if (Refusals-- > 0)
                response.status = 500;
            else
                _taken.push_back(request.body);
        });
        _server.Post("/CountLogError.ashx", [this](const httplib::Request& request, httplib::Response&) {
            std::lock_guard lock(_mutex);
            // Appended without a separator, so the text can be read as JSON only while a single
            // pack has come.
            _counted += request.body;
        });
        _port = _server.bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server.listen_after_bind(); });
    }
    ~LogServer() {
        _server.stop();
        _thread.join();
    }
    // Unpacks the groups in the order of their arrival. Nothing is merged, so a message that was
    // sent twice appears twice.
    std::vector<std::string> Messages() {
        std::lock_guard lock(_mutex);
        std::vector<std::string> all;
        for (const std::string& body : _taken)
            for (const auto& message : Json::Read<LogMessagesGroup>(body).Messages)
                all.push_back(message->Message.Std());
        return all;
    }
    std::string Counted() {
        std::lock_guard lock(_mutex);
        return _counted;
    }
    String Url() const { return Format("http://127.0.0.1:{}/", _port); }
    std::atomic<int> Refusals = 0;

private:
    httplib::Server _server;
    std::mutex _mutex;
    std::vector<std::string> _taken;
    std::string _counted;
    int _port = 0;
    std::thread _thread;
};

TEST(ServerLog, DeliversEachMessageOnceWhateverTheServerDoes) {
    ExpectError("this run");
    LogServer server;
    server.Refusals = 2;
    engine::Headless app;
    Log::SetConsole(false);
    auto configure = [&](VelkarisConfig& config) {
        config.LogServerEnabled = true;
        config.LogServer = server.Url();
    };
    {
        // Lives only in this block, so that it is gone before the next client starts, as after a
        // real restart.
        TestClient client(configure);
        ServerLog::LogInfo("Storage", "written before the game ended");
        engine::Tell::Quit();
    }
    TestClient client(configure);
    // The number is kept in the preferences and goes on from one client to the next. The message
    // after it is sent as "<number> this run".
    int first = engine::Preferences::Int("ServerLogMessageNumber");
    ServerLog::LogError("Storage", "this run");
    EXPECT_EQ(engine::Preferences::Int("ServerLogMessageNumber"), first + 1);
    // Steps frames until enough messages are in, or 4000 rounds are over. It returns what there
    // is, so the caller has to check the size.
    auto delivered = [&](size_t count) {
        for (int i = 0; i < 4000 && server.Messages().size() < count; i++) {
            app.Frames();
            std::this_thread::sleep_for(std::chrono::microseconds(300));
        }
        return server.Messages();
    };
    auto messages = delivered(2);
    ASSERT_EQ(messages.size(), 2u);
    EXPECT_TRUE(messages[0].ends_with(" written before the game ended"));
    EXPECT_EQ(messages[1], fmt::format("{} this run", first + 1));
    ServerLog::LogInfo("Storage", "later");
    EXPECT_EQ(delivered(3).size(), 3u);
    // Gives a wrongly repeated message three more seconds to turn up.
    app.Run(3);
    EXPECT_EQ(server.Messages().size(), 3u);
    // The server has a message before the client has its answer, so the file may outlast the
    // delivery for a while.
    EXPECT_TRUE(app.Until([] { return !engine::Files::Exists(ServerLog::File); }, 30)); // once the answer is in
}

TEST(ServerLog, CountsTheErrorsOfTheEngineWhenAskedTo) {
    ExpectError("a shader is missing");
    LogServer server;
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client([&](VelkarisConfig& config) {
        config.LogServerEnabled = config.LogCollectEngineErrors = true;
        config.LogServer = server.Url();
    });
    ServerLog::LogInfo("Storage", "the first message starts it");
    app.Frames();
    // Must not be counted: the list below has to hold the error alone.
    Log::Warning("only a warning");
    Log::Error("a shader is missing");
    ASSERT_TRUE(app.Until([&] { return !server.Counted().empty(); }, 60));
    EXPECT_EQ(Json::Read<TavrinLib::ServerLogProtocol::LogErrorsPack>(server.Counted()).Errors,
              List<String>{"a shader is missing"});
}

TEST(ServerLog, DoesNothingUnlessSwitchedOn) {
    engine::Headless app;
    Log::SetConsole(false);
    TestClient client;
    ServerLog::LogInfo("Storage", "nobody asked");
    // The message is not even given a number, so the log stops before that step.
    EXPECT_EQ(engine::Preferences::Int("ServerLogMessageNumber"), 0);
}

} // namespace
