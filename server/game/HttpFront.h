// Takes the game server's requests over HTTP: POST to "/api/" and the call's name. Each waits for the thread that owns
// the state.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>

namespace server {

class HttpFront {
public:
    // Called on HTTP threads.
    using Answer =
        std::function<std::string(const std::string& call, std::span<const uint8_t> body, const std::string& address)>;
    HttpFront(const std::string& bind, uint16_t port, Answer answer);
    ~HttpFront();
    uint16_t Port() const; // 0 when the wanted one is taken

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

} // namespace server
