#include "engine/core/Headless.h"
#include "engine/platform/TcpStream.h"
#include "engine/platform/WebRequest.h"
#include "tests/TcpServer.h"

#include <gmock/gmock.h>
#include <httplib.h>

using namespace engine;

namespace {

// Answers on this machine, at a port that the system picks.
class WebServer {
public:
    WebServer() {
        _server.Post("/echo", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(request.get_header_value("Content-Type") + "|" + request.get_header_value("X-Player") +
                                     "|" + request.body,
                                 "text/plain");
        });
        _server.Get("/slow", [this](const httplib::Request&, httplib::Response& response) {
            for (int i = 0; i < 300 && !_stops; i++) std::this_thread::sleep_for(std::chrono::milliseconds(10));
            response.set_content("late", "text/plain");
        });
        _server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
            response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
                static const std::string part(1 << 20, 'x');
                return sink.write(part.data(), part.size());
            });
        });
        _port = _server.bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server.listen_after_bind(); });
    }
    ~WebServer() {
        _stops = true;
        _server.stop();
        _thread.join();
    }
    String At(const char* path) const { return Format("http://127.0.0.1:{}{}", _port, path); }

private:
    std::atomic<bool> _stops = false;
    httplib::Server _server;
    int _port = 0;
    std::thread _thread;
};

TEST(WebRequest, EndsInEveryWayThereIs) {
    WebServer server;
    Headless app;
    auto posted = WebRequest::Post(server.At("/echo"), Bytes("body"));
    posted->SetHeader("X-Player", "7");
    EXPECT_THROW(posted->SetHeader("X-Name", "a\r\nX-Admin: 1"), Error);
    auto missing = WebRequest::Get(server.At("/nothing"));
    auto slow = WebRequest::Get(server.At("/slow"));
    slow->Timeout = 0.2f;
    auto aborted = WebRequest::Get(server.At("/slow"));
    auto endless = WebRequest::Get(server.At("/endless"));
    auto local = WebRequest::Get("file:///etc/passwd");
    auto refused = WebRequest::Get("http://127.0.0.1:1/");
    std::vector all = {posted, missing, slow, aborted, endless, local, refused};
    for (auto& request : all) request->Send();
    aborted->Abort();
    EXPECT_EQ(aborted->State(), WebState::Aborted);
    ASSERT_TRUE(
        app.Until([&] { return std::ranges::all_of(all, [](auto& request) { return request->IsDone(); }); }, 20));

    EXPECT_EQ(posted->State(), WebState::Finished);
    EXPECT_EQ(posted->Body().Text(), "|7|body"); // no content type of its own
    EXPECT_EQ(missing->State(), WebState::Finished);
    EXPECT_EQ(missing->Status(), 404);
    EXPECT_EQ(missing->Reason(), "Not Found");
    EXPECT_EQ(slow->State(), WebState::TimedOut);
    EXPECT_EQ(aborted->State(), WebState::Aborted);
    for (auto& failed : {endless, local, refused}) {
        EXPECT_EQ(failed->State(), WebState::Failed) << failed->Address().View();
        EXPECT_FALSE(failed->Error().IsNullOrEmpty());
    }
}

TEST(TcpStream, EchoesAndHearsTheEnd) {
    TcpServer server([](int client) {
        char part[4096];
        for (ssize_t got, left = 300'000; left > 0 && (got = recv(client, part, sizeof(part), 0)) > 0; left -= got)
            send(client, part, static_cast<size_t>(got), 0);
    });
    Headless app;
    auto stream = TcpStream::Connect("localhost", server.Port);
    int changes = 0;
    stream->OnChanged.Subscribe([&] { changes++; });
    ASSERT_TRUE(app.Until([&] { return stream->State() != TcpState::Connecting; }, 10));
    ASSERT_EQ(stream->State(), TcpState::Connected);
    std::vector<uint8_t> sent(300'000);
    for (size_t i = 0; i < sent.size(); i++) sent[i] = static_cast<uint8_t>(i * 7);
    EXPECT_TRUE(stream->Write(sent));
    ASSERT_TRUE(app.Until([&] { return stream->State() == TcpState::Closed; }, 10)); // the other side ended it
    EXPECT_EQ(stream->Available(), sent.size());
    EXPECT_TRUE(std::ranges::equal(stream->Read().Span(), sent));
    EXPECT_FALSE(stream->Write(sent));
    EXPECT_TRUE(app.Until([&] { return changes > 0; }, 10)); // told in a frame after it happened
}

TEST(TcpStream, StalledPeerIsCutOffAndNobodyWaits) {
    std::atomic<bool> over = false;
    TcpServer server([&](int) {
        while (!over) std::this_thread::sleep_for(std::chrono::milliseconds(5)); // reads nothing
    });
    Headless app;
    auto stream = TcpStream::Connect("127.0.0.1", server.Port);
    ASSERT_TRUE(app.Until([&] { return stream->State() == TcpState::Connected; }, 10));
    std::vector<uint8_t> part(1 << 20);
    auto start = std::chrono::steady_clock::now();
    int taken = 0;
    while (taken < 100 && stream->Write(part)) taken++;
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
    EXPECT_LT(taken, 100);
    EXPECT_EQ(stream->State(), TcpState::Closed);
    EXPECT_FALSE(stream->Error().IsNullOrEmpty());
    over = true;
}

} // namespace
