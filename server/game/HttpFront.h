// Takes the game server's requests over HTTP: POST to "/api/" and the call's name. One thread gathers them all, and
// only those that are there whole wait for the thread that owns the state: slow ones cost nothing but their place.
#pragma once

#include "base/Error.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>

namespace server {

// Thrown by an `Answer` for whose changes there is no room on the disk. The client then keeps them, and asks again.
struct CannotStore : Error {
    using Error::Error;
};

class HttpFront {
public:
    // Called on the HTTP thread.
    using Answer =
        std::function<std::string(const std::string& call, std::span<const uint8_t> body, const std::string& address)>;
    HttpFront(const std::string& bind, uint16_t port, Answer answer); // throws when the port is taken
    ~HttpFront();
    uint16_t Port() const;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

} // namespace server
