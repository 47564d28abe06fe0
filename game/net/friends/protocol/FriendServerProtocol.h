// The older envelope of the friends protocol, in which a table gives each record type its command number. Neither the
// game nor its server speaks it any more.
#pragma once

#include "game/net/friends/protocol/FriendServerSerializer.h"

#include <any>
#include <typeindex>

namespace FriendsClient {

class IFriendServerProtocolBinding {
public:
    virtual ~IFriendServerProtocolBinding() = default;
    virtual std::type_index Type() const = 0;
    virtual int32_t CommandType() const = 0;
    virtual Bytes Serialize(const std::any& data) const = 0; // a Ref to the record, or nothing
    virtual std::any Deserialize(const Bytes& data) const = 0;
};

template <class T> class FriendServerProtocolBinding : public IFriendServerProtocolBinding {
public:
    FriendServerProtocolBinding(int32_t commandType, std::function<Bytes(const Ref<T>&)> serializer,
                                std::function<Ref<T>(const Bytes&)> deserializer)
        : Serializer(std::move(serializer)), Deserializer(std::move(deserializer)), _commandType(commandType) {}

    std::function<Bytes(const Ref<T>&)> Serializer;
    std::function<Ref<T>(const Bytes&)> Deserializer;

    std::type_index Type() const override { return typeid(T); }
    int32_t CommandType() const override { return _commandType; }
    Bytes Serialize(const std::any& data) const override {
        return Serializer(data.has_value() ? std::any_cast<Ref<T>>(data) : nullptr);
    }
    std::any Deserialize(const Bytes& data) const override { return Deserializer(data); }

private:
    int32_t _commandType;
};

namespace FriendServerProtocol {

// None for what the table lacks.
Ref<IFriendServerProtocolBinding> BindingOf(std::type_index type);
Ref<IFriendServerProtocolBinding> BindingOf(int32_t commandType);

// The envelope's sender stays empty: the server knows who is connected.
template <class T> Bytes PrepareMessage(S::QuvId /*sender*/, uint32_t tag, const Ref<T>& record) {
    Ref<IFriendServerProtocolBinding> binding = BindingOf(typeid(T));
    if (!binding) throw Error(fmt::format("Type '{}' not supported.", ::detail::TypeName<T>()));
    return FriendServerSerializer::Serialize(FriendServerMessage{
        .ClientTag = tag, .CommandType = binding->CommandType(), .CommandData = binding->Serialize(record)});
}

} // namespace FriendServerProtocol
} // namespace FriendsClient
