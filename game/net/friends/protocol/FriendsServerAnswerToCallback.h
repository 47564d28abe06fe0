// Reads the answers of one record type and gives each to the callback that waits for its tag. A callback whose answer
// never comes is kept for good.
#pragma once

#include "base/Log.h"
#include "game/net/friends/protocol/FriendServerSerializer.h"
#include "game/net/friends/transport/MessageInterfaces.h"

#include <unordered_map>

namespace FriendsClient {

template <class T> class FriendsServerAnswerToCallback : public IMessageHandler {
public:
    using Callback = std::function<void(const T&)>;

    void RegisterCallback(int32_t tag, Callback callback) {
        auto early = _instantAnswer.find(tag);
        if (early == _instantAnswer.end()) return void(_callbacks[tag] = std::move(callback));
        callback(T(early->second));
        _instantAnswer.erase(tag);
    }

    void Handle(int32_t, const Bytes& data, int32_t tag, const Ref<IAnswerContext>&) override {
        T answer = FriendServerSerializer::Deserialize<T>(data);
        auto waiting = _callbacks.extract(tag);
        if (!waiting) return void(_instantAnswer[tag] = std::move(answer));
        try {
            waiting.mapped()(answer);
        } catch (const std::exception& error) {
            Log::Error("Response handle error. {}", error.what());
        }
    }

private:
    std::unordered_map<int32_t, Callback> _callbacks;
    std::unordered_map<int32_t, T> _instantAnswer; // came before their callback
};

} // namespace FriendsClient
