#include "server/game/HttpFront.h"

#include "server/TcpListener.h"

#include <atomic>
#include <httplib.h>
#include <thread>

namespace server {

namespace {

constexpr size_t MostBytes = 8 << 20, MostHeaders = 16 << 10;
constexpr uint32_t LongestExchange = 15'000; // ms; the game itself gives up then, so a slow line gets all its time

// How long the request is that begins here; 0 while that cannot be told yet.
size_t LengthOf(std::string_view arrived) {
    constexpr std::string_view End = "\r\n\r\n", Length = "\r\ncontent-length:";
    size_t head = arrived.substr(0, MostHeaders).find(End);
    if (head == arrived.npos) return arrived.size() < MostHeaders ? 0 : arrived.size();
    auto isSame = [](char a, char b) { return std::tolower(static_cast<uint8_t>(a)) == b; };
    std::string_view headers = arrived.substr(0, head);
    auto field = std::ranges::search(headers, Length, isSame);
    size_t body = field.empty() ? 0 : std::strtoull(std::string(field.end(), headers.end()).c_str(), nullptr, 10);
    return head + End.size() + (body <= MostBytes ? body : 0); // a larger one is refused unread
}

// A request that is here whole, and where its answer goes.
class Exchange : public httplib::Stream {
public:
    Exchange(TcpListener::Connection& connection, std::string_view request) : _connection(connection), _left(request) {}

    ssize_t read(char* into, size_t size) override {
        size_t taken = _left.copy(into, size);
        _left.remove_prefix(taken);
        return static_cast<ssize_t>(taken);
    }
    ssize_t write(const char* bytes, size_t size) override {
        _connection.Send({reinterpret_cast<const uint8_t*>(bytes), size});
        return static_cast<ssize_t>(size);
    }
    bool is_readable() const override { return !_left.empty(); }
    bool is_writable() const override { return true; }
    void get_remote_ip_and_port(std::string& ip, int&) const override { ip = _connection.Address(); }
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return INVALID_SOCKET; }

private:
    TcpListener::Connection& _connection;
    std::string_view _left;
};

// The library reads requests and writes answers; connections are ours, since each would keep one of its threads.
class Protocol : public httplib::Server {
public:
    size_t Take(TcpListener::Connection& connection, std::string_view arrived) {
        size_t length = LengthOf(arrived);
        if (length == 0 || length > arrived.size()) return 0;
        Exchange exchange(connection, arrived.substr(0, length));
        bool closed = false;
        auto process = [&](auto& stream) {
            if constexpr (requires { process_request(stream, true, closed, nullptr); })
                process_request(stream, true, closed, nullptr);
            else // as of version 0.18, which is told the addresses and does not ask for them
                process_request(stream, connection.Address(), 0, "", 0, true, closed, nullptr);
        };
        process(exchange);
        connection.CloseWhenSent();
        return length;
    }
};

} // namespace

struct HttpFront::Parts {
    Parts(const std::string& bind, uint16_t port) : listener(bind, port, LongestExchange, true) {}

    Protocol protocol;
    TcpListener listener;
    std::atomic<bool> stopping = false;
    std::thread thread;
};

HttpFront::HttpFront(const std::string& bind, uint16_t port, Answer answer)
    : _parts(std::make_unique<Parts>(bind, port)) {
    using Routing = httplib::Server::HandlerResponse;
    static const std::regex calls("/api/([A-Za-z_]+)");
    Protocol& protocol = _parts->protocol;
    protocol.set_payload_max_length(MostBytes);
    // The library would read the body of anything else without a limit, only to find no handler. A page in the player's
    // browser reaches this machine's ports, too, where it would be trusted like a game. Only browsers name an origin.
    protocol.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        if (request.method == "POST" && !request.has_header("Origin") && !request.is_multipart_form_data() &&
            std::regex_match(request.path, calls))
            return Routing::Unhandled;
        response.status = 404;
        return Routing::Handled;
    });
    protocol.Post("/api/(.*)", [answer = std::move(answer)](const httplib::Request& request,
                                                            httplib::Response& response,
                                                            const httplib::ContentReader& read) {
        std::vector<uint8_t> body; // counted as it is unpacked: a small packed body may be a huge one
        bool isWhole = read([&](const char* bytes, size_t size) {
            body.insert(body.end(), bytes, bytes + size);
            return body.size() <= MostBytes;
        });
        if (!isWhole) {
            response.status = 413;
            return;
        }
        try {
            response.set_content(answer(request.matches[1], body, request.remote_addr), "application/octet-stream");
        } catch (const CannotStore&) {
            response.status = 507;
        }
    });
    _parts->listener.onArrived = [&protocol](TcpListener::Connection& connection, std::span<const uint8_t> arrived) {
        return protocol.Take(connection, {reinterpret_cast<const char*>(arrived.data()), arrived.size()});
    };
    _parts->thread = std::thread([parts = _parts.get()] {
        while (!parts->stopping) {
            parts->listener.Serve();
            parts->listener.Wait(100);
        }
    });
}

HttpFront::~HttpFront() {
    _parts->stopping = true;
    _parts->listener.Wake();
    _parts->thread.join();
}

uint16_t HttpFront::Port() const { return _parts->listener.Port(); }

} // namespace server
