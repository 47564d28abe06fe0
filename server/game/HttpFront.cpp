#include "server/game/HttpFront.h"

#include <httplib.h>

namespace server {

namespace {

constexpr size_t MostBytes = 8 << 20;
constexpr size_t Workers = 24;
constexpr time_t LongestSilence = 2; // seconds
constexpr std::chrono::seconds LongestRequest(10);

// Ends a request that drips, never ends, or outlasts the server.
class BoundedStream : public httplib::Stream {
public:
    BoundedStream(httplib::Stream& stream, const std::atomic<bool>& stopping) : _stream(stream), _stopping(stopping) {}

    ssize_t read(char* into, size_t size) override {
        if (_stopping || _read > 2 * MostBytes || std::chrono::steady_clock::now() > _deadline) return -1;
        ssize_t got = _stream.read(into, size);
        _read += static_cast<size_t>(std::max<ssize_t>(got, 0));
        return got;
    }
    ssize_t write(const char* bytes, size_t size) override { return _stream.write(bytes, size); }
    bool is_readable() const override { return _stream.is_readable(); }
    bool is_writable() const override { return _stream.is_writable(); }
    void get_remote_ip_and_port(std::string& ip, int& port) const override { _stream.get_remote_ip_and_port(ip, port); }
    void get_local_ip_and_port(std::string& ip, int& port) const override { _stream.get_local_ip_and_port(ip, port); }
    socket_t socket() const override { return _stream.socket(); }

private:
    httplib::Stream& _stream;
    const std::atomic<bool>& _stopping;
    std::chrono::steady_clock::time_point _deadline = std::chrono::steady_clock::now() + LongestRequest;
    size_t _read = 0;
};

// One request a connection: an idle one would keep its worker from everybody else.
class OneRequestServer : public httplib::Server {
public:
    std::atomic<bool> stopping = false;

private:
    bool process_and_close_socket(socket_t socket) override {
        bool served = httplib::detail::process_client_socket(socket, LongestSilence, 0, LongestSilence, 0,
                                                             [this](httplib::Stream& stream) {
                                                                 BoundedStream bounded(stream, stopping);
                                                                 bool closed = false;
                                                                 return process_request(bounded, true, closed, nullptr);
                                                             });
        shutdown(socket, SHUT_RDWR);
        close(socket);
        return served;
    }
};

} // namespace

struct HttpFront::Parts {
    OneRequestServer server;
    std::thread thread;
    int port = 0;
};

HttpFront::HttpFront(const std::string& bind, uint16_t port, Answer answer) : _parts(std::make_unique<Parts>()) {
    using Routing = httplib::Server::HandlerResponse;
    static const std::regex calls("/api/([A-Za-z_]+)");
    httplib::Server& server = _parts->server;
    server.new_task_queue = [] { return new httplib::ThreadPool(Workers); };
    server.set_payload_max_length(MostBytes);
    server.set_tcp_nodelay(true);
    // A port that somebody serves must count as taken, but not one whose last connection has just closed.
    server.set_socket_options([](socket_t socket) {
        int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
    // The library would read the body of anything else without a limit, only to find no handler.
    server.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        if (request.method == "POST" && !request.is_multipart_form_data() && std::regex_match(request.path, calls))
            return Routing::Unhandled;
        response.status = 404;
        return Routing::Handled;
    });
    server.Post("/api/(.*)", [answer = std::move(answer)](const httplib::Request& request, httplib::Response& response,
                                                          const httplib::ContentReader& read) {
        std::vector<uint8_t> body; // counted as it is unpacked: a small packed body may be a huge one
        bool isWhole = read([&](const char* bytes, size_t size) {
            body.insert(body.end(), bytes, bytes + size);
            return body.size() <= MostBytes;
        });
        if (isWhole)
            response.set_content(answer(request.matches[1], body, request.remote_addr), "application/octet-stream");
        else
            response.status = 413;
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
    _parts->server.stopping = true;
    _parts->server.stop();
    _parts->thread.join();
}

uint16_t HttpFront::Port() const { return static_cast<uint16_t>(std::max(_parts->port, 0)); }

} // namespace server
