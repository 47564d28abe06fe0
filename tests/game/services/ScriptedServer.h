// A game server that answers as a test tells it to, at a port that the system picks.
#pragma once

#include "base/MessagePack.h"
#include "sharedlogic/layouts/MessageCoder.h"
#include "sharedlogic/layouts/ServerRecords.h"

#include <atomic>
#include <httplib.h>
#include <mutex>

// Decodes each POST into a Call, notes its name and lets the test's function fill in the response.
// The lock is held during that function, so answers are given one at a time, and the function must
// not call CallsSoFar, which would wait for the same lock forever.
class ScriptedServer {
public:
    struct Call {
        std::string name; // "SyncTime"
        bool isSigned;
        S::Request header;
        DataCollection body;
    };
    using Answer = std::function<void(const Call& call, httplib::Response& response)>; // on the server's thread

    explicit ScriptedServer(Answer answer) : _answer(std::move(answer)) {
        // The group in the pattern is the call's name: /api/SyncTime gives "SyncTime".
        _server.Post("/api/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            std::span body(reinterpret_cast<const uint8_t*>(request.body.data()), request.body.size());
            namespace MessageCoder = TavrinLib::ServerShared::MessageCoder;
            Call call{request.matches[1],
                      MessageCoder::CheckSignature(body),
                      {},
                      MessagePack::Read<DataCollection>(MessageCoder::GetData(body))};
            // The header is packed inside the body, so it can be read only once the body has been.
            call.header = MessagePack::Read<S::Request>(call.body.Request);
            std::lock_guard lock(_mutex);
            // Noted before the answer, so refused and cut calls count as well.
            Calls.push_back(call.name);
            _answer(call, response);
        });
        // Bound before the thread starts, so that Url() has its port as soon as the constructor is
        // done.
        _port = _server.bind_to_any_port("127.0.0.1");
        _thread = std::thread([this] { _server.listen_after_bind(); });
    }
    ~ScriptedServer() {
        // The loop has to be stopped first, or join would never return.
        _server.stop();
        _thread.join();
    }

    String Url() const { return Format("http://127.0.0.1:{}/api", _port); }
    std::vector<std::string> CallsSoFar() {
        std::lock_guard lock(_mutex);
        return Calls;
    }

    static void Reply(httplib::Response& response, S::Response head, const Bytes& data = nullptr) {
        Bytes body = MessagePack::Write(DataCollection{.Response = MessagePack::Write(head), .Data = data});
        response.set_content(std::string(body.Text()), "application/octet-stream");
    }
    static void Reply(httplib::Response& response, ResponseCode code) {
        Reply(response, S::Response{.ResponseCode = code, .Timestamp = DateTime::UtcNow().Ticks()});
    }
    // The connection breaks in the middle of the answer.
    static void Cut(httplib::Response& response) {
        // Promises 1000 bytes and delivers none: returning false makes httplib drop the
        // connection.
        response.set_content_provider(1000, "application/octet-stream",
                                      [](size_t, size_t, httplib::DataSink&) { return false; });
    }

private:
    Answer _answer;
    httplib::Server _server;
    std::mutex _mutex;
    std::vector<std::string> Calls;
    int _port = 0;
    std::thread _thread;
};
