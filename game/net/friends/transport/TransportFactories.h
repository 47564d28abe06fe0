// Where the friends client gets its connection from. The game registers `EngineFriendsClientTransportFactory`, which
// takes the address from the settings; tests register their own.
#pragma once

#include "base/Container.h"
#include "game/net/friends/transport/MessageInterfaces.h"

class IUpdateProvider;

namespace FriendsClient {

class IFriendsClientTransportFactory {
public:
    virtual ~IFriendsClientTransportFactory() = default;
    virtual Ref<IMessageProviderEvents> CreateMessageProvider() = 0;
    virtual Ref<IMessageSender> CreateMessageSender(const Ref<IMessageProviderEvents>& provider) = 0;
};

// Connects to a given address over TCP.
class DefaultFriendsClientTransportFactory : public IFriendsClientTransportFactory {
public:
    struct Address {
        String host = "127.0.0.1";
        int32_t port = 9001;
        static Address OfUrl(const String& url); // "tcp://host:port"; FormatError for what is no URL
    };

    DefaultFriendsClientTransportFactory() = default;
    explicit DefaultFriendsClientTransportFactory(Address address) : _address(std::move(address)) {}
    static DefaultFriendsClientTransportFactory& Instance();

    Ref<IMessageProviderEvents> CreateMessageProvider() override;
    Ref<IMessageSender> CreateMessageSender(const Ref<IMessageProviderEvents>& provider) override;

private:
    Address _address;
    Service<IUpdateProvider> _updateProvider;
};

class EngineFriendsClientTransportFactory : public DefaultFriendsClientTransportFactory {
public:
    EngineFriendsClientTransportFactory();
};

} // namespace FriendsClient
