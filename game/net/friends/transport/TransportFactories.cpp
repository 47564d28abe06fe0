/*
 * Reads the server's address from a URL and creates the connection to it. Provider and sender are
 * one object under two interfaces: CreateMessageProvider makes it, and CreateMessageSender hands
 * the same one back, so the provider comes first.
 */
#include "game/net/friends/transport/TransportFactories.h"

#include "game/core/UpdateProvider.h"
#include "game/net/friends/transport/TcpClientMessageProvider.h"
#include "game/services/Config.h"

#include <charconv>

namespace FriendsClient {

// Without a port it gives 0, at which nobody answers.
DefaultFriendsClientTransportFactory::Address DefaultFriendsClientTransportFactory::Address::OfUrl(const String& url) {
    std::string_view text = url.IsNull() ? "" : url.View();
    size_t scheme = text.find("://");
    // An empty host stands for every kind of bad URL from here on and ends in the FormatError
    // below.
    std::string_view host = scheme == 0 || scheme == text.npos ? "" : text.substr(scheme + 3);
    host = host.substr(0, host.find('/'));
    uint16_t port = 0;
    if (size_t colon = host.rfind(':'); colon != host.npos && !host.ends_with(']')) {
        auto [end, failure] = std::from_chars(host.begin() + colon + 1, host.end(), port);
        // Refuses "host:", "host:90x" and "host:70000", which does not fit into 16 bits.
        host = failure == std::errc() && end == host.end() ? host.substr(0, colon) : "";
    }
    if (host.starts_with('[') && host.ends_with(']')) host = host.substr(1, host.size() - 2);
    if (host.empty()) throw FormatError(fmt::format("\"{}\" is no address like tcp://host:port", text));
    return {String(host), port};
}

DefaultFriendsClientTransportFactory& DefaultFriendsClientTransportFactory::Instance() {
    static DefaultFriendsClientTransportFactory instance;
    return instance;
}

Ref<IMessageProviderEvents> DefaultFriendsClientTransportFactory::CreateMessageProvider() {
    return New<TcpClientMessageProvider>(_address.host, _address.port, *_updateProvider);
}

Ref<IMessageSender>
DefaultFriendsClientTransportFactory::CreateMessageSender(const Ref<IMessageProviderEvents>& provider) {
    return provider.As<TcpClientMessageProvider>();
}

EngineFriendsClientTransportFactory::EngineFriendsClientTransportFactory()
    : DefaultFriendsClientTransportFactory(Address::OfUrl(Service<Config>()->FriendsServerUrl)) {}

} // namespace FriendsClient
