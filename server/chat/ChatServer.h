// Chat of players who are not in a battle: channels, private messages and the last lines of each. Everything lies in
// memory.
#pragma once

#include "rooms/Doorkeeper.h"
#include "rooms/Link.h"
#include "server/game/Players.h"
#include "sharedlogic/layouts/ChatCipher.h"

#include <deque>

namespace server {

class ChatServer {
public:
    ChatServer(Players& players, const std::string& bind, uint16_t port, const std::string& key, int mostClients);
    ~ChatServer();
    uint16_t Port() const { return _socket->address.port; }
    void Serve();
    std::function<DateTime()> Now = &DateTime::UtcNow; // tests travel in time

private:
    using Record = TavrinLib::ChatCommon::ChatProtocol;
    using Person = TavrinLib::ChatCommon::ClientInfo;
    struct Visitor {
        ENetPeer* peer;
        Ref<Person> person; // none before the login
        std::vector<String> channels;
        std::deque<int64_t> written; // times of the last minute
        int64_t mutedUntil = 0;
        bool IsIn(const String& channel) const { return std::count(channels.begin(), channels.end(), channel) > 0; }
    };

    void Receive(ENetPeer* peer, std::span<const uint8_t> packet);
    void Handle(Visitor& from, Record& record);
    void Login(Visitor& from, const Record& record);
    void Write(Visitor& from, const Record& record);
    void SendHistory(Visitor& to, const Record& request);
    void ForgetOldest();
    void Join(Visitor& from, const String& channel);
    void Leave(Visitor& from, const String& channel);
    void Forget(ENetPeer* peer);
    void End(ENetPeer* peer); // the connection

    void Send(Visitor& to, const Record& record);
    void SendToChannel(const String& channel, const Record& record);
    List<Ref<Person>> PeopleIn(const String& channel) const;

    Players& _players;
    TavrinLib::ChatCommon::ChatCipher _cipher;
    rooms::Doorkeeper _door;
    ENetHost* _socket;
    std::unordered_map<ENetPeer*, Visitor> _visitors;
    std::unordered_map<String, std::deque<Ref<Record>>> _history; // by channel; private ones by both tokens
};

} // namespace server
