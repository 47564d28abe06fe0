// How the local servers are started: where they listen, where their state lies, and the keys that they share with the
// client.
#pragma once

#include "sharedlogic/layouts/MessageCoder.h"

#include <filesystem>

namespace server {

struct Options {
    std::string bind = "127.0.0.1";
    std::filesystem::path data = "server"; // server.sqlite lies there
    std::filesystem::path assets = "assets";
    uint16_t gamePort = 50626, friendsPort = 9001, chatPort = 8001, roomsPort = 5055; // 0: any free one
    std::string key = TavrinLib::ServerShared::MessageCoder::AuthKey;
    std::string chatKey; // empty: the chat's usual one
    bool groupB = false; // the experiment group of new players

    void UseFreePorts() { gamePort = friendsPort = chatPort = roomsPort = 0; }
    int MostClients() const; // of the rooms, and of the chat
};

// Requests from the machine itself are trusted to name any player.
inline bool IsLoopback(std::string_view address) {
    return address.starts_with("127.") || address == "::1" || address == "::ffff:127.0.0.1" || address == "localhost";
}

// Every round of a server looks at each place for a client, taken or not. One machine has few.
inline int Options::MostClients() const { return IsLoopback(bind) ? 64 : 1000; }

} // namespace server
