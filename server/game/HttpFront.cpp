#include "server/game/HttpFront.h"

#include <httplib.h>

namespace server {

static constexpr size_t MostBytes = 8 << 20;

struct HttpFront::Parts {
    httplib::Server server;
    std::thread thread;
    int port = 0;
};

HttpFront::HttpFront(const std::string& bind, uint16_t port, Answer answer) : _parts(std::make_unique<Parts>()) {
    httplib::Server& server = _parts->server;
    server.set_payload_max_length(MostBytes);
    server.set_tcp_nodelay(true);
    // A port that somebody serves must count as taken, but not one whose last connection has just closed.
    server.set_socket_options([](socket_t socket) {
        int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
    server.Post("/api/([A-Za-z_]+)", [answer = std::move(answer)](const httplib::Request& request,
                                                                  httplib::Response& response) {
        std::span body(reinterpret_cast<const uint8_t*>(request.body.data()), request.body.size());
        response.set_content(answer(request.matches[1], body, request.remote_addr), "application/octet-stream");
    });
    if (port == 0)
        _parts->port = server.bind_to_any_port(bind);
    else if (server.bind_to_port(bind, port))
        _parts->port = port;
    if (_parts->port > 0) _parts->thread = std::thread([this] { _parts->server.listen_after_bind(); });
}

HttpFront::~HttpFront() {
    if (!_parts->thread.joinable()) return;
    while (!_parts->server.is_running()) std::this_thread::yield(); // only then it can be stopped
    _parts->server.stop();
    _parts->thread.join();
}

uint16_t HttpFront::Port() const { return static_cast<uint16_t>(std::max(_parts->port, 0)); }

} // namespace server
