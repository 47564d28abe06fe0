/*
 * Looks up the binding of a record type or command number in one small table. The table is built
 * anew for each lookup, and the returned reference keeps its binding alive afterwards.
 */
#include "game/net/friends/protocol/FriendServerProtocol.h"

namespace FriendsClient::FriendServerProtocol {

template <class T> static Ref<IFriendServerProtocolBinding> Bind(int32_t commandType) {
    return New<FriendServerProtocolBinding<T>>(commandType, &FriendServerSerializer::Serialize<Ref<T>>,
                                               &FriendServerSerializer::Deserialize<Ref<T>>);
}

static List<Ref<IFriendServerProtocolBinding>> Bindings() {
    // List each type and each number only once, since a lookup returns a single binding.
    return {Bind<FriendServerMessageServerResponse>(1), Bind<FriendServerMessageStatusChanged>(2)};
}

Ref<IFriendServerProtocolBinding> BindingOf(std::type_index type) {
    return Bindings().Find([&](const auto& binding) { return binding->Type() == type; });
}

Ref<IFriendServerProtocolBinding> BindingOf(int32_t commandType) {
    return Bindings().Find([&](const auto& binding) { return binding->CommandType() == commandType; });
}

} // namespace FriendsClient::FriendServerProtocol
